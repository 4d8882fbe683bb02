/*
 * Shows the lobby and the exit popup from small prefabs and works them as a player would, by flag,
 * back key and button. The fixture sets up the models first, since the presenters look them up as
 * soon as a screen is shown. One test follows the music through the audio sources, the other
 * counts how often the triggers fire.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "app/competitions/TestLeagues.h"
#include "app/lobby/TestScreens.h"
#include "app/lobby/messages/ExitApplicationScreen.h"
#include "app/lobby/widgets/LobbyScreen.h"
#include "framework/app/PersistentStoreModel.h"
#include "framework/app/TestModels.h"
#include "framework/sound/AudioManager.h"
#include "framework/sound/AudioModel.h"
#include "framework/ui/sound/AudioComponent.h"
#include "games/locale/LocaleModel.h"
#include "lumen/device/TestFolders.h"
#include "lumen/scene/World.h"
#include "lumen/ui/Button.h"
#include "lumen/ui/Label.h"

namespace Veltro {
namespace {

class Texts : public Norvik::LocaleModel {
 public:
  // Empty, so the base class's own start-up doesn't run.
  void Initialize() override {}
};

// LobbyPresenter asks for the leagues in Initialize, so a lobby can't be shown without a model for
// them.
class ScreenLeagues final : public Model, public TestLeagues {};

class Models : public TestModels {
 protected:
  void CreateModels() override {
    TestModels::CreateModels();
    AddModel<PersistentStoreModel>();
    AddModel<Texts>();
    AddModel<ScreenLeagues>();
    AddModel<AudioModel>();
  }
};

class ScreensTest : public testing::Test {
 protected:
  static Lumen::Handle<Lumen::Object> ShowLobby() {
    const auto lobby = ShowScreen(
        R"({"name": "Lobby", "components": [{"class": "Prefabs.Views.LobbyProperties"}], "children": [
      {"name": "LobbyMusic", "components": [{"class": "AudioComponent"}]}]})");
    // A thousand zero samples: silent, but enough for a source to count as playing without a sound
    // file.
    lobby->Find("LobbyMusic")->Get<AudioComponent>()->_clip =
        MakeRef<Lumen::AudioClip>(std::vector<float>(1000), 1, 100);
    return lobby;
  }

  // Declared before models, so the folders exist before any model is made and go only after the
  // fixture's handle to them.
  const Lumen::TestFolders folders;
  Lumen::Handle<Models> models = Lumen::Object::Make("Models")->Add<Models>();
};

TEST_F(ScreensTest, TheLobbysMusicPlaysWhileItIsOn) {
  models->Owner().Add<AudioManager>();
  const auto isPlaying = [] {
    // Looks at every running source, not just the lobby's, so false means that nothing plays at
    // all.
    const auto sources = Lumen::AudioSource::AllRunning();
    return std::ranges::any_of(sources, [](const auto& source) { return source->Playing(); });
  };
  const auto lobby = ShowLobby();
  // The flag hasn't been set yet, so showing the lobby alone must not start the music.
  EXPECT_FALSE(isPlaying());
  const auto application = models->Get<IPallowApplicationModel>();
  application->SetBackgroundMusicStatus(true);
  EXPECT_TRUE(isPlaying());
  application->SetBackgroundMusicStatus(false);
  EXPECT_FALSE(isPlaying());
}

TEST_F(ScreensTest, LeavingTheLobbyIsAskedForFirst) {
  const auto lobby = ShowLobby();
  int asked = 0;
  EXPECT_TRUE(lobby->Get<IBackKeyPressedHandler>()->BackKeyPressed());  // taken, though it leads nowhere
  lobby->Get<LobbyPresenter>()->OnBackButtonPressed.Add([&] { ++asked; });
  EXPECT_TRUE(lobby->Get<IBackKeyPressedHandler>()->BackKeyPressed());
  EXPECT_EQ(asked, 1);

  const auto popup =
      ShowScreen(R"({"name": "Popup", "components": [{"class": "Prefabs.Popups.ExitApplicationProperties"}],
      "children": [{"name": "Message", "components": [{"class": "Lumen.Label"}]},
        {"name": "YesButton", "components": [{"class": "Lumen.Button"}]},
        {"name": "YesText", "components": [{"class": "Lumen.Label"}]},
        {"name": "NoButton", "components": [{"class": "Lumen.Button"}]},
        {"name": "NoText", "components": [{"class": "Lumen.Label"}]}]})");
  int closed = 0;
  popup->Get<ExitApplicationPresenter>()->Closed.Add([&] { ++closed; });
  // Were the button listeners added once more on this entry, the single press on No below would
  // count two closings.
  popup->Get<ExitApplicationView>()->EnterState();  // a second time
  popup->Find("NoButton")->Get<Lumen::Button>()->Clicked.Raise();
  EXPECT_EQ(closed, 1);
  popup->Find("YesButton")->Get<Lumen::Button>()->Clicked.Raise();
  // Yes doesn't close the popup: the count stays at 1, and input is off by the end.
  EXPECT_EQ(closed, 1);
  EXPECT_FALSE(models->Get<IApplicationModel>()->InputEnabled().Value());
}

}  // namespace
}  // namespace Veltro
