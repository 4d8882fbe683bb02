/*
 * Runs the popup as a whole, with real models over services that the tests control, from opening
 * it to the bet that starts a game. Publish sets up the category, the jackpots and a player of
 * level 1; Open then does what the screens do, in their order. The helpers read the result from
 * the scene: Shown gives the descriptions of the active pages, Bets and BetTexts the buttons of
 * the middle one. Since the world moves only when it is stepped, a test calls Settle before it
 * looks at the end of a scroll.
 */
#include "app/lobby/gameinfo/GameInfoScroller.h"

#include "app/economy/UserModel.h"
#include "app/ingame/jackpots/JackpotsModel.h"
#include "app/ingame/jackpots/TestJackpots.h"
#include "contracts/configuration/AbTest.h"
#include "framework/app/LinkModel.h"
#include "framework/app/TestModels.h"
#include "framework/ui/scrolling/ScrollSnap.h"
#include "games/catalogue/GameModel.h"
#include "games/catalogue/IBetConfiguration.h"
#include "games/catalogue/IGameSession.h"
#include "games/locale/LocaleModel.h"
#include "lumen/assets/Template.h"
#include "lumen/device/Screen.h"
#include "lumen/drawing/Sprite.h"
#include "lumen/ui/Button.h"
#include "lumen/ui/Canvas.h"
#include "lumen/ui/ContentFitter.h"
#include "lumen/ui/EventSystem.h"
#include "lumen/ui/Image.h"
#include "lumen/ui/Label.h"
#include "lumen/ui/LineLayout.h"
#include "lumen/ui/ScrollView.h"
#include "lumen/ui/TestFinger.h"

namespace Veltro {
namespace {

using Lumen::Handle;
using Lumen::Object;
using testing::ElementsAre;
using testing::IsEmpty;

// An asset cache made of a map. A path that isn't in it gives nothing, which is how a test gets a
// game without a page.
class Assets final : public Model, public virtual Norvik::IAssetsModel {
 public:
  std::map<std::string, Ref<Lumen::Asset>, std::less<>> All;
  // Counts hits alone; looking for a missing logo or pack doesn't change it. It is mutable because
  // loading is const.
  mutable int Loaded = 0;

 private:
  Ref<Lumen::Asset> LoadFromCache(std::string_view path, const std::type_info&) const override {
    const auto found = All.find(path);
    if (found == All.end()) return nullptr;
    ++Loaded;
    return found->second;
  }
};

class Texts final : public Norvik::LocaleModel {
  void Initialize() override {
    // A playable bet shows just its amount and a locked one the level it needs. GAME_4 is left out
    // on purpose, so that its game falls back to the plain description.
    locale_ = {{"POPUP_GAME_INFO_BET_BUTTON_PLAY", "{0}"},
               {"POPUP_GAME_INFO_BET_BUTTON_LOCKED", "Level {0}"},
               {"GAME_2", "Deux"}};
  }
  Lumen::SystemLanguage Language() const override { return Lumen::SystemLanguage::French; }
};

class Models final : public TestModels {
 public:
  std::function<void(VeltroContext&)> AddServices;

 private:
  void CreateModels() override {
    TestModels::CreateModels();
    // AddServices has to be set before this runs, since calling an empty std::function throws. The
    // services are registered ahead of the models that are added below.
    AddServices(*Context);
    AddModel<Assets>();
    AddModel<Texts>();
    AddModel<LinkModel>();
    AddModel<UserModel>();
    AddModel<JackpotsModel>();
    AddModel<BrumFixed::GameModel>();
  }
};

Ref<Lumen::Template> TemplateOf(const std::string& tree) {
  return MakeRef<Lumen::Template>("test.prefab", KeptJson::Parse(tree));
}

// A tile with a game. More members can follow.
std::string Tile(int id, std::string_view bets = "[[100, 1, 99, true, 1]]", std::string_view more = "") {
  // A bet begins with its amount and the level that unlocks it; the fourth value makes it visible,
  // the fifth multiplies the amount, and an optional sixth is the icon index. So [10, 1, 99, true,
  // 20] is a total bet of 200. Braces are doubled because Format reads single ones as its own.
  return Format(
      R"({{"id": {0}, "game_id": {0}, "tile_size": "small", "xp_multiplier": 1, "big_win_multiplier": 1,
      "status": "enabled", "sider": "", "internal_name": "game{0}", "display_name": "Game {0}",
      "description": "{0}", "coin_denominations": {1}{2}}})",
      id, bets, more);
}

class GameInfoScrollerTest : public JackpotsTest {
 protected:
  GameInfoScrollerTest() {
    models->AddServices = [this](VeltroContext& context) {
      context.Register<IDataRouterService>(ServiceType::Public, router);
      context.Register<IJackpotsService>(ServiceType::Public, jackpots);
      context.Register<IGameUpdateService>(ServiceType::Public, updates);
      context.Register<IUserService>(ServiceType::Public, MakeRef<TestUser>());
    };
    // Games 1 to 9 have a pack under the name that Tile gives them. One with the spritesheet name
    // "unfinished" finds none.
    for (int id = 1; id < 10; ++id) {
      const std::string name = "game" + ToText(id);
      models->Get<Assets>()->All[LibraryPaths::GetGamePackPath(name)] = MakeRef<GamePack>();
    }
    Lumen::Screen::Open(1000, 1000, false);
    canvas->Add<Lumen::Canvas>();
    canvas->Add<Lumen::EventSystem>();
    MakePage();
    MakePopup();
  }

  void MakePage() {
    // The page's original is changed, so the three pages made from it share these libraries.
    const auto properties = page->Original()->Get<Prefabs::Popups::GameInfoProperties>();
    // The block has a single ticker, so it has room for one tier.
    const auto block = TemplateOf(R"({"name": "Block", "components": [
        {"class": "Prefabs.Components.Jackpots.JackpotProperties", "Tickers": ["#Ticker"]}], "children": [
        {"name": "Ticker", "components": [{"class": "Lumen.Label"}, {"class": "TextMeshValueTicker"}]}]})");
    properties->JackpotLibrary = MakeRef<Types::Jackpot>();
    properties->JackpotLibrary->WAP = block;
    properties->JackpotLibrary->Links = {{LinkType::None, block}};
    properties->BetUpContainerLibrary = MakeRef<BetUpContainerLibrary>();
    // There are three images for icons, so a game with two bets leaves one over.
    properties->BetUpContainerLibrary->TarnwickBetUpContainer =
        TemplateOf(R"({"name": "Strip", "components": [
        {"class": "Prefabs.Components.BetUpContainerProperties", "IconImages": ["#First", "#Second", "#Third"]}],
        "children": [{"name": "HeaderImage", "components": [{"class": "Lumen.Image"}]},
          {"name": "First", "components": [{"class": "Lumen.Image"}]},
          {"name": "Second", "components": [{"class": "Lumen.Image"}]},
          {"name": "Third", "components": [{"class": "Lumen.Image"}]}]})");
    properties->BorderLibrary = MakeRef<TileBorderLibrary>();
    properties->ButtonLibrary = MakeRef<GameInfoButtonLibrary>();
    // The text lies over the button and takes no hits, so a tap on it reaches the button.
    properties->ButtonLibrary->Default = TemplateOf(R"({"name": "Bet", "components": [
        {"class": "Prefabs.Components.GameInfoButtonProperties"}], "children": [
        {"name": "Button", "components": [{"class": "Lumen.Image"}, {"class": "Lumen.Button"}]},
        {"name": "Text", "components": [{"class": "Lumen.Label", "TakesHits": false}]}]})");
  }

  void MakePopup() {
    Lumen::Making making;
    Object& list = making.Add("List", popup);
    list.Add<Lumen::Image>();
    const auto scroll = list.Add<Lumen::ScrollView>();
    scroll->Vertical = false;
    const auto snap = list.Add<ScrollSnap>();
    // Off until the view has made its pages; GameInfoScrollerView::Initialize switches it on.
    snap->SetEnabled(false);
    Object& contents = making.Add("Contents", &list);
    scroll->Content = &contents.Rectangle();
    // The anchors stretch the contents in height and pin them to the centre in width, so the
    // fitter sets the width and leaves the height alone.
    contents.Rectangle().SetAnchorMin({.5f, 0});
    contents.Rectangle().SetAnchorMax({.5f, 1});
    contents.Add<Lumen::RowLayout>();
    contents.Add<Lumen::ContentFitter>()->SetHeight(false);
    Object& close = making.Add("Close", popup);
    close.Rectangle().SetAnchorMin({.9f, .9f});
    close.Add<Lumen::Image>();
    properties->Scroller = snap;
    properties->ScrollerContents = &contents.Transform();
    properties->CloseButton = close.Add<Lumen::Button>();
    properties->GameInfoPrefab = page->Original();
  }

  // The lobby's only category. Its games can have that jackpot.
  void Publish(const std::vector<std::string>& tiles, std::vector<Ref<IJackpotTemplate>> templates = {}) {
    // All tiles go into one category, so the ring is made of exactly those that qualify.
    const auto games = ToObject<GamesConfiguration>(*KeptJson::Parse(Format(
        R"({{"game_categories": [{{"name": "lobby", "game_configurations": [{0}]}}]}})", Join(tiles, ", "))));
    StartSession(std::move(templates), *games->Games);
    router->Publish<IGamesConfiguration>(games);
    const auto experience = MakeRef<PlayerExperience>();
    // Level 1 unlocks bets available from level 1 and leaves those from level 5 locked.
    experience->Level = 1;
    const auto player = MakeRef<Player>();
    player->Experience = experience;
    router->Publish<IPlayer>(player);
  }

  // As the screens do after a press on the game's tile.
  void Open(std::int32_t gameId) {
    presenter = popup->Add<GameInfoScrollerPresenter>();
    view = popup->Add<GameInfoScrollerView>();
    // Both triggers are recorded before anything can fire them.
    presenter->PlayGame.Add([this](const Ref<IGameSession>& session) { played.push_back(session); });
    presenter->Closed.Add([this] {
      ++closed;
      view->ExitState();  // as the state machine does in that call
    });
    const auto tile = models->Get<IPallowGameModel>()->TryGetGameTileById(gameId);
    // The payload comes first because the presenter looks up its category by the chosen tile, and
    // the presenter is initialized before the view because the view asks it for games.
    presenter->SetPayload(tile);
    presenter->InitializeState();
    view->InitializeState();
    view->HideCurrentView();
    view->LoadCurrentView();
    Settle();
    // The state is entered after the fade, and the pages take input from here on.
    view->EnterState();
  }
  static void Settle() {
    // Sixty steps of .02 make 1.2 seconds, more than the half second of the fade.
    for (int i = 0; i < 60; ++i) Lumen::World::Step(.02);
  }

  // Works by the order of the children, which the view brings in line with its pages after a
  // scroll.
  Handle<Object> PageAt(std::size_t place) const {
    return properties->ScrollerContents->Owner().ChildAt(place);
  }
  // What the pages tell, from left to right.
  std::string Shown() const {
    std::string all;
    for (const auto& one : properties->ScrollerContents->Owner().Children()) {
      // A page without a game is inactive and adds nothing, so an empty ring gives an empty text.
      if (one->Active()) all += one->Find("Description")->Get<Lumen::Label>()->Text() + " ";
    }
    return all;
  }
  // Of the middle page.
  std::vector<Handle<Lumen::Button>> Bets() const { return PageAt(1)->GetAllBelow<Lumen::Button>(); }
  std::vector<std::string> BetTexts() const {
    std::vector<std::string> texts;
    for (const auto& bet : Bets()) {
      // The text is the button's neighbour in the template, not its child, hence the step up to
      // the parent.
      texts.push_back(bet->Owner().Parent()->Find("Text")->Get<Lumen::Label>()->Text());
    }
    return texts;
  }

  // The order of these members matters: the popup is made inside the canvas, and the properties
  // are added to the popup.
  const Handle<Models> models = Object::Make("Models")->Add<Models>();
  const Handle<Object> canvas = Object::Make("Canvas");
  const Handle<Object> popup = Object::Make("Popup", canvas);
  const Handle<Prefabs::Popups::GameInfoScrollerProperties> properties =
      popup->Add<Prefabs::Popups::GameInfoScrollerProperties>();
  const Ref<Lumen::Template> page = TemplateOf(R"({"name": "Page", "components": [
      {"class": "Prefabs.Popups.GameInfoProperties", "CanvasGroup": "#"}, {"class": "Lumen.CanvasGroup"}],
      "children": [{"name": "Background", "components": [{"class": "Lumen.Image"}]},
        {"name": "GameLogo", "components": [{"class": "Lumen.Image"}]},
        {"name": "GameImage", "components": [{"class": "Lumen.Image"}]},
        {"name": "Description", "components": [{"class": "Lumen.Label"}]}, {"name": "JackpotContainer"},
        {"name": "DefaultButtonsContainer"}, {"name": "JackpotButtonsContainer"},
        {"name": "LinkButtonsContainer"}, {"name": "LayoutContainer"}]})");
  Handle<GameInfoScrollerPresenter> presenter;
  Handle<GameInfoScrollerView> view;
  std::vector<Ref<IGameSession>> played;
  int closed = 0;
};

// ---- The ring

TEST_F(GameInfoScrollerTest, TheGamesOfACategoryAreARing) {
  // Game 3 has no visible bet and game 5 no pack, so the ring is 1, 2, 4. The pages tell the games
  // apart by their descriptions.
  const std::string unfinished = R"(, "spritesheet_name": "unfinished")";
  const std::string translated = R"(, "localised_desc": "GAME_2")";
  const std::string untranslated = R"(, "localised_desc": "GAME_4")";
  Publish({Tile(1), Tile(2, "[[100, 1, 99, true, 1]]", translated), Tile(3, "[[100, 1, 99, false, 1]]"),
           Tile(4, "[[100, 1, 99, true, 1]]", untranslated), Tile(5, "[[100, 1, 99, true, 1]]", unfinished)});
  Open(2);
  EXPECT_EQ(Shown(), "1 Deux 4 ");
  EXPECT_THAT(models->Get<TestTelemetry>()->Sent, ElementsAre("cabinet 2"));
  // Three steps forward lead once round the ring and back to the start.
  for (const char* next : {"Deux 4 1 ", "4 1 Deux ", "1 Deux 4 "}) {
    properties->Scroller->NextScreen();
    // The popup can't be closed while the pages move.
    EXPECT_FALSE(properties->CloseButton->Interactable());
    Settle();
    EXPECT_TRUE(properties->CloseButton->Interactable());
    EXPECT_EQ(Shown(), next);
  }
  for (const char* previous : {"4 1 Deux ", "Deux 4 1 "}) {
    properties->Scroller->PreviousScreen();
    Settle();
    EXPECT_EQ(Shown(), previous);
  }
}

TEST_F(GameInfoScrollerTest, OnlyPagesThatAreNearLoadTheirPictures) {
  const std::string unfinished = R"(, "spritesheet_name": "unfinished")";
  Publish({Tile(1), Tile(2), Tile(3, "[[100, 1, 99, true, 1]]", unfinished), Tile(4), Tile(5), Tile(6)});
  Open(4);
  EXPECT_EQ(Shown(), "2 4 5 ");
  // These are the packs of 4, 2 and 5. Game 3 was tried and dropped from the ring, and 1 and 6 are
  // too far away.
  EXPECT_EQ(models->Get<Assets>()->Loaded, 3);
  properties->Scroller->NextScreen();
  Settle();
  EXPECT_EQ(Shown(), "4 5 6 ");
  // Only game 6 is new; 4 and 5 keep the decorators that they already have.
  EXPECT_EQ(models->Get<Assets>()->Loaded, 4);
}

TEST_F(GameInfoScrollerTest, AGameWithoutAPageLeadsToTheFirstThatHasOne) {
  const std::string unfinished = R"(, "spritesheet_name": "unfinished")";
  Publish({Tile(1, "[[100, 1, 99, false, 1]]"), Tile(2), Tile(4),
           Tile(5, "[[100, 1, 99, true, 1]]", unfinished)});
  Open(5);
  // Game 5 has no pack and game 1 no visible bet, so game 2 becomes the middle one. With two games
  // left, 4 is the neighbour on both sides.
  EXPECT_EQ(Shown(), "4 2 4 ");
}

TEST_F(GameInfoScrollerTest, TwoGamesOrOneFillAllPages) {
  Publish({Tile(1), Tile(4)});
  Open(4);
  // One step back and one step forward lead to the same game, which then fills both outer pages.
  EXPECT_EQ(Shown(), "1 4 1 ");
  properties->Scroller->NextScreen();
  Settle();
  EXPECT_EQ(Shown(), "4 1 4 ");
}

TEST_F(GameInfoScrollerTest, WithoutAnyPageThePopupCanStillBeClosed) {
  Publish({Tile(1, "[[100, 1, 99, false, 1]]")});
  Open(1);
  EXPECT_EQ(Shown(), "");
  // Scrolling through an empty ring must not fail, although there is no game to move to.
  properties->Scroller->NextScreen();
  Settle();
  properties->CloseButton->Clicked.Raise();
  // The first press leaves the state, which takes the handler off the button, so the second one
  // isn't counted.
  properties->CloseButton->Clicked.Raise();
  EXPECT_EQ(closed, 1);
}

TEST_F(GameInfoScrollerTest, FingersReachNothingBehindThePages) {
  const auto shade = Object::Make("Shade", canvas)->Add<Lumen::Image>();
  shade->SetColor({0, 0, 0, .75f});
  // The image starts switched off with its usual alpha, as it is between popups.
  shade->SetEnabled(false);
  // The watcher sits on the canvas, above the popup, where the view looks for it; it has to be
  // there before Open.
  canvas->Add<OverlayWatcher>()->Image = shade;
  Publish({Tile(1)});
  Open(1);
  EXPECT_TRUE(shade->Enabled());
  // Switched on but invisible, the image still catches the fingers.
  EXPECT_EQ(shade->Color().A, 0);
  view->Dispose();
  EXPECT_FALSE(shade->Enabled());
  EXPECT_EQ(shade->Color().A, .75f) << "The next popup dims the screen again";
}

// ---- Bets

TEST_F(GameInfoScrollerTest, ABetStartsTheGameWithTheStakeThatItShows) {
  Publish({Tile(1, R"([[10, 1, 99, true, 20], [25, 1, 99, true, 20], [50, 1, 99, true, 20],
                       [100, 5, 99, true, 20], [250, 5, 99, true, 20]])"),
           Tile(2, "[[3, 1, 99, true, 2.5]]")});
  Open(1);
  // Of five visible bets the page keeps the first four and turns them round. The fourth, 100 times
  // 20, needs level 5 and shows that instead of its 2,000.
  EXPECT_THAT(BetTexts(), ElementsAre("Level 5", "1,000", "500", "200"));
  EXPECT_FALSE(Bets()[0]->Interactable());
  // Raised directly, past the check of the button, this shows that a locked bet has no handler
  // either.
  Bets()[0]->Clicked.Raise();
  EXPECT_THAT(played, IsEmpty());
  // The third button is the bet of 25 times 20, which is 500.
  Bets()[2]->Clicked.Raise();
  ASSERT_EQ(played.size(), 1);
  EXPECT_EQ(played[0]->TileId(), 1);
  EXPECT_EQ(played[0]->Bet()->TotalBet(), 500);

  // It led nowhere, and the player comes back to the page.
  view->ExitState();
  view->EnterState();
  properties->Scroller->NextScreen();
  Settle();
  // Three times 2.5 is 7.5, shown as 8. The session below must get the same 8, or the player would
  // stake something other than the button says.
  EXPECT_THAT(BetTexts(), ElementsAre("8"));
  Bets()[0]->Clicked.Raise();
  ASSERT_EQ(played.size(), 2);
  EXPECT_EQ(played[1]->Bet()->TotalBet(), 8);
}

TEST_F(GameInfoScrollerTest, AnExperimentIsNamedOrNumbered) {
  using enum BetLevelsAbTest;
  // The presenter alone is enough, as the experiment is read without a view.
  const auto page = popup->Add<GameInfoPresenter>();
  const std::pair<Text, BetLevelsAbTest> cases[] = {
      {{}, None}, {"", None}, {"variant3", Variant3}, {"2", Variant2}, {"Variant7", None}};
  for (const auto& [value, expected] : cases) {
    const auto test = MakeRef<AbTest>();
    test->ExperimentName = "bet_level_ui_test";
    test->Value = value;
    const auto session = MakeRef<InitData>();
    session->Settings = MakeRef<ServerConfiguration>();
    session->AbTesting = MakeList<Ref<IAbTest>>({test});
    // Each row replaces the settings of the one before.
    router->Publish<IInitData>(session);
    EXPECT_EQ(page->GetBetLevelAbTest(), expected) << ToText(value);
  }
}

TEST_F(GameInfoScrollerTest, WhoeverTurnsThePagePressesNoBet) {
  Publish({Tile(1), Tile(2)});
  Open(1);
  Lumen::TestFinger finger;
  const auto drag = [&] {
    // The finger starts where the bet lies and ends 100 to the left of it, so the press turns into
    // a scroll.
    finger.Down(canvas);
    finger.MoveBy({-50, 0});
    finger.MoveBy({-50, 0});
    finger.Up();
  };
  drag();
  // A tap during the scroll hits pages that take no input.
  finger.Tap(canvas);  // the page is on its way back
  EXPECT_THAT(played, IsEmpty());
  Settle();
  finger.Tap(canvas);
  EXPECT_EQ(played.size(), 1);

  // Here the end of the scroll opens the input for everything but a view that is leaving, so the
  // count stays at 1.
  drag();
  Settle();
  finger.Tap(canvas);
  EXPECT_EQ(played.size(), 1) << "The game is being loaded already";
}

// ---- Jackpots

TEST_F(GameInfoScrollerTest, AGameThatLosesItsJackpotShowsNoneOnItsNextPage) {
  Publish({Tile(1, "[[100, 1, 99, true, 1]]", R"(, "jackpots_templates": [{"id": 7}])"), Tile(2)},
          {JackpotFor("wap", 7, 1, 1000, {"grand"})});
  Answer({}, {StatusOf(7, {5000})});
  Open(1);
  // Leaving and entering decorates the page once more; a single block afterwards shows that the
  // old one was removed.
  view->ExitState();
  view->EnterState();
  const auto blocks = [&] { return PageAt(1)->Find("JackpotContainer")->Children(); };
  ASSERT_EQ(blocks().size(), 1);
  EXPECT_EQ(blocks()[0]->Find("Ticker")->Get<Lumen::Label>()->Text(), "5,000");
  EXPECT_THAT(BetTexts(), ElementsAre("100"));
  EXPECT_TRUE(PageAt(1)->Find("JackpotButtonsContainer")->Active());

  // The jackpot is gone from the answer. The decorator loses it right away, while the page keeps
  // its block until it is decorated again.
  Answer({}, {});
  EXPECT_EQ(blocks().size(), 1);
  view->ExitState();
  view->EnterState();
  EXPECT_THAT(blocks(), IsEmpty());
  // The bet itself stays, now without the jackpot's container.
  EXPECT_THAT(BetTexts(), ElementsAre("100"));
  EXPECT_FALSE(PageAt(1)->Find("JackpotButtonsContainer")->Active());
}

TEST_F(GameInfoScrollerTest, ALinkedGameShowsTheSharedTiersAndWhatEachBetAdds) {
  const auto pack =
      dynamic_pointer_cast<GamePack>(models->Get<Assets>()->All[LibraryPaths::GetGamePackPath("game1")]);
  // The pack is filled before Open, since the page reads it while it is decorated. The header is
  // set to show that the Tarnwick strip leaves it out.
  pack->BetUpHeader = MakeRef<Lumen::Sprite>();
  pack->BetUpSprites = {MakeRef<Lumen::Sprite>(), MakeRef<Lumen::Sprite>()};
  // The last values are the icon indexes. As the buttons are reversed, the bet of 200 with index 9
  // belongs to the first image and the bet of 100 with index 2 to the second.
  Publish({Tile(1, "[[100, 1, 99, true, 1, 2], [200, 1, 99, true, 1, 9]]",
                R"(, "jackpots_templates": [{"id": 7}])")},
          {JackpotFor("wap", 7, 1, 1000, {"minor", "grand"}, R"(, "link_type": "Tarnwick")")});
  Answer({}, {StatusOf(7, {100, 5000})});
  Open(1);
  // The value of "minor" is 100, but that tier isn't among those shown for linked games, so the
  // one ticker gets "grand".
  EXPECT_EQ(PageAt(1)->Find("JackpotContainer/Block(clone)/Ticker")->Get<Lumen::Label>()->Text(), "5,000");
  const auto strips = PageAt(1)->Find("LayoutContainer")->Children();
  ASSERT_EQ(strips.size(), 1);
  std::string shown;
  for (const auto& image : strips[0]->GetAllBelow<Lumen::Image>()) shown += image->Owner().Name() + " ";
  EXPECT_EQ(shown, "Second ");  // there is no ninth picture, and no third bet
  // Index 2 counts from 1 and therefore means the sprite at 1.
  EXPECT_EQ(strips[0]->Find("Second")->Get<Lumen::Image>()->Sprite(), pack->BetUpSprites[1]);
}

}  // namespace
}  // namespace Veltro
