/*
 * Drives the service through a real router and manager against a fake backend that records calls
 * and answers when told to. The fixture publishes mission m first, so each test starts from known
 * objectives and sends further data through the router. Because answers wait for Reply or Refuse,
 * a test can slip a new claim or a change of player in between a request and its answer.
 */
#include "app/competitions/missions/MissionsService.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "app/competitions/missions/TestMissions.h"
#include "backend/api/RequestRecords.h"
#include "backend/api/TestEbrix.h"
#include "backend/api/TestNetwork.h"
#include "backend/api/UpdateController.h"
#include "backend/routing/DataRouterService.h"
#include "backend/routing/TestUser.h"
#include "contracts/session/GameUpdate.h"
#include "contracts/session/InitData.h"
#include "contracts/session/ServerConfiguration.h"
#include "core/threads/DeferredCall.h"
#include "core/utilities/Time.h"

namespace Veltro {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

class MissionsServiceTest : public testing::Test {
 protected:
  // Objective m/1 pays rewards 11 and 12, m/2 pays 13, and m/3 pays nothing.
  MissionsServiceTest() {
    router->Publish<IGamesConfiguration>(GamesOnOffer({1}));
    router->Publish<IMissionsData>(Read<MissionsData>(Format(
        R"({{"missions": [{{"instance_id": "m", "game_assignment": "all", "objectives": [
            {{"instance_id": "m/1", {0}}}, {{"instance_id": "m/2", {1}}}, {{"instance_id": "m/3"}}]}}]}})",
        Pays({11, 12}), Pays({13}))));
  }

  // The text in rest follows the closed list of objectives, so it has to start with a comma when
  // it isn't empty.
  void PushCompleted(const std::vector<std::string>& objectives, const std::string& rest = "") {
    std::vector<std::string> all;
    for (const std::string& id : objectives) {
      all.push_back(Format(R"({{"instance_id": "{0}", "status": "completed"}})", id));
    }
    router->Publish<IMissionProgressPush>(
        Read<MissionProgressPush>(R"({"objectives": [)" + Join(all, ", ") + "]" + rest + "}"));
  }
  void TakeClaims() {
    // Reward 12 gets no claim, so it stays without a record. The id 5000000001 doesn't fit in 32
    // bits and would come out changed if it were narrowed on the way.
    router->Publish<Sequence<IUncollectedReward>>(MakeList<Ref<IUncollectedReward>>(
        {Claim(5000000001, 11, R"("source": "objective", "linked_id": "m/1")"),
         Claim(7, 13, R"("source": "objective", "linked_id": "m/2")")}));
  }
  std::vector<bool> Collected() const {
    return {service->IsCollected(RewardWithId(11)), service->IsCollected(RewardWithId(12)),
            service->IsCollected(RewardWithId(13))};
  }

  // Declared first, so the clock is there before the members below are built and goes after them.
  TestClock clock;
  const Ref<TestEbrix> ebrix = MakeRef<TestEbrix>();
  const Ref<DataRouterService> router = MakeRef<DataRouterService>();
  const Ref<TestUser> user = MakeRef<TestUser>("a1");
  const Ref<MissionsManager> store =
      MakeRef<MissionsManager>(MakeRef<Time>(), MakeRef<DeferredCallFactory>());
  // Built last, as it takes the members above. It gets no push service, since the tests publish
  // pushes on the router.
  const Ref<MissionsService> service = MakeRef<MissionsService>(
      store, ebrix, router, MakeRef<UpdateController>(), MakeRef<TestNetwork>(), nullptr, user);
};

TEST_F(MissionsServiceTest, WhatIsCompletedTogetherAsksForRewardsOnce) {
  PushCompleted({"m/1", "m/2"});
  // The first objective's request is still open when the second one asks, so they share it.
  ASSERT_EQ(ebrix->Calls.size(), 1U);
  const auto request = ebrix->Calls[0].Argument<Ref<GameUpdateRequest>>();
  EXPECT_TRUE(request->UncollectedRewards);
  EXPECT_FALSE(request->User || request->Bonuses || request->Jackpots || request->GameCategories);

  const auto refresh = service->RefreshUncollectedRewards();
  EXPECT_EQ(refresh, service->RefreshUncollectedRewards());
  ebrix->Refuse("Not now");
  EXPECT_EQ(refresh->State(), PromiseState::Failed);
  // The refusal has ended the first request, so this one goes out as a second call.
  service->RefreshUncollectedRewards();
  EXPECT_EQ(ebrix->Calls.size(), 2U);
}

TEST_F(MissionsServiceTest, CollectsWhatHasARecordOnceTheBackendAgrees) {
  TakeClaims();
  const auto rewards = MakeList<Ref<IReward>>({RewardWithId(11), RewardWithId(12), RewardWithId(13)});
  const auto refused = service->CollectRewards(rewards);
  // Only the records of 11 and 13 are sent, as 12 has none.
  EXPECT_THAT(*ebrix->Calls.back().Argument<List<std::int64_t>>(), ElementsAre(5000000001, 7));
  ebrix->Refuse("Not now");
  EXPECT_EQ(refused->State(), PromiseState::Failed);
  // A refusal leaves everything as it was, with both claims still open.
  EXPECT_THAT(Collected(), ElementsAre(false, false, false));
  EXPECT_EQ(service->UncollectedRewards().size(), 2U);

  const auto accepted = service->CollectRewards(rewards);
  ebrix->Reply(MakeRef<RewardsCollectedData>());
  EXPECT_EQ(accepted->State(), PromiseState::Fulfilled);
  EXPECT_THAT(Collected(), ElementsAre(true, false, true));

  service->CollectReward(RewardWithId(12));
  EXPECT_THAT(*ebrix->Calls.back().Argument<List<std::int64_t>>(), IsEmpty());
}

TEST_F(MissionsServiceTest, CollectsEachRecordOfARewardThatIsPaidAgainAndAgain) {
  const auto tell = [&](std::vector<Ref<IUncollectedReward>> claims) {
    router->Publish<Sequence<IUncollectedReward>>(MakeList(std::move(claims)));
  };
  const std::string owner = R"("source": "objective", "linked_id": )";
  // No objective here is called yesterday, yet that claim pays reward 11 too and is sent along
  // with the current one.
  tell({Claim(1, 11, owner + R"("yesterday")"), Claim(2, 11, owner + R"("m/1")")});
  service->CollectReward(RewardWithId(11));
  EXPECT_THAT(*ebrix->Calls.back().Argument<List<std::int64_t>>(), ElementsAre(1, 2));
  tell({Claim(3, 11, owner + R"("m/1")")});  // ahead of the answer
  ebrix->Reply(MakeRef<RewardsCollectedData>());
  // The answer settled records 1 and 2 only, so record 3, which came before it, is still there to
  // collect.
  service->CollectReward(RewardWithId(11));
  EXPECT_THAT(*ebrix->Calls.back().Argument<List<std::int64_t>>(), ElementsAre(3));
}

TEST_F(MissionsServiceTest, AnAnswerAboutTheLastPlayerCollectsNothingOfTheNextOne) {
  TakeClaims();
  service->CollectReward(RewardWithId(11));
  user->AccountId = "a2";
  // The call for the last player is still open at this point, and the reset empties the missions
  // at once.
  user->UserChanged.Raise(nullptr);
  EXPECT_TRUE(service->Items().empty());
  router->Publish<IMissionsData>(Read<MissionsData>(
      R"({"missions": [{"instance_id": "m", "game_assignment": "all", "objectives": [{"instance_id": "m/1", )" +
      Pays({11}) + "}]}]}"));
  // The next player's claims have the same record ids as the last one's, so a late answer that got
  // through would mark reward 11 as collected.
  TakeClaims();
  ebrix->Reply(MakeRef<RewardsCollectedData>());
  EXPECT_FALSE(service->IsCollected(RewardWithId(11)));
}

TEST_F(MissionsServiceTest, APushTellsOfThePlayerBeforeTheMissions) {
  std::string told;
  router->Subscribe<IPlayer>(service.Get(), [&](const Ref<IPlayer>&) { told += "player "; });
  service->Updated.Add(service.Get(), [&] { told += "missions "; });
  service->RewardsUnlocked.Add(service.Get(), [&](const auto&) { told += "reward "; });
  // The push completes nothing but brings a player and a reward, and the text keeps the order in
  // which they are told.
  PushCompleted({}, R"(, "user": {"balance": 500}, "rewards": {"rewarded": [
      {"source": "objective", "linked_id": "m/1", "item": )" +
                        RewardJson(11) + "}]}");
  EXPECT_EQ(told, "player reward missions ");
}

TEST_F(MissionsServiceTest, MissionsAreAskedForWithTheirRewards) {
  const auto missions = service->UpdateOnce(12);
  EXPECT_EQ(ebrix->Calls.back().Name, "GetMissions");
  EXPECT_EQ(ebrix->Calls.back().Argument<std::optional<std::int32_t>>(), 12);
  ebrix->Reply(MakeRef<MissionsData>());
  EXPECT_EQ(missions->State(), PromiseState::Fulfilled);
  // The last call is no longer GetMissions, since its answer set off the request for rewards.
  EXPECT_EQ(ebrix->Calls.back().Name, "GameUpdateCall");
}

TEST_F(MissionsServiceTest, TheSessionSaysHowOftenToAsk) {
  const auto session = MakeRef<InitData>();
  // Settings without a missions configuration leave the period at zero.
  session->Settings = MakeRef<ServerConfiguration>();
  router->Publish<IInitData>(session);
  EXPECT_EQ(service->Period(), TimeSpan());
  const auto settings = MakeRef<ServerConfiguration>();
  settings->MissionsConfiguration =
      Read<MissionsConfiguration>(R"({"list_url": "", "get_missions_timeframe": 15})");
  session->Settings = settings;
  int changes = 0;
  service->TimeFrameUpdated.Add(service.Get(), [&](TimeSpan) { ++changes; });
  router->Publish<IInitData>(session);
  // The same settings again change nothing, so the event is counted once.
  router->Publish<IInitData>(session);
  EXPECT_EQ(service->Period(), TimeSpan::FromMinutes(15));
  EXPECT_EQ(changes, 1);
}

}  // namespace
}  // namespace Veltro
