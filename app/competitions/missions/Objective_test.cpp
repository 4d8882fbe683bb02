/*
 * Feeds one objective with its own records and with the backend's claims, then reads back its
 * progress, events and reward state. Tell parses a record from JSON, while claims go in through
 * the Update overload of the reward collection, so a test can mix the two in the order it needs.
 */
#include "app/competitions/missions/Objective.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "app/competitions/missions/TestMissions.h"

namespace Veltro {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

using Domains::Missions::Objective;
using Claims = std::vector<Ref<IUncollectedReward>>;

std::vector<std::int32_t> IdsOf(const std::vector<Ref<IReward>>& rewards) {
  std::vector<std::int32_t> ids;
  for (const auto& reward : rewards) ids.push_back(reward->Id);
  return ids;
}

class ObjectiveTest : public testing::Test {
 protected:
  void Tell(const std::string& record) { objective.Update(Read<MissionObjective>(record)); }

  Objective objective;
  const Ref<IReward> reward = RewardWithId(11);
};

TEST_F(ObjectiveTest, MeasuresItsTargets) {
  struct Case {
    const char* Targets;
    int Count, Completed;
    float Accumulated, Average;
  };
  // The same objective takes each case in turn, so a count left over from one would show in the
  // next. In the third case 5 and 5 are reached against a single goal of 10, which makes 1 in all,
  // while the target without a goal adds 0 and the average is 0.5 / 2 = 0.25.
  for (const Case& expected : {
           Case{R"([{"value": 5, "target_value": 10}, {"value": 30, "target_value": 30}])", 2, 1, 0.875f,
                0.75f},
           Case{R"([{"value": 15, "target_value": 10}])", 1, 0, 1.5f, 1.5f},
           Case{R"([{"value": 5}, {"value": 5, "target_value": 10}])", 2, 0, 1, 0.25f},
           Case{R"([{"value": 0, "target_value": 0}])", 1, 1, 0, 0},
           Case{R"([{"value": 9223372036854775807}, {"value": 9223372036854775807}])", 2, 0, 0, 0},
           Case{"[]", 0, 0, 0, 0},
           Case{"null", 0, 0, 0, 0},
       }) {
    SCOPED_TRACE(expected.Targets);
    Tell(Format(R"({{"targets": {0}}})", expected.Targets));
    EXPECT_EQ(objective.TargetCount(), expected.Count);
    EXPECT_EQ(objective.CompletedTargetCount(), expected.Completed);
    EXPECT_FLOAT_EQ(objective.AccumulatedProgress(), expected.Accumulated);
    EXPECT_FLOAT_EQ(objective.AverageProgress(), expected.Average);
  }
}

TEST_F(ObjectiveTest, IsCompletedOnceUntilItFallsBack) {
  std::vector<std::vector<std::int32_t>> completed;
  objective.Completed.Add(&objective, [&](const auto& rewards) { completed.push_back(IdsOf(*rewards)); });
  Tell(R"({"type": "total_spins", "status": "in_progress", )" + Pays({11, 12}) + "}");
  EXPECT_THAT(completed, IsEmpty());
  // A push may leave out what hasn't changed.
  for (const char* status : {"completed", "completed", "in_progress", "completed"}) {
    Tell(Format(R"({{"status": "{0}"}})", status));
  }
  // The repeated completed is silent, and in_progress clears the way for a second event. Rewards
  // and type come from the first record, as the later ones name neither.
  EXPECT_THAT(completed, ElementsAre(ElementsAre(11, 12), ElementsAre(11, 12)));
  EXPECT_EQ(objective.Type(), MissionObjectiveType::TotalSpins);
}

TEST_F(ObjectiveTest, OnlyTheFirstRecordOfItsOwnRewardUnlocksIt) {
  Tell("{" + Pays({11, 12}) + "}");
  std::vector<std::int32_t> unlocked;
  int updates = 0;
  objective.RewardsUnlocked.Add(&objective, [&](const auto& rewards) { unlocked = IdsOf(*rewards); });
  objective.RewardsUpdated.Add(&objective, [&] { ++updates; });

  // Reward 99 isn't paid here and the empty record has no item, so both are passed over; 12 and 11
  // unlock in the order of this list.
  objective.Update(Claims{Claim(1, 99), Read<UncollectedReward>("{}"), Claim(2, 12), Claim(3, 11)});
  EXPECT_THAT(unlocked, ElementsAre(12, 11));
  unlocked.clear();
  // Both rewards have a record by now, so the new ones replace it without unlocking anything.
  objective.Update(Claims{Claim(4, 11), Claim(5, 12, R"("collected": true)")});
  EXPECT_THAT(unlocked, IsEmpty());
  EXPECT_EQ(updates, 2);
  EXPECT_THAT(IdsOf(objective.UncollectedRewards()), ElementsAre(11));
  EXPECT_EQ(objective.GetUncollectedReward(reward)->UncollectedRewardId, 4);
  EXPECT_TRUE(objective.IsCollected(RewardWithId(12)));

  // Reward 11 is no longer declared, so its record goes too.
  Tell("{" + Pays({12}) + "}");
  EXPECT_FALSE(objective.GetUncollectedReward(reward));
}

TEST_F(ObjectiveTest, ARecordThatComesLateCanStillBeCollectedOnce) {
  Tell(R"({"status": "completed", )" + Pays({11}) + "}");
  EXPECT_FALSE(objective.IsCollected(reward));
  objective.Update(Claims{});  // it was on its way when the reward was earned
  EXPECT_TRUE(objective.IsCollected(reward));

  objective.Update(Claims{Claim(5, 11)});
  EXPECT_FALSE(objective.IsCollected(reward));
  EXPECT_TRUE(objective.IsAvailableToCollect(reward));
  EXPECT_THAT(IdsOf(objective.UncollectedRewards()), ElementsAre(11));

  objective.Collect(std::array<std::int64_t, 2>{5, 99});
  // The second round checks the state after the settled record 5 has come in once more.
  for (int i = 0; i < 2; ++i) {
    EXPECT_TRUE(objective.IsCollected(reward));
    EXPECT_THAT(objective.UncollectedRewards(), IsEmpty());
    objective.Update(Claims{Claim(5, 11)});
  }
  // A new record id for the same reward is a new payment and opens it again.
  objective.Update(Claims{Claim(6, 11)});
  EXPECT_FALSE(objective.IsCollected(reward));
  EXPECT_THAT(IdsOf(objective.UncollectedRewards()), ElementsAre(11));
}

}  // namespace
}  // namespace Veltro
