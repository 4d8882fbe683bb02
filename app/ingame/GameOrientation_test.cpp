/*
 * Checks which way games are sent and what the orientation prompt does, with components driven by
 * hand instead of by a state machine. The first test runs both deciding components over the same
 * sessions and compares the triggers they fire. The second builds the prompt from a small
 * template, takes it through initializing, entering and starting in that order, and looks at logo,
 * text, session and screen size. Both rely on the fixture's models, which supply the current
 * session and a single logo.
 */
#include "app/ingame/GameOrientation.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "framework/app/TestModels.h"
#include "framework/statemachine/PrefabObject.h"
#include "games/catalogue/TestGameSession.h"
#include "games/kit/host/TestPavexModel.h"
#include "games/locale/LocaleModel.h"
#include "lumen/device/Screen.h"
#include "lumen/drawing/Sprite.h"
#include "lumen/scene/World.h"
#include "lumen/ui/Image.h"
#include "lumen/ui/Label.h"

namespace Veltro {
namespace {

using testing::ElementsAre;

// Reports French and knows one logo only, so a sprite comes back just when the presenter has put
// spritesheet and language into the path correctly.
class Logos final : public Norvik::LocaleModel, public virtual Norvik::IAssetsModel {
 public:
  const Ref<Lumen::Sprite> Lanterns = MakeRef<Lumen::Sprite>();

  void Initialize() override { locale_ = {{"NOT_LOCALISED", "{0}"}}; }
  Lumen::SystemLanguage Language() const override { return Lumen::SystemLanguage::French; }

 private:
  Ref<Lumen::Asset> LoadFromCache(std::string_view path, const std::type_info&) const override {
    // Only the end of the path is compared. The spritesheet "lanterns" finds its sprite, while
    // "unknown" gets null.
    return path.ends_with("/lanterns/lanternsLogo_French.png") ? Lanterns : nullptr;
  }
};

class OrientationModels final : public TestModels {
  void CreateModels() override {
    TestModels::CreateModels();
    AddModel<Logos>();
    AddModel<TestPavexModel>();
  }
};

Ref<IGameSession> SessionHeld(GameDisplayMode mode, const Text& spritesheet = {}) {
  const auto game = MakeRef<GameConfiguration>();
  game->DisplayMode = mode;
  game->SpritesheetName = spritesheet;
  return SessionOf(game);
}

class GameOrientationTest : public testing::Test {
 protected:
  // Declared before the state object, so the models exist by the time a test adds components to
  // it.
  const Lumen::Handle<OrientationModels> models = Lumen::Object::Make("Models")->Add<OrientationModels>();
  const Lumen::Handle<Lumen::Object> state = Lumen::Object::Make("State");
};

TEST_F(GameOrientationTest, OnlyPortraitGamesAreUpright) {
  const auto check = state->Add<GameOrientationCheck>();
  const auto selector = state->Add<GameOrientationSelector>();
  std::vector<std::string> taken;
  Ref<IGameSession> expected;
  const auto take = [&](const char* way) {
    // The expected session is captured by reference, because each case sets it after the listeners
    // have been added.
    return [&taken, &expected, way](const Ref<IGameSession>& session) {
      EXPECT_EQ(session, expected);
      taken.emplace_back(way);
    };
  };
  check->Portrait.Add(take("portrait"));
  check->Landscape.Add(take("landscape"));
  selector->Portrait.Add([&] { taken.emplace_back("portrait"); });
  selector->Landscape.Add([&] { taken.emplace_back("landscape"); });

  for (const auto& [session, way] : std::vector<std::pair<Ref<IGameSession>, std::string>>{
           {nullptr, "landscape"},
           {SessionHeld(GameDisplayMode::Unknown), "landscape"},
           {SessionHeld(GameDisplayMode::Landscape), "landscape"},
           {SessionHeld(GameDisplayMode::Portrait), "portrait"}}) {
    taken.clear();
    expected = session;
    check->SetPayload(session);
    check->OnStartState();
    // The selector takes no payload and asks the model, so the same session has to be put there
    // too.
    models->Get<TestPavexModel>()->Session = session;
    selector->OnStartState();
    // One entry comes from the check and one from the selector. A trigger that fired twice, or not
    // at all, would change the length of the list.
    EXPECT_THAT(taken, ElementsAre(way, way));
  }
}

TEST_F(GameOrientationTest, ThePromptTurnsTheScreenAndGoesOnAtOnce) {
  for (const auto& [spritesheet, hasLogo] : {std::pair("lanterns", true), std::pair("unknown", false)}) {
    // Opened wider than high in each pass, so that the turn shows in the size at the end.
    Lumen::Screen::Open(1280, 720, false);
    const auto prompt = PrefabObject::Instantiate(
        MakeRef<Lumen::Template>("turn.prefab", KeptJson::Parse(R"({"name": "View_ChangeOrientation",
          "components": [{"class": "Prefabs.Views.ChangeOrientationPromptProperties"}], "children": [
            {"name": "GameLogo", "components": [{"class": "Lumen.Image"}]},
            {"name": "TextOne", "components": [{"class": "Lumen.Label"}]},
            {"name": "TextTwo", "components": [{"class": "Lumen.Label"}]}]})")),
        {}, false, false, false);
    const auto logo = prompt->Find("GameLogo")->Get<Lumen::Image>();
    const auto designed = MakeRef<Lumen::Sprite>();
    // Gives the image a sprite beforehand, which proves in the case without a logo that the
    // presenter leaves it alone.
    logo->SetSprite(designed);

    const auto presenter = prompt->Get<ChangeOrientationPromptPresenter>();
    const auto session = SessionHeld(GameDisplayMode::Portrait, spritesheet);
    Ref<IGameSession> passedOn;
    presenter->Complete.Add([&](const Ref<IGameSession>& one) { passedOn = one; });
    presenter->SetPayload(session);
    // Every component is initialized before the first is entered. Otherwise the presenter could
    // raise the logo before the view listens, whatever their order on the object.
    for (const auto& component : prompt->GetAll<IStateComponent>()) component->InitializeState();
    for (const auto& component : prompt->GetAll<IStateComponent>()) component->EnterState();
    EXPECT_EQ(logo->Sprite(), hasLogo ? models->Get<Logos>()->Lanterns : designed);
    // The table in Logos has no entry for this key, so the key itself is expected in brackets.
    EXPECT_EQ(prompt->Find("TextOne")->Get<Lumen::Label>()->Text(), "[VIEW_CHANGEORIENTATION_TEXTONE]");

    presenter->OnStartState();
    // Checked before the world takes a step, since Complete has to fire within OnStartState.
    EXPECT_EQ(passedOn, session);
    Lumen::World::Step(.02);
    // Width and height have changed places, from 1280 by 720 to 720 by 1280.
    EXPECT_EQ(std::pair(Lumen::Screen::Width(), Lumen::Screen::Height()), std::pair(720, 1280));
    Lumen::Screen::Close();
  }
}

}  // namespace
}  // namespace Veltro
