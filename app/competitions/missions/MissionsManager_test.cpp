#include "app/competitions/missions/MissionsManager.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "app/competitions/missions/TestMissions.h"
#include "core/threads/DeferredCall.h"
#include "core/utilities/Time.h"

namespace Veltro {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

class MissionsManagerTest : public testing::Test {
 protected:
  MissionsManagerTest() {
    store.Updated.Add(&store, [this] { told += "updated "; });
    store.MissionOrObjectiveCompleted.Add(&store, [this] { told += "completed "; });
    store.RewardsUnlocked.Add(&store, [this](const auto& rewards) {
      for (const auto& reward : *rewards) told += ToText(reward->Id) + " ";
    });
    store.Update(GamesOnOffer({1}));
  }

  // For game 1, with one objective.
  static std::string MissionJson(const char* id, const char* objective, const char* status = "in_progress") {
    return Format(R"({{"instance_id": "{0}", "game_assignment": "all", {3}, "objectives": [
        {{"instance_id": "{1}", "status": "{2}", {4}}}]}})",
                  id, objective, status, Pays({10}), Pays({11}));
  }
  void TellMissions(const std::vector<std::string>& missions) {
    store.Update(Read<MissionsData>(R"({"missions": [)" + Join(missions, ", ") + "]}")->Missions);
  }
  void TellQuests(const std::vector<std::string>& missions) {
    std::vector<std::string> quests;
    for (const std::string& mission : missions) {
      quests.push_back(Format(R"({{"instance_id": "{0}", "missions": [{1}]}})", quests.size(), mission));
    }
    store.Update(Read<QuestsData>(R"({"quests": [)" + Join(quests, ", ") + "]}")->Quests);
  }
  void Push(const std::string& members) { store.Update(Read<MissionProgressPush>("{" + members + "}")); }
  void Claims(std::vector<Ref<IUncollectedReward>> records) { store.Update(MakeList(std::move(records))); }

  std::string Told() { return std::exchange(told, {}); }
  std::vector<std::int64_t> Waiting() {
    std::vector<std::int64_t> records;
    for (const auto& reward : store.UncollectedRewards()) {
      records.push_back(*store.GetUncollectedReward(reward)->UncollectedRewardId);
    }
    return records;
  }

  TestClock clock;
  MissionsManager store{MakeRef<Time>(), MakeRef<DeferredCallFactory>()};
  std::string told;
};

TEST_F(MissionsManagerTest, EachRecordGoesToWhoPaysTheReward) {
  TellMissions({MissionJson("m", "m/1")});
  Told();
  Claims({Claim(1, 11, R"("source": "objective", "linked_id": "m/1")"),
          Claim(2, 10, R"("source": "mission", "linked_id": "m")"),
          Claim(3, 12, R"("source": "mission", "linked_id": "gone")"),
          Claim(4, 13, R"("source": "quest", "linked_id": "m")"),
          Claim(5, 11, R"("source": "objective", "linked_id": "M/1")")});
  EXPECT_EQ(Told(), "10 11 ");
  EXPECT_THAT(Waiting(), ElementsAre(2, 3, 5, 5)) << "The orphan is found first";

  Claims({});
  EXPECT_EQ(Waiting().size(), 4U);
  store.Collect(store.RecordsToCollect(MakeList<Ref<IReward>>({RewardWithId(11), RewardWithId(12)})));
  EXPECT_THAT(Waiting(), ElementsAre(2));
  EXPECT_TRUE(store.IsCollected(RewardWithId(12)));
  EXPECT_FALSE(store.IsCollected(RewardWithId(13)));
}

TEST_F(MissionsManagerTest, APushMovesTheObjectivesThatAreKnown) {
  TellMissions({MissionJson("m", "m/1")});
  TellQuests({MissionJson("q", "q/1")});
  Told();
  Push(R"("objectives": [{"instance_id": "m/1", "status": "completed"}, {"instance_id": "x/1"},
                         {"instance_id": "q/1", "status": "completed"}], "rewards": {"rewarded": [
         {"uncollected_reward_id": 7, "source": "objective", "linked_id": "m/1", "item": )" +
       RewardJson(11) + "}]}");
  EXPECT_EQ(Told(), "completed completed 11 updated ");
  EXPECT_EQ(store.Items().back()->CompletedObjectiveCount(), 1);
  EXPECT_THAT(Waiting(), ElementsAre(7));
}

TEST_F(MissionsManagerTest, TellsWhenSomethingIsCompletedFromTheStart) {
  TellMissions({MissionJson("m", "m/1", "completed")});
  EXPECT_EQ(Told(), "updated completed completed updated ");
}

TEST_F(MissionsManagerTest, AnObjectiveCanMoveToANewMission) {
  TellMissions({MissionJson("old", "1")});
  TellMissions({MissionJson("new", "1")});
  Push(R"("objectives": [{"instance_id": "1", "status": "completed"}])");
  EXPECT_EQ(store.Items().front()->CompletedObjectiveCount(), 1);
}

TEST_F(MissionsManagerTest, AQuestThatReturnsBeginsAnew) {
  TellQuests({MissionJson("q", "q/1")});
  const auto mission = store.Items().front();
  TellQuests({});
  EXPECT_THAT(store.Items(), IsEmpty());
  TellQuests({MissionJson("q", "q/1")});
  ASSERT_EQ(store.Items().size(), 1U);
  EXPECT_NE(store.Items().front(), mission);
  Told();
  Push(R"("objectives": [{"instance_id": "q/1", "status": "completed"}])");
  EXPECT_EQ(Told(), "completed updated ");
}

TEST_F(MissionsManagerTest, AfterAResetTheGamesAreStillOnOffer) {
  const auto games = GamesOnOffer({1, 2});
  store.Update(games);
  TellMissions({MissionJson("m", "m/1")});
  TellQuests({MissionJson("q", "q/1")});
  Told();
  store.DoReset();
  EXPECT_EQ(Told(), "");
  EXPECT_THAT(store.Items(), IsEmpty());
  store.Update(games);
  EXPECT_EQ(Told(), "") << "They are known";
  TellMissions({MissionJson("m", "m/1")});
  EXPECT_EQ(store.Items().size(), 1U);
}

}  // namespace
}  // namespace Veltro
