/*
 * Checks which loyalty place survives a restart, which session's table counts and how often the
 * store is written. The fixture builds a service at once; Player and StartSession then feed it
 * through the user's event and the router, and Known reads the outcome. Two tests put a service
 * with their own doubles in place of the fixture's, and the last one drives the manager directly.
 */
#include "app/economy/loyalty/LoyaltyService.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "app/economy/loyalty/TestLoyalty.h"
#include "app/economy/rest/LoyaltyApi.h"
#include "backend/routing/TestUser.h"
#include "base/ProcessState.h"
#include "contracts/player/Player.h"
#include "lumen/device/App.h"
#include "lumen/device/TestFolders.h"
#include "lumen/scene/TestFrames.h"
#include "platform/context/ApplicationContext.h"
#include "platform/device/facts/DeviceOwner.h"
#include "platform/files/FileManagerFactory.h"
#include "platform/files/TestStore.h"
#include "sandbox/server/Server.h"

namespace Veltro {
namespace {

using FileManagement::FileManagerFactory;

class LoyaltyServiceTest : public testing::Test {
 protected:
  LoyaltyServiceTest() { Start(); }

  // As the next process finds it.
  void Restart() {
    // The old service goes before the state it was built on. The paths are read before the reset
    // and set again after it, so that Start finds the same stored numbers.
    running.reset();
    const auto paths = Lumen::App::Paths();
    ResetForTests();
    Lumen::App::SetPaths(paths);
    Start();
  }
  void Start() {
    FileManagerFactory::OpenSettingStore("loyalty");
    const auto api = MakeRef<LoyaltyApi>(MakeRef<Networking::LumenRequestExecutor>());
    api->Host = server.Url();
    api->OverrideBasePath = "/api";
    const auto app = MakeRef<ApplicationContext>();
    app->SetApiToken("T");
    running.emplace(Stored(), user, router, api, app);
  }

  static Ref<IPersistentStore> Stored() { return FileManagerFactory::CreatePersistentStore("loyalty"); }
  ILoyaltyStoreReader& Known() { return *running->LoyaltyStoreReader(); }

  void Player(std::int32_t position, std::int64_t points) {
    const auto player = MakeRef<Veltro::Player>();
    player->LoyaltyLevelPosition = position;
    player->LoyaltyPoints = points;
    // Set before the event, because the service reads the player back while handling it.
    user->Known = player;
    user->Updated.Raise();
  }
  void StartSession(bool showsLoyalty) {
    const auto loyalty = MakeRef<LoyaltyConfiguration>();
    loyalty->Show = showsLoyalty;
    const auto settings = MakeRef<ServerConfiguration>();
    settings->Loyalty = loyalty;
    const auto session = MakeRef<InitData>();
    session->Settings = settings;
    router->Publish<IInitData>(session);
  }

  const Lumen::TestFolders folders;
  Server server;
  const Ref<TestUser> user = MakeRef<TestUser>();
  const Ref<DataRouterService> router = MakeRef<DataRouterService>();
  // Declared last, so it is destroyed first, while the server and the folders still exist.
  std::optional<LoyaltyService> running;
};

TEST_F(LoyaltyServiceTest, ThePlaceSurvivesRestartsButNoChangeOfAccount) {
  server.Serve("/api/loyalty", [](const auto&) { return ServerAnswer{200, std::string(LoyaltyTable)}; });
  Player(1, 3000);
  EXPECT_FALSE(Known().UserLevel()->LoyaltyLevel);
  StartSession(true);
  Lumen::StepUntil([&] { return Known().IsEnabled(); });
  EXPECT_EQ(server.Requests("/api/loyalty").back().Target, "/api/loyalty?api_token=T");
  // Positions count from 0: Bronze, Silver, Gold. Silver starts at 1000 and Gold at 5000, so 3000
  // points are (3000 - 1000) / (5000 - 1000) = .5 of the way.
  EXPECT_EQ(Known().UserLevel()->LoyaltyLevel->Name, "Silver");
  EXPECT_EQ(Known().UserLevel()->PercentComplete, .5f);

  Restart();
  EXPECT_EQ(Stored()->Numbers.at("LoyaltyLevel"), 1);
  EXPECT_EQ(Stored()->Numbers.at("LoyaltyPoints"), 3000);
  EXPECT_EQ(Known().UserLevel()->LoyaltyLevelPosition, 1);
  EXPECT_EQ(Known().UserLevel()->LoyaltyPoints, 3000);
  DeviceOwner::Changed.Raise("A", "B");
  EXPECT_THAT(Stored()->Numbers, testing::IsEmpty());
  // The forgotten place leaves nothing to compare with, so arriving at 2 is no gain.
  Player(2, 9000);
  EXPECT_FALSE(Known().UserLevel()->HasLevelledUp);

  Restart();
  Player(3, 20000);  // gained elsewhere
  // The restart restored position 2, and 3 is above it. No table has been asked for since, so the
  // positions alone decide.
  EXPECT_TRUE(Known().UserLevel()->HasLevelledUp);
  DeviceOwner::Changed.Raise("B", "C");
  // A negative position means no user level. It is stored like any other, so the next restart
  // restores none either.
  Player(-1, -1);
  EXPECT_FALSE(Known().UserLevel());
  Restart();
  EXPECT_FALSE(Known().UserLevel());
}

// Answers when the test says so.
struct PatientApi final : ILoyaltyApi {
  std::vector<Ref<Promise<Ref<ILoyaltyResponse>>>> Calls;
  Ref<Promise<Ref<ILoyaltyResponse>>> Loyalty(const Text&) override {
    return Calls.emplace_back(MakeRef<Promise<Ref<ILoyaltyResponse>>>());
  }
};

TEST_F(LoyaltyServiceTest, OnlyTheLatestSessionSaysWhetherThereIsAProgramme) {
  const auto api = MakeRef<PatientApi>();
  const auto app = MakeRef<ApplicationContext>();
  const auto table = ToObject<LoyaltyResponse>(*KeptJson::Parse(std::string(LoyaltyTable)));
  running.emplace(Stored(), user, router, api, app);
  app->SetApiToken({});
  StartSession(false);
  EXPECT_TRUE(api->Calls.empty());
  app->SetApiToken("T");
  StartSession(false);
  StartSession(true);
  // The second session, which shows the programme, is answered first. The first one's late answer
  // would switch it off again, were its number not out of date.
  api->Calls[1]->Dispatch(table);
  EXPECT_TRUE(Known().IsEnabled());
  api->Calls[0]->Dispatch(table);  // late
  StartSession(false);
  // The third session wants it off, but its table fails, so what the second one set stays.
  api->Calls[2]->ReportFail(MakeFailure<Exception>("No table, no news"));
  EXPECT_TRUE(Known().IsEnabled());
}

TEST_F(LoyaltyServiceTest, ThePlaceIsWrittenOnlyWhenItChanges) {
  const auto store = MakeRef<TestStore>();
  running.emplace(store, user, router, nullptr, nullptr);
  // The first 0 writes keys that were absent and the first 5 changes one; the other three rounds
  // alter nothing.
  for (const std::int64_t points : {0, 0, 5, 5, 5}) Player(0, points);
  EXPECT_EQ(store->Commits, 2);
}

TEST(LoyaltyManagerTest, ArrangesTheTableByItsLevels) {
  TestLoyaltyService service;
  LoyaltyManager& store = *service.Manager;
  service.TakeTable(false);
  EXPECT_FALSE(store.IsEnabled());
  const auto idsOf = [](const auto& items, auto id) {
    std::vector<std::int64_t> ids;
    for (const auto& item : *items) ids.push_back(item ? std::invoke(id, *item) : 0);
    return ids;
  };
  EXPECT_THAT(idsOf(store.Levels(), &LoyaltyLevel::Id), testing::ElementsAre(10, 20, 30));
  const auto cellsOf = [&](std::size_t row) {
    return idsOf(store.BonusTable()->at(row)->Cells, &LoyaltyBonusCell::LoyaltyLevelId);
  };
  // Cells line up with the levels, whatever order they arrived in, and 0 marks a gap: the cashback
  // row has no cell for level 10.
  EXPECT_THAT(cellsOf(0), testing::ElementsAre(0, 20, 30));
  EXPECT_THAT(cellsOf(1), testing::ElementsAre(0, 0, 0));

  const auto stranger = MakeRef<LoyaltyBonusCell>();
  stranger->LoyaltyLevelId = 99;
  const auto row = MakeRef<DataContracts::LoyaltyBonus>(*store.BonusTable()->at(0));
  row->Cells = MakeList<Ref<ILoyaltyBonusCell>>({stranger, row->Cells->at(1)});
  store.UpdateLoyaltyMetaData(true, store.Levels(), MakeList<Ref<ILoyaltyBonus>>({row}));
  // No level has the id 99, so its cell goes after the three columns that have one.
  EXPECT_THAT(cellsOf(0), testing::ElementsAre(0, 20, 0, 99));

  // Neither a repeated level nor an empty list is taken: the three levels and the one row from the
  // step before remain.
  const auto twice = MakeList<Ref<ILoyaltyLevel>>({store.Levels()->at(0), store.Levels()->at(0)});
  for (const auto& refused : {twice, List<Ref<ILoyaltyLevel>>(EmptyList())}) {
    store.UpdateLoyaltyMetaData(true, refused, EmptyList());
    EXPECT_EQ(store.Levels()->size(), 3u);
    EXPECT_EQ(store.BonusTable()->size(), 1u);
  }
}

}  // namespace
}  // namespace Veltro
