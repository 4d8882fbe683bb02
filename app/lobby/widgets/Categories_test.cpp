/*
 * Tests the tabs, the category changer and the lobby's top bar against a game model that gets its
 * catalogue through the router. ShowTabs builds a small screen from JSON and brings its view into
 * the entered state. The tests then raise clicks or change the category in the model, and read the
 * outcome from triggers, sprites and active flags. A catalogue that should decide whether the
 * high-roller tab is there has to be published before ShowTabs.
 */
#include "app/lobby/widgets/Categories.h"

#include <gtest/gtest.h>

#include "app/lobby/widgets/LobbyScreen.h"
#include "app/lobby/widgets/TestCatalogue.h"
#include "framework/app/TestModels.h"
#include "framework/statemachine/PrefabObject.h"
#include "games/catalogue/GameModel.h"
#include "games/locale/LocaleModel.h"
#include "lumen/ui/Button.h"
#include "lumen/ui/Image.h"
#include "lumen/ui/Label.h"

namespace Veltro {
namespace {

using enum GameCategory;

// A single text is enough to tell a translated label from the one in the template.
class CategoryTexts final : public Norvik::LocaleModel {
  void Initialize() override { locale_ = {{"COMPONENT_CATEGORIES_ALL", "All games"}}; }
};

// Adds the texts and the game model to the common test models, which are created first.
class CategoryModels final : public TestModels {
  void CreateModels() override {
    TestModels::CreateModels();
    AddModel<CategoryTexts>();
    AddModel<BrumFixed::GameModel>();
  }
};

class CategoriesTest : public testing::Test {
 protected:
  using Catalogue = std::vector<std::pair<GameCategory, std::vector<TestCatalogueGame>>>;

  // The catalogue goes out as a message, so the tests need no access to the inside of the game
  // model.
  void Publish(const Catalogue& catalogue) {
    models->Context->Router()->Publish<IGamesConfiguration>(TestCatalogue(catalogue));
  }

  // Builds four tabs whose children are named after the fields of TabProperties. Each label starts
  // with the name of its tab, so a text that nobody has translated can be recognized.
  static Lumen::Handle<Lumen::Object> ShowTabs() {
    std::string tabs;
    for (const char* name : {"Featured", "Jackpots", "All", "HighRoller"}) {
      tabs += Format(R"({"name": "{0}", "components": [{"class": "Prefabs.Components.TabProperties"}],
          "children": [{"name": "Selection", "components": [{"class": "Lumen.Image"}]},
            {"name": "Text", "components": [{"class": "Lumen.Label", "Text": "{0}"}]},
            {"name": "Button", "components": [{"class": "Lumen.Button"}]}]},)",
                     name);
    }
    // Each tab ends in a comma, and JSON allows none after the last element.
    tabs.pop_back();
    const auto tree = R"({"name": "Tabs", "components": [{"class": "Prefabs.Components.AllTabsProperties",
        "Tabs": ["#Featured", "#Jackpots", "#All", "#HighRoller"]}], "children": [)" +
                      tabs + "]}";
    const auto screen = PrefabObject::Instantiate(
        MakeRef<Lumen::Template>("screen.prefab", KeptJson::Parse(tree)), {}, false, false, false);
    // The inactive picture stays null, so a tab has a sprite only if it is shown as open. This
    // comes before InitializeState because the view picks its pictures while it is initialized.
    screen->Get<Prefabs::Components::AllTabsProperties>()->ActiveTabImage = MakeRef<Lumen::Sprite>();
    screen->Get<CategoriesView>()->InitializeState();
    screen->Get<CategoriesView>()->EnterState();
    return screen;
  }

  // This has to stand before games, which is fetched from it; members are initialized in the order
  // of their declaration.
  const Lumen::Handle<CategoryModels> models = Lumen::Object::Make("Models")->Add<CategoryModels>();
  const Lumen::Handle<IGameModel> games = models->Get<IGameModel>();
};

TEST_F(CategoriesTest, TheHighRollerRoomOpensWhenAllItsGamesPlayForOneJackpot) {
  const auto jackpots = [](std::vector<std::int32_t> ids) { return MakeList(std::move(ids)); };
  struct Case {
    const char* why;
    Catalogue catalogue;
    bool open;
  };
  // A null list and an empty one both keep the room closed. The lists {7} and {8, 7} do so too,
  // although 7 is in both, because their first entries differ.
  for (const auto& [why, catalogue, open] : std::vector<Case>{
           {"no such category", {{Featured, {{1, jackpots({7})}}}}, false},
           {"no games", {{HighRollerRoom, {}}}, false},
           {"no jackpots", {{HighRollerRoom, {{1, EmptyList()}}}}, false},
           {"none is known", {{HighRollerRoom, {{1, nullptr}}}}, false},
           {"the first counts", {{HighRollerRoom, {{1, jackpots({7, 8})}, {2, jackpots({7})}}}}, true},
           {"two jackpots", {{HighRollerRoom, {{1, jackpots({7})}, {2, jackpots({8, 7})}}}}, false},
           {"one without", {{HighRollerRoom, {{1, jackpots({7})}, {2, EmptyList()}}}}, false},
       }) {
    Publish(catalogue);
    const auto tabs = ShowTabs();
    EXPECT_EQ(tabs->Find("HighRoller")->Active(), open) << why;
    // Each round builds its own tabs, so the old ones go before the next catalogue is published.
    tabs->Destroy();
  }
}

TEST_F(CategoriesTest, ATabAsksForItsCategoryUnlessThatIsOpen) {
  const auto tabs = ShowTabs();
  std::vector<GameCategory> wanted;
  // This listener only takes notes. Nothing carries the request out, so the open category changes
  // only where the test tells the model.
  tabs->Get<Norvik::CategoriesPresenter>()->ChangeCategory.Add(
      [&](GameCategory category) { wanted.push_back(category); });
  const auto press = [&] {
    wanted.clear();
    for (const char* tab : {"Featured", "Jackpots", "All", "HighRoller"}) {
      // Raises the event itself and not a click on the screen, so tabs that are hidden or disabled
      // report as well. That is why the high-roller tab appears in the results although it isn't
      // shown.
      tabs->Find(tab)->Find("Button")->Get<Lumen::Button>()->Clicked.Raise();
    }
    return wanted;
  };
  using All = std::vector<GameCategory>;
  EXPECT_EQ(press(), (All{Featured, Jackpots, Default, HighRollerRoom}));  // before there are any games

  // Jackpots and the high-roller room are missing here on purpose: their tabs still have to ask
  // for them.
  Publish({{Default, {{1}}}, {Featured, {}}});
  games->ChangeCurrentCategory(Featured);
  EXPECT_EQ(press(), (All{Jackpots, Default, HighRollerRoom}));
  const auto& sent = dynamic_cast<TestTelemetry&>(*models->Get<Analytics::IAnalyticsModel>()).Sent;
  // Only one request is logged. Default stands at position 0, the other two have no position in
  // this catalogue, and the first round of clicks came before there was one.
  EXPECT_EQ(sent, std::vector<std::string>{"tab 0"});

  tabs->Get<CategoriesView>()->ExitState();
  // After the state is left, the same clicks ask for nothing.
  EXPECT_EQ(press(), All());
}

TEST_F(CategoriesTest, TheOpenTabStandsOut) {
  Publish({{Default, {}}, {Featured, {}}, {Jackpots, {}}, {HighRollerRoom, {}}});
  // The category is set before the tabs exist, so the first check covers what they show from the
  // start. The loop below covers later changes.
  games->ChangeCurrentCategory(Jackpots);
  const auto tabs = ShowTabs();
  const auto open = [&] {
    std::string names;
    for (const char* tab : {"Featured", "Jackpots", "All", "HighRoller"}) {
      if (tabs->Find(tab)->Find("Selection")->Get<Lumen::Image>()->Sprite()) names += tab;
    }
    return names;
  };
  EXPECT_EQ(open(), "Jackpots");
  // The high-roller tab never changes its picture, so no name is expected for that room, and none
  // for Unknown.
  for (const auto& [category, name] : std::vector<std::pair<GameCategory, std::string>>{
           {Default, "All"}, {HighRollerRoom, ""}, {Featured, "Featured"}, {Unknown, ""}}) {
    games->ChangeCurrentCategory(category);
    EXPECT_EQ(open(), name);
  }
  EXPECT_EQ(tabs->Find("All/Text")->Get<Lumen::Label>()->Text(), "All games");
  // This tab has no translation key and keeps the text from the template.
  EXPECT_EQ(tabs->Find("HighRoller/Text")->Get<Lumen::Label>()->Text(), "HighRoller");

  const auto button = tabs->Find("All/Button")->Get<Lumen::Button>();
  // The interface is still disabled in the models, and the view took that over when it was
  // initialized.
  EXPECT_FALSE(button->Interactable());
  models->Get<IApplicationModel>()->EnableUI();
  EXPECT_TRUE(button->Interactable());
}

TEST_F(CategoriesTest, TheChangerOpensWhatItIsGivenOrWhatWasOpen) {
  struct Case {
    GameCategory before, given, after;
    std::string way;
  };
  // An Unknown in the second place means that no category is given. The first row has nothing open
  // either and ends in Featured; the second keeps Jackpots.
  for (const auto& [before, given, after, way] :
       std::vector<Case>{{Unknown, Unknown, Featured, "lobby"},
                         {Jackpots, Unknown, Jackpots, "lobby"},
                         {Jackpots, Default, Default, "lobby"},
                         {Default, HighRollerRoom, HighRollerRoom, "room"},
                         {HighRollerRoom, Unknown, HighRollerRoom, "room"},
                         {HighRollerRoom, Featured, Featured, "lobby"}}) {
    Publish({{Default, {}}, {Featured, {}}, {Jackpots, {}}, {HighRollerRoom, {}}});
    games->ChangeCurrentCategory(before);
    const auto changer = Lumen::Object::Make("Changer")->Add<CategoryChangerPresenter>();
    std::string taken;
    const auto isOpen = [&, expected = after] { return games->CurrentCategory().Value()->Name == expected; };
    // The listener looks at the model at the moment of firing, so a trigger that comes before the
    // change would leave "too early". Because texts are appended, a trigger that fires twice would
    // show too.
    changer->FeatureCategorySet.Add([&] { taken += isOpen() ? "lobby" : "too early"; });
    changer->HighRollerCategorySet.Add([&] { taken += isOpen() ? "room" : "too early"; });
    changer->SetPayload(given);
    changer->OnStartState();
    EXPECT_EQ(taken, way);
  }
  const auto changer = Lumen::Object::Make("Changer")->Add<CategoryChangerPresenter>();
  // No case of the switch matches this value, so the changer has to throw instead of picking a
  // way.
  changer->SetPayload(static_cast<GameCategory>(9));
  EXPECT_THROW(changer->OnStartState(), InvalidOperationException);
}

TEST_F(CategoriesTest, ATileThatFailsDoesNotHoldThePlayerBetweenTwoCategories) {
  Publish({{Featured, {}}});
  // Stands for a tile that can't be built: the exception comes out of the model's change event, in
  // the middle of the change.
  games->CurrentCategory().OnChange.Add([](const auto&) { throw Exception("There is no such picture"); });
  const auto changer = Lumen::Object::Make("Changer")->Add<CategoryChangerPresenter>();
  bool left = false;
  changer->FeatureCategorySet.Add([&] { left = true; });
  // No payload is set, so this ends in Featured. The trigger has to fire and the exception must
  // not get out.
  changer->OnStartState();
  EXPECT_TRUE(left);
}

TEST_F(CategoriesTest, TheWayHomeStandsInTheHighRollerRoomOnly) {
  Publish({{Featured, {}}, {HighRollerRoom, {}}});
  const auto bar =
      PrefabObject::Instantiate(MakeRef<Lumen::Template>("screen.prefab", KeptJson::Parse(R"({"name": "Bar",
          "components": [{"class": "Prefabs.Views.LobbyTopBarProperties"}], "children": [
            {"name": "HomeContainer"}, {"name": "SettingsButton", "components": [{"class": "Lumen.Button"}]}]})")),
                                {}, false, true, false);
  const auto view = bar->Get<LobbyTopBarView>();
  int opened = 0;
  bar->Get<LobbyTopBarPresenter>()->OpenAppSettings.Add([&] { ++opened; });
  // The category is changed before the bar is entered, so each round checks what entering makes of
  // it. The last row shows that the home button goes away again.
  for (const auto& [category, isThere] : std::vector<std::pair<GameCategory, bool>>{
           {Unknown, false}, {HighRollerRoom, true}, {Featured, false}}) {
    games->ChangeCurrentCategory(category);
    view->EnterState();
    EXPECT_EQ(bar->Find("HomeContainer")->Active(), isThere);
    view->ExitState();
  }
  const auto settings = bar->Find("SettingsButton")->Get<Lumen::Button>();
  view->EnterState();
  EXPECT_FALSE(settings->Interactable());
  models->Get<IApplicationModel>()->EnableUI();
  EXPECT_TRUE(settings->Interactable());
  settings->Clicked.Raise();
  // The bar has been entered four times by now. A count of one shows that the click handlers of
  // the first three stays are gone.
  EXPECT_EQ(opened, 1);
}

}  // namespace
}  // namespace Veltro
