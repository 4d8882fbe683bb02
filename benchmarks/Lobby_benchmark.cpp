/*
 * Measures frames of the game lobby: scrolling, idle, with developer tools, changing the category
 * and receiving campaigns. LobbyModels sets up the services and models, and Lobby builds a
 * catalogue, publishes it as a session through the router, sends jackpot values and then
 * instantiates the strip of tiles. The benchmarks share this class and drive it by stepping the
 * world. Each keeps its Lobby in an inner block, so that it is destroyed before ResetForTests, and
 * those that draw open the screen before building it.
 */
#include <benchmark/benchmark.h>

#include <array>

#include "app/clubs/model/ClubsModel.h"
#include "app/clubs/realtime/FayeDispatcherModel.h"
#include "app/clubs/realtime/LocalFayeModel.h"
#include "app/competitions/missions/MissionsModel.h"
#include "app/economy/UserModel.h"
#include "app/economy/loyalty/TestLoyalty.h"
#include "app/economy/profile/ProfileModel.h"
#include "app/economy/topbar/BalanceLevelModel.h"
#include "app/ingame/jackpots/GameUpdateService.h"
#include "app/ingame/jackpots/JackpotManager.h"
#include "app/ingame/jackpots/JackpotsModel.h"
#include "app/ingame/jackpots/JackpotsService.h"
#include "app/liveops/campaigns/TestCampaigns.h"
#include "app/liveops/models/CrmBannerModel.h"
#include "app/lobby/tiles/GameScrollerView.h"
#include "backend/api/GameUpdateResponse.h"
#include "backend/routing/TestUser.h"
#include "base/ProcessState.h"
#include "benchmarks/Stage.h"
#include "contracts/bonuses/ScheduledBonus.h"
#include "contracts/jackpots/JackpotStatus.h"
#include "contracts/jackpots/JackpotTemplate.h"
#include "contracts/session/InitData.h"
#include "contracts/session/ServerConfiguration.h"
#include "debug/profiling/RuntimeTests.h"
#include "debug/profiling/Vitalwatch.h"
#include "framework/app/LinkModel.h"
#include "framework/app/TestModels.h"
#include "framework/statemachine/PrefabObject.h"
#include "games/assets/Libraries.h"
#include "games/catalogue/GameModel.h"
#include "games/kit/host/TestPavexModel.h"
#include "games/locale/LocaleModel.h"
#include "lumen/assets/Bundle.h"
#include "lumen/assets/Resources.h"
#include "lumen/assets/Template.h"
#include "lumen/device/Files.h"
#include "lumen/device/Screen.h"
#include "lumen/device/TestFolders.h"
#include "lumen/drawing/Sprite.h"
#include "lumen/scene/World.h"
#include "lumen/ui/RawImage.h"
#include "lumen/ui/ScrollView.h"

namespace Veltro {
namespace {

using Lumen::Bundle;
using Lumen::Object;
using Lumen::Screen;
using Lumen::World;

// The designers' template, or its draft.
Ref<Lumen::Template> Prefab(const std::string& name) {
  const auto designed = Stage::Load<Lumen::Template>("Prefabs/View_" + name + ".prefab");
  return designed ? designed : Stage::Load<Lumen::Template>("Drafts/" + name + ".prefab");
}

constexpr std::array<const char*, 4> Art{"orchard_row", "paper_lanterns", "copper_canyon", "river_of_stars"};

// Finds the packaged assets. A game without art gets plain pictures.
class LobbyAssets final : public Model, public virtual Norvik::IAssetsModel {
  // Tries the bundle first and falls back by the exact type asked for: one shared sprite, one
  // shared game, and null for everything else. However many games lack art, they share these two
  // objects.
  Ref<Lumen::Asset> LoadFromCache(std::string_view path, const std::type_info& type) const override {
    if (auto found = Bundle::Find(path, type)) return found;
    if (type == typeid(Lumen::Sprite)) return logo_;
    if (type == typeid(Game)) return game_;
    return nullptr;
  }
  static Ref<Game> MakeGame() {
    const auto game = MakeRef<Game>();
    // The small picture suffices, since Lobby makes small tiles only.
    game->SmallTile = MakeRef<Lumen::Texture>(256, 256);
    return game;
  }

  const Ref<Lumen::Sprite> logo_ = Lumen::Sprite::FromTexture(MakeRef<Lumen::Texture>(256, 64));
  const Ref<Game> game_ = MakeGame();
};

class LobbyModels final : public TestModels {
  void CreateModels() override {
    TestModels::CreateModels();
    // Kept in a variable because the jackpots service below needs the same user that the context
    // gets.
    const Ref<IUserService> user = MakeRef<TestUser>("me");
    Context->Register(ServiceType::Public, user);
    Context->Register<IJackpotsService>(
        ServiceType::Public,
        MakeRef<JackpotsService>(MakeRef<JackpotManager>(), Ebrix, Context->Router(), user));
    const auto loyalty = MakeRef<TestLoyaltyService>();
    loyalty->TakeTable();
    Context->Register<ILoyaltyService>(ServiceType::Public, loyalty);
    AddModel<LobbyAssets>();
    AddModel<Norvik::LocaleModel>();
    AddModel<LinkModel>();
    AddModel<BrumFixed::GameModel>();
    AddModel<JackpotsModel>();
    AddModel<UserModel>();
    // What the top bar asks.
    AddModel<TestBonusModel>();
    AddModel<LoyaltyModel>();
    AddModel<BalanceLevelModel>();
    AddModel<ProfileModel>();
    AddModel<CrmBannerModel>();
    AddModel<TestPavexModel>();
    AddModel<ClubsFayeModel>();
    AddModel<LeaguesFayeModel>();
    AddModel<FayeDispatcherModel>();
    AddModel<ClubsModel>();
    AddModel<MissionsModel>();
  }
};

// Two categories of small tiles at 1280x720. Each game has a jackpot with three tiers, so that about 30
// numbers count in sight.
class Lobby {
 public:
  // The order matters here: the session and the jackpot values are published and the category is
  // chosen before the strip is made, so that its presenter and view start with everything in
  // place.
  explicit Lobby(std::int32_t tiles) {
    std::vector<Ref<IGameConfiguration>> games;
    std::vector<Ref<ITileConfiguration>> places;
    const auto jackpot = MakeRef<GameJackpotTemplate>();
    // One template serves all games. Its id has to be the one in StartSession's template and in
    // the status that Tell sends.
    jackpot->Id = 1;
    for (std::int32_t id = 1; id <= tiles; ++id) {
      const auto game = MakeRef<GameConfiguration>();
      game->GameId = id;
      game->InternalName = game->DisplayName = Format("game {0}", id);
      // Deals out the four names in turn: game 1 gets the second, game 3 the last and game 4 the
      // first.
      game->SpritesheetName = Art.at(static_cast<std::size_t>(id) % Art.size());
      game->CoinDenominations = MakeList<Ref<ICoinDenomination>>({MakeRef<CoinDenomination>()});
      game->GameJackpotTemplates = MakeList<Ref<IGameJackpotTemplate>>({jackpot});
      games.push_back(game);
      const auto tile = MakeRef<GameTileConfiguration>();
      // Tile and game have the same id, from 1 up to the number of tiles.
      tile->GameTileId = tile->GameId = id;
      tile->TileSize = TileSize::Small;
      tile->Status = GameStatus::Enabled;
      places.push_back(tile);
    }
    const auto catalogue = MakeRef<GamesConfiguration>();
    catalogue->Games = MakeList(games);
    // Both categories hold the same tiles, so changing between them compares like with like.
    catalogue->GameCategories = {{GameCategory::Default, MakeList(places)},
                                 {GameCategory::Featured, MakeList(places)}};
    StartSession(catalogue);
    // Two updates, so that the numbers have a value to start from and a distant one to count
    // towards.
    Tell(0);
    Tell(1'000'000'000'000);
    Show(GameCategory::Default);

    const auto strip = PrefabObject::Instantiate(Prefab("GameScroller"), stage_.Canvas, false, false, false);
    const auto holder = strip->Get<Prefabs::Views::GameScrollerProperties>();
    // If the strip's prefab brings no jackpot library, one is made around the jackpot prefab. This
    // has to happen before the presenter and the view are initialized.
    if (!holder->JackpotLibrary) {
      holder->JackpotLibrary = MakeRef<Types::Jackpot>();
      holder->JackpotLibrary->MultiTier = Prefab("Jackpot");
    }
    strip->Get<Norvik::GameScrollerPresenter>()->InitializeState();
    strip->Get<GameScrollerView>()->InitializeState();
    Scroller = holder->Scroller;
    // Takes the first frame, with its work of setting up, out of what the benchmarks measure.
    World::Step(.016);
  }

  // With a time bonus that counts.
  void ShowTopBar() const {
    const auto bonus = MakeRef<TimeBonus>();
    bonus->BarsCount = 4;
    bonus->RecurrenceInterval = 4 * 3600;
    // Three hours are far more than a benchmark takes, so the bonus doesn't run out while frames
    // are measured.
    bonus->ExpirationDate = Clock::Current().UtcNow() + TimeSpan::FromHours(3);
    // Set before the bars are instantiated, so that they find the bonus when they start.
    models_->Get<TestBonusModel>()->Bonuses = {bonus};
    for (const char* part : {"LobbyTopBar", "TopBar"}) {
      PrefabObject::Instantiate(Prefab(part), stage_.Canvas, false, true, true);
    }
  }
  // Only tells the model. ChangeCategory therefore steps the world afterwards and times both
  // together.
  void Show(GameCategory category) { models_->Get<IGameModel>()->ChangeCurrentCategory(category); }

  Lumen::Handle<Lumen::ScrollView> Scroller;

 private:
  void StartSession(const Ref<IGamesConfiguration>& catalogue) {
    const auto settings = MakeRef<ServerConfiguration>();
    const auto updates = MakeRef<GameUpdateConfiguration>();
    updates->Interval = 1'000'000;  // the numbers count all the time
    settings->GameUpdates = updates;
    settings->Jackpots = MakeRef<JackpotConfiguration>();
    const auto session = MakeRef<InitData>();
    session->Settings = settings;
    session->GamesConfiguration = catalogue;
    // The tiers have the positions 0 to 2, the same that Tell fills with values.
    session->JackpotsTemplates = MakeList<Ref<IJackpotTemplate>>({JackpotTemplatesFactory::Create(
        *KeptJson::Parse(R"({"jackpot_template_type": "multi_tier", "id": 1, "min_wager": 1, "max_wager": 9,
            "multitiers": [{"tier_position": 0, "tier_name": "mini"}, {"tier_position": 1, "tier_name": "mega"},
              {"tier_position": 2, "tier_name": "grand"}]})"))});
    models_->Get<IModel>();
    const auto router = models_->Context->Router();
    router->Publish<IConfiguration>(settings);
    router->Publish<IInitData>(session);
    // The catalogue is published by itself as well as within the session, for those who listen for
    // just one of the two.
    router->Publish<IGamesConfiguration>(catalogue);
  }

  // Publishes a jackpots update like one from the backend, in which all three tiers have the same
  // value. The template id and the positions must match those of StartSession.
  void Tell(std::int64_t value) {
    std::vector<Ref<IJackpotTierStatus>> tiers;
    for (std::int32_t position = 0; position < 3; ++position) {
      const auto tier = MakeRef<JackpotTierStatus>();
      tier->Position = position;
      tier->Value = value;
      tiers.push_back(tier);
    }
    const auto status = MakeRef<JackpotStatus>();
    status->TemplateId = 1;
    status->JackpotTierStatuses = MakeList(std::move(tiers));
    const auto update = MakeRef<JackpotsUpdate>();
    update->Jackpots = MakeList<Ref<IJackpotStatus>>({status});
    const auto answer = MakeRef<GameUpdateResponse>();
    answer->IsJackpotsRequest = true;
    answer->JackpotsUpdate = update;
    models_->Context->Router()->Publish<IGameUpdate>(answer);
  }

  // Declared before the models, so it exists when they are made and is destroyed last.
  const Stage stage_;
  const Lumen::Handle<LobbyModels> models_ = Object::Make("Models")->Add<LobbyModels>();
};

// A frame while the player scrolls. The argument tells whether it is drawn.
void ScrollLobby(benchmark::State& state) {
  if (state.range(0)) Screen::Open(1280, 720, false);
  {
    const Lobby lobby(500);
    float position = 0;
    for (auto _ : state) {
      position += .0005f;
      // Takes off the whole part, so the position stays from 0 up to 1 and jumps back to the
      // start: 1.25 becomes 0.25. At .0005 a frame, one pass takes about 2,000 frames.
      lobby.Scroller->SetHorizontalPosition(position - static_cast<float>(static_cast<int>(position)));
      World::Step(.016);
    }
  }
  ResetForTests();
}
BENCHMARK(ScrollLobby)->Arg(0)->Arg(1)->Unit(benchmark::kMillisecond);

// A frame in which nobody does anything: with 1 the top bar is there, with 2 all of it is drawn, too.
void IdleLobby(benchmark::State& state) {
  if (state.range(0) > 1) Screen::Open(1280, 720, false);
  {
    const Lobby lobby(500);
    // The bar is made before the loop, so only its idle frames count.
    if (state.range(0) > 0) lobby.ShowTopBar();
    for (auto _ : state) World::Step(.016);
  }
  ResetForTests();
}
BENCHMARK(IdleLobby)->DenseRange(0, 2)->Unit(benchmark::kMillisecond);

// The same with what developers have, as long as they don't look: the closed console and the hidden overlay,
// and with 2 also all four services that measure each frame.
void IdleLobbyWithTools(benchmark::State& state) {
  {
    const Lobby lobby(500);
    // With 0 there are no tools at all, which gives the figure to compare the others with.
    if (state.range(0) > 0) {
      for (const char* tool : {"DebugConsole", "Vitalwatch"}) {
        Lumen::Instantiate(Lumen::Resources::Load<Lumen::Template>(tool));
      }
      // Gives the new tools a first frame outside the measure before the overlay is found and
      // hidden.
      World::Step(.016);
      World::Find<Vitalwatch>()->SetVisible(false);
    }
    if (state.range(0) > 1) {
      LongTermTest::SaveFullMemoryServiceLog = false;  // it writes a file every hundred frames
      LongTermTest::StartTest(TestSavePattern::SaveAtTimeIntervals);
    }
    for (auto _ : state) World::Step(.016);
  }
  ResetForTests();
}
BENCHMARK(IdleLobbyWithTools)->DenseRange(0, 2)->Unit(benchmark::kMicrosecond);

// Up to the next frame.
void ChangeCategory(benchmark::State& state) {
  {
    Lobby lobby(40);
    // The constructor has shown the default category, so the first iteration goes to the featured
    // one and each later one makes a real change, too.
    bool isFeatured = false;
    for (auto _ : state) {
      isFeatured = !isFeatured;
      lobby.Show(isFeatured ? GameCategory::Featured : GameCategory::Default);
      World::Step(.016);
    }
  }
  ResetForTests();
}
BENCHMARK(ChangeCategory)->Unit(benchmark::kMillisecond);

// The longest frame while five campaigns arrive, each with a picture as large as the screen that the lobby
// then shows.
void CampaignsArrive(benchmark::State& state) {
  Screen::Open(1280, 720, false);
  {
    const Lobby lobby(500);
    const Lumen::TestFolders folders;
    // The lobby's own screen serves as the campaigns' picture. It goes through a file to get its
    // PNG bytes, which the downloads below then deliver.
    Screen::Capture()->SavePng(folders.Root() / "picture.png");
    const std::string picture = Lumen::Files::Read(folders.Root() / "picture.png");
    for (auto _ : state) {
      // Pictures, cache and manager are new in each iteration, so that the five offers, whose ids
      // are the same every time, arrive as if for the first time.
      const auto pictures = MakeRef<TestPictures>();
      Campaigns::CrmConfiguration configuration;
      configuration.ActionLogger = MakeRef<TestActionLogger>();
      configuration.DeferredCall = MakeRef<DeferredCallFactory>();
      configuration.AssetDownloader = pictures;
      const auto campaigns = MakeRef<CrmManager>(MakeRef<Time>(), MakeRef<TestCrmCache>());
      campaigns->OnConfiguration(configuration);
      std::vector<Lumen::Handle<Object>> shown;
      // Puts each arriving picture next to the scroller, under the same parent, and remembers the
      // object. The loop below counts these to know when all have come.
      campaigns->Subscribe<ICrmImageTileDeliveryMethod, ICrmBlankTarget>([&](const Ref<ICrmItem>& item) {
        shown.push_back(Object::Make("Campaign", lobby.Scroller->Owner().Parent()));
        shown.back()->Add<Lumen::RawImage>()->SetTexture(item->Assets()->Picture(0));
      });
      for (int offer = 1; offer <= 5; ++offer) {
        campaigns->Add(Factory<ICrm>::Parse(*KeptJson::Parse(Format(
                           R"({"offer_id":"{0}","delivery_method":{"type":"image_tile","url":"u",
                               "target":{"type":"blank"} } })",
                           offer))),
                       false);
      }
      // The test downloader has only noted what was asked for; here all of it is answered at once.
      // Each answer gets a stream of its own, since they are read independently.
      for (const auto& asked : pictures->Asked) {
        asked->Dispatch(MakeList<Ref<Lumen::Stream>>({MakeRef<Lumen::MemoryStream>(picture)}));
      }
      // Each frame is timed by itself and only the slowest counts: frames of 5, 30 and 8 ms give
      // 30 ms. An average would hide the one in which the lobby stutters.
      double longest = 0;
      while (shown.size() < 5) {
        const auto begin = std::chrono::steady_clock::now();
        World::Step(.016);
        const std::chrono::duration<double> frame = std::chrono::steady_clock::now() - begin;
        longest = std::max(longest, frame.count());
      }
      // Goes with UseManualTime below; preparing the campaigns and answering the downloads stay
      // out of the figure.
      state.SetIterationTime(longest);
      // Takes the pictures away, so that the next iteration starts with the same lobby.
      for (const auto& one : shown) one->Destroy();
    }
  }
  ResetForTests();
}
BENCHMARK(CampaignsArrive)->UseManualTime()->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace Veltro
