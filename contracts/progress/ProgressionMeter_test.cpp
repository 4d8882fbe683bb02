/*
 * Checks how progress records come out of JSON: which class is made, which of two keys wins, and
 * what absent, null or broken members lead to. Each test parses short texts, through Read<T> or,
 * for meters, through their factory, and compares the fields with what the backend's contract
 * promises.
 */
#include "contracts/progress/ProgressionMeter.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "contracts/player/Player.h"
#include "contracts/progress/CorrimBonus.h"
#include "contracts/progress/CorrimRewardSet.h"
#include "contracts/progress/Level.h"
#include "contracts/progress/Season.h"
#include "contracts/registry/Registry.h"
#include "contracts/registry/TestRecords.h"

namespace Veltro {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

TEST(ProgressionMeterTest, TheRewardChoosesTheClass) {
  std::vector<std::string> warnings;
  DataContracts::Logger::Warn.Add(
      [&](const std::string&, const std::string& message) { warnings.push_back(message); });
  const auto create = [](const char* text) {
    return ProgressionMeterFactory::Create(*KeptJson::Parse(text));
  };
  const auto coins = create(R"({"reward_type": "coins", "status": "completed"})");
  EXPECT_EQ(coins->RewardType, RewardType::Coins);
  // The text on the wire is "completed", though the member is called Complete.
  EXPECT_EQ(coins->Status, ProgressionMeterStatus::Complete);
  // No trigger was sent, so the default stays; compare Unknown below for a text that isn't
  // recognised.
  EXPECT_EQ(coins->TargetTrigger, TargetTrigger::None);
  // The cast gives null for any other class, so reading through item also checks what the factory
  // made.
  const auto item = dynamic_pointer_cast<const AllocatedItemProgressionMeter>(
      create(R"({"reward_type": "allocated_item", "target_trigger": "coins_lost",
                 "allocated_item_info": {"asset_id": "a"}})"));
  EXPECT_EQ(item->RewardType, RewardType::AllocatedItem);
  EXPECT_EQ(item->TargetTrigger, TargetTrigger::Unknown);
  EXPECT_EQ(item->Reward->AssetId, "a");
  EXPECT_FALSE(create("{}"));
  EXPECT_FALSE(create(R"({"reward_type": "gems"})"));
  // Exactly one message: neither the absent type of {} nor the unknown trigger "coins_lost" adds
  // one.
  EXPECT_THAT(warnings, ElementsAre("Unknown reward type gems"));
}

TEST(ProgressionMeterTest, RewardsNeedAllTheirMembers) {
  // An object counts as the list of its members' values, so {} gives an empty list and no failure.
  EXPECT_THAT(*Read<ProgressionMeterRewardPush>(R"({"progression_meter_rewards": {}})")->Rewards, IsEmpty());
  // All six members have to be there, but meter_icon may be null.
  const auto push = Read<ProgressionMeterRewardPush>(
      R"({"progression_meter_rewards": [{"progression_meter_id": 1, "uncollected_reward_id": 2, "amount": 3,
          "meter_icon": null, "target_trigger": "spins_count", "reward_type": "coins"}]})");
  EXPECT_EQ(push->Rewards->front()->Trigger, TargetTrigger::SpinsCount);
  // One incomplete reward rejects the whole push.
  EXPECT_THROW(Read<ProgressionMeterRewardPush>(R"({"progression_meter_rewards": [{"amount": 3}]})"),
               JsonException);
}

TEST(ProgressionMeterTest, TheAnswerToCollectingIsThePlayer) {
  EXPECT_EQ(Read<ProgressionMeterCollectedData>(R"({"balance": 5})")->User->Balance, 5);
}

// The outer name is read first and then overwritten by the one in "season". The image stays
// because the inner object has none.
TEST(SeasonTest, TheInnerObjectWins) {
  const auto season = Read<DataContracts::Season>(
      R"({"name": "A", "image": "a.png", "season": {"name": "B", "start_time": 0}, "time_left": 90,
          "spin_locked_time": 1.5, "autocollected_rewards": [null, {"type": "surprise"}],
          "previous_season_info": {"name": "C", "previous_season_info": {"name": "D"}}})");
  EXPECT_EQ(season->Name, "B");
  EXPECT_EQ(season->Image, "a.png");
  EXPECT_EQ(season->StartTime, DateTime::Of(1970, 1, 1));
  // No end_time was sent, so the field keeps its default.
  EXPECT_EQ(season->EndTime, DateTime());
  EXPECT_EQ(season->TimeLeft, TimeSpan::FromSeconds(90));
  // This length may have a fraction: 1.5 seconds are 1500 milliseconds.
  EXPECT_EQ(season->SpinLockedTime, TimeSpan::FromMilliseconds(1500));
  ASSERT_EQ(season->AutocollectedRewards->size(), 2);
  // The null item keeps its place, which is why the size is 2.
  EXPECT_FALSE(season->AutocollectedRewards->front());
  // Seasons nest to any depth, here A, then C, then D.
  EXPECT_EQ(season->PreviousSeason->PreviousSeason->Name, "D");
}

TEST(LevelUpTest, TheNotificationCarriesRewardAndBets) {
  const auto push = Read<LevelUpBonusNotification>(
      R"({"timestamp": 7, "platform_account_id": "a", "level": 9, "reward": 5000000000, "mode": "popup",
          "bets_per_line": [{"id": 1, "betsPerLine": [10, 20]}, {"id": 2, "bets_per_line": [10]}]})");
  // The timestamp was sent as the number 7 but is kept as a text.
  EXPECT_EQ(push->Timestamp, "7");
  // Too large for 32 bits, so this guards the width of the field.
  EXPECT_EQ(push->Reward, 5'000'000'000);
  EXPECT_EQ(push->Mode, NotificationMode::Popup);
  EXPECT_THAT(*push->BetsPerLine->front()->Bets, ElementsAre(10, 20));
  // The inner key is betsPerLine. The second item spells it bets_per_line, which isn't read, and
  // so ends with an empty list.
  EXPECT_THAT(*push->BetsPerLine->back()->Bets, IsEmpty());
}

TEST(CorrimBonusTest, AReelRewardWithoutRewardsIsItselfOne) {
  const auto values = [](const char* text) {
    std::vector<std::int64_t> values;
    const auto reelReward = Read<CorrimReelReward>(text);
    for (const auto& reward : *reelReward->Rewards) {
      values.push_back(dynamic_pointer_cast<const ValueReward>(reward)->Value);
    }
    return values;
  };
  EXPECT_THAT(values(R"({"id": 3, "type": "coins", "value": 50})"), ElementsAre(50));
  // An empty object is treated like an absent "rewards": the reel reward itself becomes the only
  // reward, with value 50.
  EXPECT_THAT(values(R"({"id": 3, "type": "coins", "value": 50, "rewards": {}})"), ElementsAre(50));
  // An empty array is taken at its word and gives no rewards.
  EXPECT_THAT(values(R"({"id": 3, "type": "coins", "value": 50, "rewards": []})"), IsEmpty());
  EXPECT_THAT(values(R"({"id": 3, "rewards": [{"type": "gems", "value": 5}]})"), ElementsAre(5));
}

TEST(CorrimRewardSetTest, OneBrokenMilestoneLosesTheSet) {
  const auto set = Read<CorrimRewardSet>(
      R"({"corrim_tiers": [{"milestones": [{"amount": 5, "rewards": [null, {"type": "gems"}]}]}]})");
  // Inside a milestone a null reward is kept and counted, whereas a null milestone, as below,
  // fails the whole read.
  EXPECT_EQ(set->Tiers->front()->Milestones->front()->Rewards->size(), 2);
  EXPECT_THROW(Read<CorrimRewardSet>(R"({"corrim_tiers": [{"milestones": [null]}]})"), JsonException);
}

}  // namespace
}  // namespace Veltro
