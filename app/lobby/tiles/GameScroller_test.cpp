/*
 * Tests the presenter's order of tiles and the view's strip, with real models on top of made-up
 * assets and services. Open turns a list of words into games, places and jackpots, publishes them
 * as a catalogue and switches to its category. Results are compared as short strings: Order writes
 * down what the presenter returns, Strip what is visible in the scroller, Numbers the jackpot
 * values in the labels. Presenter tests run Initialize in their fixture, while view tests call
 * Enter, before or after Open, depending on whether the tiles are to come from Initialize or from
 * a change of category.
 */
#include "app/economy/UserModel.h"
#include "app/ingame/jackpots/JackpotsModel.h"
#include "app/ingame/jackpots/TestJackpots.h"
#include "app/liveops/LiveOpsEndLocationModel.h"
#include "app/liveops/models/CrmTileModel.h"
#include "app/lobby/tiles/GameScrollerView.h"
#include "app/lobby/tiles/GameTileView.h"
#include "app/lobby/tiles/LinkedTileContainer.h"
#include "contracts/configuration/AbTest.h"
#include "framework/app/LinkModel.h"
#include "framework/app/TestModels.h"
#include "framework/ui/text/TextMeshValueTicker.h"
#include "games/catalogue/GameModel.h"
#include "games/locale/LocaleAssets.h"
#include "games/locale/LocaleModel.h"
#include "lumen/assets/Template.h"
#include "lumen/device/TestLog.h"
#include "lumen/drawing/Sprite.h"
#include "lumen/ui/Button.h"
#include "lumen/ui/CanvasGroup.h"
#include "lumen/ui/ContentFitter.h"
#include "lumen/ui/Image.h"
#include "lumen/ui/Label.h"
#include "lumen/ui/LineLayout.h"
#include "lumen/ui/ScrollView.h"

namespace Veltro {
namespace {

using Lumen::Object;
using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;

Ref<Lumen::Template> TemplateOf(std::string_view json) {
  return MakeRef<Lumen::Template>("test.prefab", KeptJson::Parse(json));
}

// In these templates "#" stands for the object itself and "#Name" for the child of that name.
// Child names matter: the tests look for FrameImage by its name.
const char* const GameTileJson = R"({"name": "Tile", "components": [
    {"class": "Lumen.LayoutElement"}, {"class": "UITileAutoSizer"}, {"class": "Lumen.Button"},
    {"class": "Prefabs.Components.GameTileProperties", "Button": "#", "Sizer": "#", "FrameScaler": "#FrameImage",
     "HighRollerJackpotTickerYOffset": 7}],
  "children": [
    {"name": "GameImage", "components": [{"class": "Lumen.Image"}]},
    {"name": "FrameImage", "components": [{"class": "Lumen.Image"}, {"class": "ScalableImageAnchor"}]},
    {"name": "GameLogo", "components": [{"class": "Lumen.Image"}]},
    {"name": "Topper", "components": [{"class": "Lumen.Image"}, {"class": "ImageVariantString", "TargetGraphic": "#Topper"}]},
    {"name": "Jackpots", "children": [{"name": "JackpotContainer"}]}]})";
// Has no FrameImage and no GameLogo, unlike the still tile.
const char* const AnimatedTileJson = R"({"name": "Animated", "components": [
    {"class": "Lumen.LayoutElement"}, {"class": "UITileAutoSizer"}, {"class": "Lumen.Button"},
    {"class": "Prefabs.Components.AnimatedGameTileProperties", "Button": "#", "Sizer": "#"}],
  "children": [{"name": "JackpotContainer"}]})";
// The room's tile names a Category and the hall's a RoomType, which are the two things
// OnRoomTilePressed goes by.
const char* const RoomTileJson = R"({"name": "Room", "components": [
    {"class": "Lumen.LayoutElement"}, {"class": "UITileAutoSizer"}, {"class": "Lumen.Button"},
    {"class": "Prefabs.Components.RoomTileProperties", "Button": "#", "Sizer": "#", "Category": "HighRollerRoom"}]})";
const char* const HallTileJson = R"({"name": "Hall", "components": [
    {"class": "Lumen.LayoutElement"}, {"class": "UITileAutoSizer"}, {"class": "Lumen.Button"},
    {"class": "Prefabs.Components.RoomTileProperties", "Button": "#", "Sizer": "#", "RoomType": "HallOfFame"}]})";
const char* const NewsTileJson = R"({"name": "News", "components": [
    {"class": "Lumen.LayoutElement"}, {"class": "UITileAutoSizer"}, {"class": "Lumen.Button"},
    {"class": "Lumen.Image"}, {"class": "ImageOverrider", "TargetGraphic": "#"},
    {"class": "Prefabs.Components.CrmTileProperties", "Button": "#", "Sizer": "#", "DefaultGraphic": "#"}]})";
// Shown recognises the instance of this one by its name, "Column(clone)", and that of the next by
// "Frame(clone)".
const char* const ColumnJson = R"({"name": "Column", "components": [
    {"class": "Lumen.ColumnLayout"}, {"class": "Prefabs.Components.SmallTileContainerProperties"}]})";
// Linked tiles are put into TilesContainer. SharedJackpotContainer lies beside it, so its numbers
// come after those of the tiles.
const char* const FrameJson = R"({"name": "Frame", "components": [
    {"class": "Lumen.RowLayout"}, {"class": "Prefabs.Components.LinkedTileContainerProperties"}],
  "children": [{"name": "TilesContainer", "components": [{"class": "Lumen.RowLayout"}]},
    {"name": "SharedJackpotContainer"}]})";
// Four tickers are enough for the largest jackpot in these tests. A jackpot with fewer tiers
// leaves some labels empty, and Numbers skips those.
const char* const BlockJson = R"({"name": "Block", "components": [
    {"class": "Prefabs.Components.Jackpots.JackpotProperties", "Tickers": ["#1", "#2", "#3", "#4"]}],
  "children": [
    {"name": "1", "components": [{"class": "Lumen.Label"}, {"class": "TextMeshValueTicker"}]},
    {"name": "2", "components": [{"class": "Lumen.Label"}, {"class": "TextMeshValueTicker"}]},
    {"name": "3", "components": [{"class": "Lumen.Label"}, {"class": "TextMeshValueTicker"}]},
    {"name": "4", "components": [{"class": "Lumen.Label"}, {"class": "TextMeshValueTicker"}]}]})";

// Has pictures of every game whose name doesn't say "bare", and an animated tile for "moving" ones.
class LobbyAssets final : public Model, public virtual Norvik::IAssetsModel {
  Ref<Lumen::Asset> LoadFromCache(std::string_view path, const std::type_info&) const override {
    auto& asset = assets_[std::string(path)];
    // The same path gives the same asset each time. One with "bare" in it gives null, and as the
    // paths contain the SpritesheetName, such a game gets neither logo nor picture.
    if (!asset && path.find("bare") == path.npos) asset = Make(path);
    return asset;
  }
  static Ref<Lumen::Asset> Make(std::string_view path) {
    if (path == LinkModel::LinkDataModelPath) {
      const auto links = MakeRef<LinkDataModel>();
      // Fenmoor is supported but has no frame in the strip. That is the "odd" family, which gets
      // its link positions all the same.
      links->LinkTypeInfo = {{"Tarnwick", true}, {"Fenmoor", true}};
      return links;
    }
    if (path == LocalisationPaths::GetLocalisationSettingsPath()) {
      const auto settings = MakeRef<LocaleSettingsModel>();
      settings->SupportedLanguages = {Lumen::SystemLanguage::English};
      return settings;
    }
    if (path == LibraryPaths::GetAnimatedGameTilesPath()) {
      const auto tiles = MakeRef<AnimatedGameTiles>();
      // The two lists belong together by index: the name and the template of its tile.
      tiles->_gameIds = {"moving"};
      tiles->_gameTiles = {TemplateOf(AnimatedTileJson)};
      return tiles;
    }
    if (path.ends_with("Logo_English.png")) return MakeRef<Lumen::Sprite>();
    if (!path.starts_with("Assets/AppAssets/GameTiles/Types/")) return nullptr;
    const auto game = MakeRef<Game>();
    // Just three sizes have a picture. A still tile of another size, such as "wide", is left out
    // by the presenter.
    game->SmallTile = game->TallTile = game->HugeTile = MakeRef<Lumen::Texture>(1, 1);
    return game;
  }

  // Filled by LoadFromCache, which is const.
  mutable std::map<std::string, Ref<Lumen::Asset>> assets_;
};

class LobbyModels final : public TestModels {
 public:
  // Both must be set before the first model is asked for, because CreateModels registers them.
  Ref<IJackpotsService> Jackpots;
  Ref<IGameUpdateService> Updates;

 private:
  void CreateModels() override {
    TestModels::CreateModels();
    Context->Register<IUserService>(ServiceType::Public, MakeRef<TestUser>("me"));
    Context->Register(ServiceType::Public, Jackpots);
    Context->Register(ServiceType::Public, Updates);
    AddModel<LobbyAssets>();
    AddModel<Norvik::LocaleModel>();
    AddModel<LinkModel>();
    AddModel<BrumFixed::GameModel>();
    AddModel<JackpotsModel>();
    AddModel<UserModel>();
    AddModel<CrmTileModel>();
    AddModel<LiveOpsEndLocationModel>();
  }
};

// A lobby whose tiles are described by words: the size, "bare" or "moving" (see the pictures), "locked",
// and the jackpot: "linked", "odd" (of a family without a frame) or "rich" (of its own). "news" is no game.
class GameScrollerTest : public JackpotsTest {
 protected:
  GameScrollerTest() {
    models->Jackpots = jackpots;
    models->Updates = updates;
    // Asked for last, when the services are in place.
    games = models->Get<IGameModel>();
  }

  // Ids of the two jackpots. Games, jackpots and their states refer to each other by them.
  static constexpr int Linked = 1;
  static constexpr int Rich = 2;

  void Open(const std::vector<std::string>& tiles, GameCategory category = GameCategory::Default,
            const Text& variant = {}) {
    std::vector<Ref<IGameConfiguration>> configured;
    std::vector<Ref<ITileConfiguration>> places;
    for (const std::string& words : tiles) {
      // Finds the word anywhere in the description, so the words must not contain one another.
      const auto has = [&](std::string_view word) { return words.find(word) != words.npos; };
      // The size comes first. If it is the only word, find gives npos and the whole string is
      // taken.
      const std::string size = words.substr(0, words.find(' '));
      if (has("news")) {
        const auto news = MakeRef<CrmTileConfiguration>();
        news->TileSize = TileSizeNames.Create(size);
        places.push_back(news);
        continue;
      }
      // Only games are counted. In small, small news, small the games get the ids 1 and 2, and so
      // the names a and b.
      const auto id = static_cast<std::int32_t>(configured.size()) + 1;
      const auto game = GameWith(id, has("linked") || has("odd") ? std::vector{Linked}
                                     : has("rich")               ? std::vector{Rich}
                                                                 : std::vector<std::int32_t>());
      // Id 1 becomes "a", id 2 "b" and so on, which is enough for 26 games.
      game->InternalName = game->DisplayName = std::string(1, static_cast<char>('a' + id - 1));
      // The words for the pictures end up in the asset paths, where LobbyAssets looks for them.
      game->SpritesheetName = has("bare") ? "bare" : has("moving") ? "moving" : "still";
      game->LinkType = has("linked") ? LinkType::Tarnwick : has("odd") ? LinkType::Fenmoor : LinkType::None;
      game->CoinDenominations = MakeList<Ref<ICoinDenomination>>({MakeRef<CoinDenomination>()});
      configured.push_back(game);
      const auto tile = MakeRef<GameTileConfiguration>();
      tile->GameTileId = tile->GameId = id;
      tile->TileSize = TileSizeNames.Create(size);
      tile->Status = has("locked") ? GameStatus::Locked : GameStatus::Enabled;
      places.push_back(tile);
    }
    const auto test = MakeRef<AbTest>();
    test->ExperimentName = "metamorphic_tiles_test";
    // Without a variant the animated tiles stay off, and "moving" games get still ones.
    test->Value = variant;
    // Needs the games before they are moved into the catalogue below.
    StartSession(
        {JackpotFor("wap", Linked, 1, 9, {"grand", "major", "bonus", "maxi"}, R"(, "link_type": "Tarnwick")"),
         JackpotFor("multi_tier", Rich, 1, 9, {"mini", "mega"})},
        configured, MakeList<Ref<IAbTest>>({test}));
    // Gives both jackpots their first values, one for each tier: four for the linked one and two
    // for the other.
    Answer({}, {StatusOf(Linked, {4000, 3000, 2000, 1000}), StatusOf(Rich, {10, 20})});

    const auto catalogue = MakeRef<GamesConfiguration>();
    catalogue->Games = MakeList(std::move(configured));
    // The empty second category lets a test leave the first one and come back.
    catalogue->GameCategories = {{category, MakeList(std::move(places))},
                                 {GameCategory::Jackpots, EmptyList()}};
    router->Publish<IGamesConfiguration>(catalogue);
    // Comes after the catalogue is published, as the category has to be known by then.
    games->ChangeCurrentCategory(category);
  }

  // Ids start at 1, in the order of the words given to Open.
  Ref<IGameConfiguration> GameOf(std::int32_t id) { return games->GetGame(id); }

  const Lumen::Handle<LobbyModels> models = Object::Make("Models")->Add<LobbyModels>();
  Lumen::Handle<IGameModel> games;
};

// ---- The order

class GameScrollerPresenterTest : public GameScrollerTest {
 protected:
  GameScrollerPresenterTest() {
    // Names are appended, so a page that opens twice shows up as "bb" and not as "b".
    presenter->GameSelected.Add(this, [this](const auto& tile) { selected += *tile->Game->DisplayName; });
    presenter->Initialize();
  }

  // Games by their names, with their places.
  std::string Order() {
    std::string order;
    for (const auto& tile : presenter->CurrentTiles()) {
      if (!order.empty()) order += ' ';
      // Rooms are told apart first. What is neither a room nor a still game is either animated or
      // news.
      if (const auto room = dynamic_pointer_cast<RoomTileDecorator>(tile)) {
        order += room->RoomType == RoomType::HallOfFame ? "HALL" : "ROOM";
      } else if (const auto game = dynamic_pointer_cast<GameTileDecorator>(tile)) {
        order += *game->Game->DisplayName;
        // A place in a column is written as 1 or 2, one in a link as L or R. A small linked tile
        // would have both.
        if (game->SmallTilePosition)
          order += *game->SmallTilePosition == SmallTilePosition::First ? '1' : '2';
        if (game->LinkPosition) order += *game->LinkPosition == LinkPosition::Left ? 'L' : 'R';
      } else {
        order += dynamic_pointer_cast<AnimatedGameTileDecorator>(tile) ? "moving" : "news";
      }
    }
    return order;
  }

  const Lumen::Handle<Norvik::GameScrollerPresenter> presenter =
      Object::Make("Scroller")->Add<Norvik::GameScrollerPresenter>();
  std::string selected;
};

TEST_F(GameScrollerPresenterTest, TilesStandInTheirOrderAndPlaces) {
  struct Case {
    std::vector<std::string> Tiles;
    std::string Order;
    GameCategory Category = GameCategory::Default;
    Text Variant{};
  };
  // In the sixth row the tall d ends the pair that c began, so e is a first part again. In the row
  // of linked games the rich d does the same to c, while in the last row news leaves the pair
  // whole.
  const std::vector<Case> cases{
      {{"tall", "huge", "tall"}, "ROOM a b c"},
      {{"tall", "huge", "tall", "tall"}, "ROOM a b c HALL d"},
      {{"tall", "huge", "tall", "tall"}, "a b c HALL d", GameCategory::HighRollerRoom},
      {{"tall bare", "huge", "tall", "tall"}, "ROOM b c HALL d"},  // places count, not tiles
      {{"wide", "none", "tall"}, "ROOM c"},                        // there are no pictures of such sizes
      {{"small", "small", "small", "tall", "small"}, "ROOM a1 b2 c1 HALL d e1"},
      {{"small", "small news", "small"}, "ROOM a1 news b1"},
      {{"small", "small moving", "small"}, "ROOM a1 moving c2", GameCategory::Default, "meta_animated"},
      {{"small moving", "small"}, "ROOM moving b1", GameCategory::Default, "meta_simple"},
      {{"small moving", "small"}, "ROOM a1 b2", GameCategory::Default, "Meta_simple"},
      {{"tall linked", "tall odd", "tall linked", "tall rich", "tall linked"}, "ROOM aL bR cL HALL d eL"},
      {{"tall linked", "tall news", "tall linked"}, "ROOM aL news bR"},
  };
  for (const Case& one : cases) {
    // The same presenter goes through all the cases, so nothing may remain of the list before.
    Open(one.Tiles, one.Category, one.Variant);
    EXPECT_EQ(Order(), one.Order);
  }
}

TEST_F(GameScrollerPresenterTest, WhatThePlayerHasSeenLeadsToTheGameOnce) {
  const auto errors = models->Get<IErrorModel>();
  // Answers whether the location is still waiting afterwards.
  const auto lead = [&](const Ref<IGameConfiguration>& game) {
    models->Get<ILiveOpsEndLocationModel>()->SetEndLocation(MakeRef<LiveOpsGameEndLocation>(game));
    presenter->HandleGameEndLocation();
    return models->Get<ILiveOpsEndLocationModel>()->HasReadyEndLocation();
  };
  Open({"tall", "tall", "tall bare"});
  EXPECT_FALSE(lead(GameOf(2)));
  // The location was used up by the call before, so "b" isn't selected again.
  presenter->HandleGameEndLocation();
  EXPECT_EQ(selected, "b");
  // Game 9 isn't in the category. The location is kept and no error is raised.
  EXPECT_TRUE(lead(GameWith(9, {})));  // the lobby still has to go to its category
  EXPECT_FALSE(errors->Any());
  // Game 3 is in the category but has no pictures and so no tile. The location is used up, and the
  // error is raised instead of a page being opened.
  EXPECT_FALSE(lead(GameOf(3)));
  EXPECT_EQ(selected, "b");

  int restarts = 0;
  models->Get<IApplicationModel>()->RestartRequired.Add([&] { ++restarts; });
  ASSERT_TRUE(errors->Any());
  // Calls what the error offers to the player, which has to reach the application model.
  errors->Pop()->CallBack().front()();
  EXPECT_EQ(restarts, 1);
}

TEST_F(GameScrollerPresenterTest, ATileThatComesWithTheStateOpensItsPageOnce) {
  Open({"tall"});
  presenter->SetPayload(games->TryGetGameTileById(1));
  // The payload is given once, but the state starts twice; "aa" would mean it had been kept.
  presenter->OnStartState();
  presenter->OnStartState();
  EXPECT_EQ(selected, "a");
}

// ---- The strip

class GameScrollerViewTest : public GameScrollerTest {
 protected:
  GameScrollerViewTest() {
    const auto holder = screen->Add<Prefabs::Views::GameScrollerProperties>();
    const auto content = Object::Make("Content", screen);
    content->Rectangle().SetAnchorMax({0, 1});
    // With its pivot at the left edge the content grows to the right, and its parts' positions
    // count from there.
    content->Rectangle().SetPivot({0, .5f});
    content->Add<Lumen::RowLayout>();
    content->Add<Lumen::ContentFitter>()->SetHeight(false);
    // The scroller's own size is the window here. A thousand units hold some tiles, but not three
    // huge ones and a tall one.
    screen->Rectangle().SetSize({1000, 500});
    holder->ScrollerContent = &content->Rectangle();
    holder->Scroller = screen->Add<Lumen::ScrollView>();
    holder->Scroller->Content = holder->ScrollerContent;
    holder->Scroller->Vertical = false;
    holder->CanvasGroup = screen->Add<Lumen::CanvasGroup>();

    holder->JackpotLibrary = MakeRef<Types::Jackpot>();
    holder->JackpotLibrary->MultiTier = Keep(BlockJson);
    holder->GameTilePrefab = Keep(GameTileJson)->Original();
    holder->HRRTilePrefab = Keep(RoomTileJson)->Original();
    holder->HallOfFameTilePrefab = Keep(HallTileJson)->Original();
    holder->CrmTilePrefab = Keep(NewsTileJson)->Original();
    holder->SmallTileContainerPrefab = Keep(ColumnJson)->Original();
    const auto frame = Keep(FrameJson)->Original();
    const auto family = frame->Get<Prefabs::Components::LinkedTileContainerProperties>();
    family->LeftPrefab = family->RightPrefab = family->SharedTierPrefab = Keep(BlockJson)->Original();
    // The other families keep a null prefab, so only Tarnwick games get a frame.
    holder->TarnwickContainerPrefab = frame;
    presenter = screen->Add<Norvik::GameScrollerPresenter>();
    view = screen->Add<GameScrollerView>();
  }

  void Enter() {
    // The presenter comes first: the view asks it for the category as soon as it is initialised,
    // and that needs the models.
    presenter->InitializeState();
    view->InitializeState();
    view->EnterState();
  }

  // Keeps the templates for the whole test, since the prefab properties hold mere handles to their
  // originals.
  Ref<Lumen::Template> Keep(std::string_view json) { return templates.emplace_back(TemplateOf(json)); }

  // The visible tiles by their games' names, in brackets what lies in a column or frame.
  std::string Strip() const { return Shown(view->Prefab()->ScrollerContent->Owner()); }
  static std::string Shown(const Object& parent) {
    std::string shown;
    for (const auto& child : parent.Children()) {
      // Hidden objects are passed over, so a column that has been switched off leaves no brackets.
      if (!child->Active()) continue;
      if (!shown.empty()) shown += ' ';
      if (child->Name() == "Column(clone)") {
        shown += "[" + Shown(*child) + "]";
      } else if (child->Name() == "Frame(clone)") {
        // Only the tiles are listed, not the shared jackpot beside them.
        shown += "{" + Shown(*child->Find("TilesContainer")) + "}";
      } else {
        shown += child->Name();
      }
    }
    return shown;
  }

  Lumen::Handle<IGameTileView> TileOf(const std::string& game) const {
    // Searches hidden objects too, so a locked game's tile is found as well.
    for (const auto& tile : screen->GetAllBelow<IGameTileView>(Object::Search::All)) {
      if (tile->Tile()->Game->DisplayName == game) return tile;
    }
    return nullptr;
  }
  // All numbers below it.
  static std::vector<std::string> Numbers(const Lumen::Handle<Object>& object) {
    std::vector<std::string> numbers;
    for (const auto& label : object->GetAllBelow<Lumen::Label>()) {
      // An empty label means that its ticker has nothing to show, so a tile without a jackpot or
      // one not yet seen gives an empty list.
      if (!label->Text().empty()) numbers.push_back(label->Text());
    }
    return numbers;
  }

  std::vector<Ref<Lumen::Template>> templates;
  const Lumen::Handle<Object> screen = Object::Make("Scroller");
  Lumen::Handle<Norvik::GameScrollerPresenter> presenter;
  Lumen::Handle<GameScrollerView> view;
};

TEST_F(GameScrollerViewTest, TilesShareColumnsAndFrames) {
  // A column goes when neither of its tiles is visible. A frame goes as soon as one of its two
  // games is locked, and takes the other with it. In the fourth row news has the first place, so c
  // is a second part in a column of its own.
  const std::vector<std::pair<std::vector<std::string>, std::string>> cases{
      {{"small", "small", "small"}, "Room(clone) [a b] [c]"},
      {{"small", "small locked", "tall"}, "Room(clone) [a] c"},
      {{"small locked", "small locked", "tall locked"}, "Room(clone)"},
      {{"small", "tall", "small news", "small"}, "Room(clone) [a] b News(clone) Hall(clone) [c]"},
      {{"tall linked", "tall linked", "tall"}, "Room(clone) {a b} c"},
      {{"tall linked", "tall linked", "tall odd", "tall odd"}, "Room(clone) {a b} c Hall(clone) d"},
      {{"tall linked", "tall linked locked", "tall"}, "Room(clone) c"},
      {{}, ""}};
  // Entered before the first Open, so each case comes as a change of category and has to clear
  // away the one before.
  Enter();
  for (const auto& [tiles, strip] : cases) {
    Open(tiles);
    EXPECT_EQ(Strip(), strip);
  }
}

TEST_F(GameScrollerViewTest, TheFrameTellsRoomAndJackpot) {
  const auto borders = MakeRef<TileBorderLibrary>();
  const auto sprite = [](const char* name) {
    const auto made = MakeRef<Lumen::Sprite>();
    made->SetName(name);
    return made;
  };
  borders->Small = sprite("small");
  borders->Tall = sprite("tall");
  borders->JackpotTall = sprite("jackpot");
  borders->HighRoller = sprite("room");
  borders->LinkTileBorders = {{LinkType::Tarnwick, sprite("family")}};
  // The insets differ on all four sides, so a mix-up would show. The third and fourth come back
  // below as -3 and -4 in OffsetMax.
  borders->LinkTileInsets = {{LinkType::Tarnwick, {1, 2, 3, 4}}};
  // The room's sprite is the one with a border, and so the one expected to be sliced.
  borders->HighRoller->Border = {5, 5, 5, 5};
  // Set before Enter and Open, which make the tiles that take their frames from it.
  view->Prefab()->BorderLibrary = borders;
  Enter();
  const auto frameOf = [&](const std::string& game) {
    return TileOf(game)->gameObject()->Find("FrameImage")->Get<Lumen::Image>();
  };
  // Two linked games are needed to fill the frame; only the first is looked at.
  Open({"small", "tall", "tall rich", "tall linked", "tall linked"});
  std::string frames;
  for (const char* game : {"a", "b", "c", "d"}) frames += frameOf(game)->Sprite()->Name() + " ";
  EXPECT_EQ(frames, "small tall jackpot family ");
  EXPECT_EQ(frameOf("d")->Kind(), Lumen::ImageKind::Plain);
  EXPECT_EQ(frameOf("d")->Owner().Rectangle().OffsetMax(), Lumen::Vector2(-3, -4));
  // A game with a jackpot in the high roller room: the room's frame goes before the jackpot's.
  Open({"tall rich"}, GameCategory::HighRollerRoom);
  EXPECT_EQ(frameOf("a")->Sprite()->Name(), "room");
  EXPECT_EQ(frameOf("a")->Kind(), Lumen::ImageKind::Sliced);
}

TEST_F(GameScrollerViewTest, AnUnlockedGameStaysWhenItsJackpotEnds) {
  // The high roller room has no room tile, so the strip lists games alone. The third game is
  // animated, to cover both kinds of view.
  Open({"tall", "tall locked rich", "tall moving locked rich"}, GameCategory::HighRollerRoom, "meta_simple");
  Enter();
  EXPECT_EQ(Strip(), "a");
  games->UnlockGame(GameOf(2));
  games->UnlockGame(GameOf(3));
  EXPECT_EQ(Strip(), "a b c");
  // The values were given as 10 and 20, and the higher tier stands first.
  EXPECT_THAT(Numbers(TileOf("b")->gameObject()), ElementsAre("20", "10"));
  // No jackpot is reported any more, so both tiles are built anew from their decorators. These
  // must remember that the games are unlocked.
  Answer({}, {});
  EXPECT_EQ(Strip(), "a b c");
  EXPECT_THAT(Numbers(screen), ElementsAre());
}

TEST_F(GameScrollerViewTest, AnUnlockedGameBesideAVisibleOneShowsItsJackpots) {
  // The column is already in sight because of a, so b hears of it only if unlocking makes the view
  // tell the column again.
  Open({"small", "small locked rich"}, GameCategory::HighRollerRoom);
  Enter();
  games->UnlockGame(GameOf(2));
  EXPECT_EQ(Strip(), "[a b]");
  EXPECT_THAT(Numbers(TileOf("b")->gameObject()), ElementsAre("20", "10"));
}

TEST_F(GameScrollerViewTest, ATileMadeAnewUnderItsPageIsSeenWhenThePlayerComesBack) {
  Open({"tall rich"});
  Enter();
  std::string selected;
  presenter->GameSelected.Add([&](const auto& tile) { selected = *tile->Game->DisplayName; });
  // Pressing sets SelectedGame, which marks the tile as the one under the open page.
  TileOf("a")->gameObject()->Get<Lumen::Button>()->Clicked.Raise();
  EXPECT_EQ(selected, "a");
  Answer({}, {});
  // The new tile takes over the hidden state of the old one, or it would show through the page.
  EXPECT_EQ(TileOf("a")->gameObject()->Get<Lumen::CanvasGroup>()->Alpha, 0);
  view->ExitState();
  view->EnterState();
  // Entering the state again shows the tile and takes away the group that hid it.
  EXPECT_FALSE(TileOf("a")->gameObject()->Get<Lumen::CanvasGroup>());
  EXPECT_FALSE(presenter->SelectedGame);
}

TEST_F(GameScrollerViewTest, LinkedGamesShareTheHighestTierUntilOneOfTheirJackpotsEnds) {
  Open({"tall linked", "tall linked"}, GameCategory::HighRollerRoom);
  Enter();
  // Each tile shows its three lower tiers, and the frame shows the highest once for both, as the
  // last number.
  EXPECT_THAT(Numbers(screen), ElementsAre("3,000", "2,000", "1,000", "3,000", "2,000", "1,000", "4,000"));
  Answer({}, {StatusOf(Linked, {4001, 3001, 2001, 1001})});
  // Time for the tickers to count up to the new values.
  Lumen::World::Step(60);
  EXPECT_THAT(Numbers(screen), ElementsAre("3,001", "2,001", "1,001", "3,001", "2,001", "1,001", "4,001"));
  Answer({}, {});
  // The tiles are made anew inside their frame and have no numbers left. The shared one keeps its
  // last value.
  EXPECT_EQ(Strip(), "{a b}");
  EXPECT_THAT(Numbers(screen), ElementsAre("4,001"));
}

TEST_F(GameScrollerViewTest, OnlyJackpotsInSightCount) {
  // Three huge tiles push d beyond the right edge of the window.
  Open({"huge", "huge", "huge", "tall rich"}, GameCategory::HighRollerRoom);
  Enter();
  // A short step lets the layout settle, as sight depends on positions and widths.
  Lumen::World::Step(.02);
  const auto tile = TileOf("d")->gameObject();
  EXPECT_THAT(Numbers(tile), ElementsAre());
  const auto scroller = view->Prefab()->Scroller;
  scroller->SetHorizontalPosition(1);
  Lumen::World::Step(.02);
  EXPECT_THAT(Numbers(tile), ElementsAre("20", "10"));
  scroller->SetHorizontalPosition(0);
  Lumen::World::Step(.02);
  Answer({}, {StatusOf(Rich, {11, 21})});
  Lumen::World::Step(60);
  // Out of sight the old values stay, however long the tickers could have run.
  EXPECT_THAT(Numbers(tile), ElementsAre("20", "10"));
  scroller->SetHorizontalPosition(1);
  Lumen::World::Step(.02);
  // Back in sight, the new values are there after one short step, without counting up.
  EXPECT_THAT(Numbers(tile), ElementsAre("21", "11"));

  // Leaves the scroller gliding. If the change of category didn't stop it, the new strip would
  // have moved on by the last line.
  scroller->SetVelocity({-3000, 0});  // a swipe
  games->ChangeCurrentCategory(GameCategory::Jackpots);
  EXPECT_EQ(Strip(), "");
  games->ChangeCurrentCategory(GameCategory::HighRollerRoom);
  Lumen::World::Step(.02);
  EXPECT_EQ(scroller->HorizontalPosition(), 0);
}

TEST_F(GameScrollerViewTest, ATileThatCannotBeMadeCostsItselfAlone) {
  // The animated tile is found by name, so the presenter doesn't notice the size "none". Building
  // it in the view is what fails.
  Open({"tall", "none moving", "tall"}, GameCategory::HighRollerRoom, "meta_simple");
  // Made before Enter, because the tiles are built there and the log has to catch the message.
  const Lumen::TestLog log;
  Enter();
  EXPECT_EQ(Strip(), "a c");
  EXPECT_THAT(log, Contains(HasSubstr("TileSize")));
}

TEST_F(GameScrollerViewTest, RoomTilesLeadOutOfTheStrip) {
  // Four games are needed for the Hall of Fame to appear.
  Open({"tall", "tall", "tall", "tall"});
  Enter();
  std::string left;
  presenter->SwitchRoom.Add(
      [&](GameCategory to) { left += to == GameCategory::HighRollerRoom ? "room " : "?"; });
  presenter->ShowHallOfFame.Add([&] { left += "hall "; });
  // Presses the game tiles too, but they fire another trigger. The result follows the order of the
  // strip.
  for (const auto& button : screen->GetAllBelow<Lumen::Button>()) button->Clicked.Raise();
  EXPECT_EQ(left, "room hall ");
}

TEST_F(GameScrollerViewTest, FadesInAndTakesPressesWhileButtonsCanBeUsed) {
  Enter();
  const auto group = view->Prefab()->CanvasGroup;
  // The UI is off at first, and the view takes that over when it is entered.
  EXPECT_FALSE(group->Interactable() || group->BlocksHits);
  models->Get<IApplicationModel>()->EnableUI();
  EXPECT_TRUE(group->Interactable() && group->BlocksHits);

  EXPECT_EQ(view->FadeTilesOut()->State(), PromiseState::Fulfilled);
  EXPECT_EQ(group->Alpha, 0);
  const auto first = view->FadeTilesIn();
  Lumen::World::Step(.4);
  // Half of TileFadeTime gives half of Alpha.
  EXPECT_NEAR(group->Alpha, .5, .01);
  const auto second = view->FadeTilesIn();
  EXPECT_EQ(first->State(), PromiseState::Fulfilled);  // its transition would never end
  // Finishing the first fade must not leave the tiles fully visible when the second begins.
  EXPECT_EQ(group->Alpha, 0);
  Lumen::World::Step(.8);
  EXPECT_EQ(second->State(), PromiseState::Fulfilled);
  EXPECT_EQ(group->Alpha, 1);
  view->FadeTilesOut();
  // Another step shows that no tween is left to raise Alpha again.
  Lumen::World::Step(.1);
  EXPECT_EQ(group->Alpha, 0);
}

}  // namespace
}  // namespace Veltro
