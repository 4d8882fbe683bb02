/*
 * Runs the error popup, the preloaders, the lobby, the exit popup and the game list against real
 * presenters and views. The fixture makes the models first; each test then builds a screen from a
 * JSON tree, acts through its buttons, presenters or models, and reads labels, images and
 * triggers. Replies from the server are given by hand through the test models, so nothing has to
 * be waited for. Showing a screen already initialises and enters it, so whatever it needs must be
 * in place before.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "app/lobby/ApplicationPreloader.h"
#include "app/lobby/ErrorScreen.h"
#include "app/lobby/ExitApplicationScreen.h"
#include "app/lobby/GameInfoScroller.h"
#include "app/lobby/LobbyScreen.h"
#include "app/lobby/PreloaderView.h"
#include "backend/routing/TestUser.h"
#include "contracts/player/Player.h"
#include "contracts/session/InitData.h"
#include "framework/app/AudioManager.h"
#include "framework/app/AudioModel.h"
#include "framework/app/PersistentStoreModel.h"
#include "framework/app/TestModels.h"
#include "framework/statemachine/PrefabObject.h"
#include "framework/ui/sound/AudioComponent.h"
#include "games/catalogue/GameModel.h"
#include "games/catalogue/IBetConfiguration.h"
#include "games/catalogue/IGameSession.h"
#include "games/locale/LocaleModel.h"
#include "lumen/device/TestFolders.h"
#include "lumen/scene/World.h"
#include "lumen/ui/Button.h"
#include "lumen/ui/Image.h"
#include "lumen/ui/Label.h"

namespace Veltro {
namespace {

// Has the preloader captions that the tests compare, and no text for the errors.
class Texts : public Norvik::LocaleModel {
 public:
  void Initialize() override {
    locale_ = {{"NOT_LOCALISED", "{0}"},
               {"VIEW_APPLICATION_PRELOADER_LOADING_DEFAULT", "Loading..."},
               {"VIEW_APPLICATION_PRELOADER_LOADING_COMMON_ASSETS", "Loading the games..."},
               {"VIEW_APPLICATION_PRELOADER_LOADING_GAME_ASSETS", "Loading {0}..."}};
  }
  // Already fulfilled, so the fixed texts stay and no test has to answer a request for them.
  Ref<Promise<>> Load() override { return PromiseFactory::CreateFulfilledPromise(); }
};

class Models : public TestModels {
 protected:
  // Adds to the models of the base class, which are made first.
  void CreateModels() override {
    TestModels::CreateModels();
    AddModel<PersistentStoreModel>();
    AddModel<Texts>();
    AddModel<AudioModel>();
    AddModel<BrumFixed::GameModel>();
  }
};

class ScreensTest : public testing::Test {
 protected:
  // Each component names its class, and the children bear the names under which the holder looks
  // for its widgets. Listeners that a test adds to the result miss whatever was fired on entry.
  static Lumen::Handle<Lumen::Object> Show(const std::string& tree) {
    const auto screen = MakeRef<Lumen::Template>("screen.prefab", KeptJson::Parse(tree));
    return PrefabObject::Instantiate(screen, {}, false, true, true);
  }

  static Lumen::Handle<Lumen::Object> ShowLobby() {
    const auto lobby =
        Show(R"({"name": "Lobby", "components": [{"class": "Prefabs.Views.LobbyProperties"}], "children": [
      {"name": "LobbyMusic", "components": [{"class": "AudioComponent"}]}]})");
    // The JSON gives the component no clip, so one is set here, after the screen was entered. The
    // music must therefore still be off when the lobby is shown and be switched on afterwards.
    lobby->Find("LobbyMusic")->Get<AudioComponent>()->_clip =
        MakeRef<Lumen::AudioClip>(std::vector<float>(1000), 1, 100);
    return lobby;
  }

  static std::string TextOf(const Lumen::Handle<Lumen::Object>& screen, std::string_view label) {
    return screen->Find(label)->Get<Lumen::Label>()->Text();
  }

  // Declared before the models, because members are initialised in this order and the folders have
  // to be there when the models are made.
  const Lumen::TestFolders folders;
  Lumen::Handle<Models> models = Lumen::Object::Make("Models")->Add<Models>();
};

// Three errors pass through one popup in the order generic, urgent, restart. The urgent one is
// posted last, yet it goes ahead of the restart, which was only waiting; it does not replace the
// generic one, which was already on show.
TEST_F(ScreensTest, OnePopupShowsAllErrorsAndCallsBackForTheLast) {
  std::string called;
  const auto errors = models->Get<IErrorModel>();
  errors->Post(Error::GenericError, [&] { called += "generic"; });
  errors->Post(Error::ApplicationRestart, [&] { called += "restart"; });
  errors->Disable();  // as whoever opens the popup does

  const auto popup =
      Show(R"({"name": "Popup", "components": [{"class": "Prefabs.Popups.ErrorProperties"}], "children": [
      {"name": "TitleText", "components": [{"class": "Lumen.Label"}]},
      {"name": "MessageText", "components": [{"class": "Lumen.Label"}]},
      {"name": "ButtonArea", "children": [
        {"name": "Button", "components": [{"class": "Lumen.Button"}], "children": [
          {"name": "ButtonText", "components": [{"class": "Lumen.Label"}]}]}]}]})");
  const auto button = popup->Find("ButtonArea/Button")->Get<Lumen::Button>();
  EXPECT_TRUE(errors->IsDisplayingError().Value());
  // The key in brackets is what appears for an error that Texts has no entry for.
  EXPECT_EQ(TextOf(popup, "MessageText"), "[ERROR_GENERIC]");

  // What comes meanwhile waits until the player has read this one, however important it is.
  errors->Post(MakeRef<const Error>("ERROR_URGENT", "TITLE", true, Text(), Error::PriorityHigh));
  button->Clicked.Raise();
  EXPECT_EQ(TextOf(popup, "MessageText"), "[ERROR_URGENT]");
  // The same button serves the next error, so a press must not leave it disabled.
  EXPECT_TRUE(button->Interactable());
  button->Clicked.Raise();
  EXPECT_EQ(TextOf(popup, "MessageText"), "[ERROR_APPLICATION_RESTART]");
  // Two errors have been read by now, and the callback of the generic one has not run. Only the
  // third press, after which nothing waits, calls back, and then for the restart alone.
  EXPECT_EQ(called, "");
  button->Clicked.Raise();
  EXPECT_EQ(called, "restart");
  EXPECT_FALSE(errors->IsDisplayingError().Value());
  // Undoes the Disable() above, so that the next error can open a popup again.
  EXPECT_TRUE(errors->IsEnable());
}

// The callback posts a second error while Dismiss() is still running, and the subscriber marks it
// as displayed straight away. That mark has to survive, so the test fails if Dismiss() clears the
// flag after calling back instead of before.
TEST_F(ScreensTest, DismissingAnErrorCanLeadToTheNextPopup) {
  const auto errors = models->Get<IErrorModel>();
  errors->Post(Error::GenericError, [&] { errors->Post(Error::ApplicationStart); });
  const auto presenter = Lumen::Object::Make("Popup")->Add<ErrorPresenter>();
  presenter->Initialize();
  errors->Subscribe([&] { errors->NotifyErrorDisplayed(); });  // as the next popup does
  presenter->Dismiss();
  EXPECT_TRUE(errors->Any());
  EXPECT_TRUE(errors->IsDisplayingError().Value());
}

TEST_F(ScreensTest, AnErrorThatCannotBeDismissedHasNoButton) {
  // The false says that the player cannot dismiss it; the urgent error in the first test has true
  // in its place.
  models->Get<IErrorModel>()->Post(MakeRef<const Error>("ERROR", "TITLE", false));
  const auto popup =
      Show(R"({"name": "Popup", "components": [{"class": "Prefabs.Popups.ErrorProperties"}], "children": [
      {"name": "TitleText", "components": [{"class": "Lumen.Label"}]},
      {"name": "MessageText", "components": [{"class": "Lumen.Label"}]},
      {"name": "ButtonArea"}, {"name": "Button", "components": [{"class": "Lumen.Button"}]},
      {"name": "ButtonText", "components": [{"class": "Lumen.Label"}]}]})");
  // Looks at the area alone. In this tree the button lies beside it and not in it, so the button's
  // own state says nothing here.
  EXPECT_FALSE(popup->Find("ButtonArea")->Active());
}

TEST_F(ScreensTest, ThePreloaderStaysUntilTheSessionHasStarted) {
  // Stored before the screen is shown, because showing it begins the startup at once.
  models->Get<IPersistentStoreModel>()->AddOrUpdateKeyAndValue("ApiToken", "k7");
  const auto screen = Show(
      R"({"name": "Preloader", "components": [{"class": "Prefabs.Views.ApplicationPreloaderProperties"}], "children": [
      {"name": "LoadingText", "components": [{"class": "Lumen.Label"}]},
      {"name": "LoadingBar", "components": [{"class": "Lumen.Image", "Kind": "Filled"}]},
      {"name": "GameLogo", "components": [{"class": "Lumen.Image"}]}]})");
  const auto presenter = screen->Get<ApplicationPreloaderPresenter>();
  int completed = 0;
  // Added after the startup has begun, which is early enough, as Completed waits for the reply
  // given below.
  presenter->Completed.Add([&] { ++completed; });
  EXPECT_EQ(TextOf(screen, "LoadingText"), "0%");
  EXPECT_FALSE(screen->Find("GameLogo")->Get<Lumen::Image>()->Enabled());  // it has no picture

  // The player reads the error, and it tries again.
  models->Ebrix->Refuse("Nobody answers");
  const auto error = models->Get<IErrorModel>()->Pop();
  EXPECT_EQ(error->Description, Error::ApplicationStart->Description);
  EXPECT_EQ(completed, 0);
  // Runs StartApplication() again, so the reply below answers the second attempt.
  for (const Listener<>& callBack : error->CallBack()) callBack();

  const auto data = MakeRef<InitData>();
  data->Settings = MakeRef<ServerConfiguration>();
  models->Ebrix->Reply(data);
  // At full progress the caption gives no percentage any more.
  EXPECT_EQ(TextOf(screen, "LoadingText"), "Loading...");
  EXPECT_EQ(screen->Find("LoadingBar")->Get<Lumen::Image>()->FillAmount(), 1);
  // One and not two: the attempt that failed must not have fired it.
  EXPECT_EQ(completed, 1);
  EXPECT_TRUE(models->Get<IFayeModel>()->IsConnected());
}

// Adds nothing to the base class, so that the common preloader is tested without the startup that
// ApplicationPreloaderPresenter brings.
class SomePreloader : public PreloaderPresenter {};
class SomePreloaderView : public PreloaderView<SomePreloader, Prefabs::Views::LobbyPreloaderProperties> {};

// Covers the caption for each kind of load, and then the percentage and the bar for a row of
// progress values.
TEST_F(ScreensTest, APreloaderSaysWhatItLoadsAndHowFarItIs) {
  const auto screen = Show(R"({"name": "Preloader", "components": [
      {"class": "Prefabs.Views.LobbyPreloaderProperties"}], "children": [
      {"name": "LoadingText", "components": [{"class": "Lumen.Label"}]},
      {"name": "PercentageText", "components": [{"class": "Lumen.Label"}]},
      {"name": "LoadingBar", "components": [{"class": "Lumen.Image", "Kind": "Filled"}]},
      {"name": "GameLogo", "components": [{"class": "Lumen.Image"}]}]})");
  const auto presenter = screen->Add<SomePreloader>();
  // Reported before the view exists, so the view has to pick up the present values in Initialize()
  // and not just later changes.
  presenter->ReportLoadingType(LoadType::Game);
  presenter->ReportLoadingOfGame("Harbour Lights");
  screen->Add<SomePreloaderView>()->Initialize();
  EXPECT_EQ(TextOf(screen, "LoadingText"), "Loading Harbour Lights...");
  // The name of the game was reported earlier and is still known, but this kind of load does not
  // show it.
  presenter->ReportLoadingType(LoadType::Provider);
  EXPECT_EQ(TextOf(screen, "LoadingText"), "Loading the games...");

  // Percentages are cut and not rounded: 3/16 is 18.75 percent and shows "18%", and .989 shows
  // "98%". From .99 the text takes the place of the number. The closing 0 checks that progress may
  // also go back, as it does on a retry.
  const std::pair<float, const char*> cases[] = {
      {.5f, "50%"}, {3 / 16.f, "18%"}, {.989f, "98%"}, {.99f, "Loading..."}, {0, "0%"}};
  for (const auto& [progress, text] : cases) {
    presenter->ReportDownloadProgress(progress);
    EXPECT_EQ(TextOf(screen, "PercentageText"), text);
    // The bar gets the exact value, where the label shows whole percents.
    EXPECT_EQ(screen->Find("LoadingBar")->Get<Lumen::Image>()->FillAmount(), progress);
  }
}

TEST_F(ScreensTest, TheLobbysMusicPlaysWhileItIsOn) {
  models->Owner().Add<AudioManager>();
  // Asks the audio sources that are running, and not the lobby's component, so it tells whether
  // anything really plays.
  const auto isPlaying = [] {
    const auto sources = Lumen::AudioSource::AllRunning();
    return std::ranges::any_of(sources, [](const auto& source) { return source->Playing(); });
  };
  // The setting is off at this point, so the first call that the view gets on being initialised
  // must not start the music.
  const auto lobby = ShowLobby();
  EXPECT_FALSE(isPlaying());
  const auto application = models->Get<IPallowApplicationModel>();
  application->SetBackgroundMusicStatus(true);
  EXPECT_TRUE(isPlaying());
  application->SetBackgroundMusicStatus(false);
  EXPECT_FALSE(isPlaying());
}

// The back key in the lobby only raises a trigger. Leaving is decided in the popup, where No
// closes it and Yes turns the input off.
TEST_F(ScreensTest, LeavingTheLobbyIsAskedForFirst) {
  const auto lobby = ShowLobby();
  int asked = 0;
  EXPECT_TRUE(lobby->Get<IBackKeyPressedHandler>()->BackKeyPressed());  // taken, though it leads nowhere
  lobby->Get<LobbyPresenter>()->OnBackButtonPressed.Add([&] { ++asked; });
  EXPECT_TRUE(lobby->Get<IBackKeyPressedHandler>()->BackKeyPressed());
  EXPECT_EQ(asked, 1);

  const auto popup =
      Show(R"({"name": "Popup", "components": [{"class": "Prefabs.Popups.ExitApplicationProperties"}],
      "children": [{"name": "Message", "components": [{"class": "Lumen.Label"}]},
        {"name": "YesButton", "components": [{"class": "Lumen.Button"}]},
        {"name": "YesText", "components": [{"class": "Lumen.Label"}]},
        {"name": "NoButton", "components": [{"class": "Lumen.Button"}]},
        {"name": "NoText", "components": [{"class": "Lumen.Label"}]}]})");
  int closed = 0;
  popup->Get<ExitApplicationPresenter>()->Closed.Add([&] { ++closed; });
  // Entering again must not add the button listeners twice; if it did, the single press on No
  // would count two closings.
  popup->Get<ExitApplicationView>()->EnterState();  // a second time
  popup->Find("NoButton")->Get<Lumen::Button>()->Clicked.Raise();
  EXPECT_EQ(closed, 1);
  popup->Find("YesButton")->Get<Lumen::Button>()->Clicked.Raise();
  // Still one, because Yes does not go through Closed.
  EXPECT_EQ(closed, 1);
  EXPECT_FALSE(models->Get<IApplicationModel>()->InputEnabled().Value());
}

// Goes from the published configuration to the session: the list leaves out a game that is not
// open, and a press carries the right tile and stake.
TEST_F(ScreensTest, APressOnAGameStartsItWithTheLowestStakeThatIsOpen) {
  const auto experience = MakeRef<PlayerExperience>();
  // GameInfoScrollerPresenter::Level() reads this through user, player and experience without
  // checking for null, so the whole chain has to be filled.
  experience->Level = 7;
  const auto player = MakeRef<Player>();
  player->Experience = experience;
  const auto user = MakeRef<TestUser>();
  user->Known = player;
  models->Context->Register<IUserService>(ServiceType::Public, user);
  const auto tile = [](int id, const char* status) {
    return Format(R"({"id": {0}, "game_id": {0}, "tile_size": "small", "xp_multiplier": 1, "status": "{1}",
      "big_win_multiplier": 1, "sider": "", "footer": "none", "internal_name": "game", "display_name": "Game {0}",
      "coin_denominations": [[500, 5, 99, true, 5], [20, 1, 6, true, 5], [100, 1, 99, true, 5]]})",
                  id, status);
  };
  // The game that cannot be played stands in the middle, so leaving it out shifts the one after
  // it.
  const std::string games =
      Format(R"({"game_categories": [{"name": "lobby", "game_configurations": [{0}, {1}, {2}]}]})",
             tile(1, "enabled"), tile(2, "coming_soon"), tile(3, "enabled"));
  models->Get<IGameModel>();  // it listens
  models->Context->Router()->Publish<IGamesConfiguration>(
      ToObject<GamesConfiguration>(*KeptJson::Parse(games)));

  // The button template is the object "Tile" of this same tree, and the copies go into
  // "ScrollerContents", which starts out empty.
  const auto screen = Show(R"({"name": "Games", "components": [
      {"class": "Prefabs.Popups.GameInfoScrollerProperties", "GameInfoPrefab": "#Tile"}], "children": [
      {"name": "Tile", "components": [{"class": "Lumen.Button"}], "children": [
        {"name": "Name", "components": [{"class": "Lumen.Label"}]}]},
      {"name": "ScrollerContents"}]})");
  const auto buttons = screen->Find("ScrollerContents");
  // Game 2 is "coming_soon" and gets no button, so the child at index 1 belongs to game 3.
  // Positions in the scroller are not positions in the configuration.
  ASSERT_EQ(buttons->ChildCount(), 2);
  EXPECT_EQ(TextOf(buttons->ChildAt(1), "Name"), "Game 3");

  Ref<IGameSession> session;
  screen->Get<GameInfoScrollerPresenter>()->PlayGame.Add([&](const Ref<IGameSession>& s) { session = s; });
  buttons->ChildAt(1)->Get<Lumen::Button>()->Clicked.Raise();
  // The listener of each button holds its own tile; one shared by all would give the wrong id
  // here.
  EXPECT_EQ(session->TileId(), 3);
  EXPECT_EQ(session->Bet()->TotalBet(), 500);
}

}  // namespace
}  // namespace Veltro
