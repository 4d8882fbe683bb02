/*
 * Pins down how rewards, awards, recurring rewards and uncollected rewards are read from JSON, and
 * how awards add up. Most tests parse a short text, build a record through its Create or ToObject,
 * and cast the result to the class they expect. Much of their weight lies on input that is null,
 * missing or of an unknown type, where the record classes differ on purpose in what they return.
 */
#include "contracts/rewards/Reward.h"

#include <gtest/gtest.h>

#include "contracts/registry/TestRecords.h"
#include "contracts/rewards/Award.h"
#include "contracts/rewards/AwardExtensions.h"
#include "contracts/rewards/UncollectedReward.h"

namespace Veltro {
namespace {

TEST(RewardTest, ATextChoosesTheClass) {
  const auto create = [](const char* text) { return Reward::Create(*KeptJson::Parse(text)); };
  const auto coins = As<ValueReward>(create(R"({"type": "coins", "id": 7, "value": 500})"));
  ASSERT_TRUE(coins);
  EXPECT_EQ(coins->Id, 7);
  EXPECT_EQ(coins->Value, 500);

  // Three ways of sending no amount. Each must end as none and not as 0.
  for (const char* nothing : {"null", R"("")", R"("null")"}) {
    const auto points = As<NullableLongValueReward>(
        create((R"({"type": "league_points", "value": )" + std::string(nothing) + "}").c_str()));
    EXPECT_EQ(points->Value, std::nullopt) << nothing;
  }
  // Both keys are sent, so the test shows which one wins.
  const auto item = As<AllocatedItemReward>(
      create(R"({"type": "allocated_item", "item_info": {"asset_id": "a"}, "value": {"asset_id": "b"}})"));
  EXPECT_EQ(item->Value->AssetId, "a");
  // The second spelling of the box type leads to the same enum value. No value is sent, and a
  // reward is made nevertheless.
  EXPECT_EQ(create(R"({"type": "collectables_box"})")->Type, RewardType::CollectableBox);

  const auto unknown = create(R"({"type": "surprise"})");  // a reward all the same
  ASSERT_TRUE(unknown);
  EXPECT_EQ(unknown->Type, RewardType::Unknown);
  EXPECT_FALSE(create("null"));
}

TEST(RewardTest, APackKeepsItsNullEntries) {
  const auto pack = As<RewardPackReward>(Reward::Create(*KeptJson::Parse(
      R"({"type": "reward_pack", "value": {"rewards": [null, {"type": "gems", "value": 5}]}})")));
  // The null entry counts, which is why two are expected. Callers have to test each entry before
  // using it.
  ASSERT_EQ(pack->Value->Rewards->size(), 2);
  EXPECT_FALSE(pack->Value->Rewards->front());
  // The pack was sent without a name, and that reads as an empty text, not as none.
  EXPECT_EQ(pack->Value->Name, "");
}

TEST(RewardTest, SourcesAreWrittenAsTheyAreRead) {
  EXPECT_EQ(RewardSourceFactory.Create("intra_group_tournament"),
            RewardSourceType::IntraGroupTournamentReward);
  // Unknown has no text of its own, so it must come out as none and not as an empty text.
  EXPECT_EQ(RewardSourceExtensions::AsString(RewardSourceType::Crm), "crm");
  EXPECT_EQ(RewardSourceExtensions::AsString(RewardSourceType::Unknown), std::nullopt);
}

TEST(AwardTest, TheValueStandsInAnObjectOfItsOwn) {
  const auto create = [](const char* text) { return Award::Create(*KeptJson::Parse(text)); };
  const auto coins = create(R"({"type": "coins", "award_data": {"amount": 2500}})");
  EXPECT_EQ(As<AwardOf<std::int64_t>>(coins)->AwardData, 2500);
  EXPECT_EQ(coins->ToString(), R"({"type":"coins","award_data":{"amount":2500}})");
  // A missing "award_data" is accepted and gives 0, but one that is there without its "amount"
  // throws, as the last check of this group shows.
  EXPECT_EQ(As<AwardOf<std::int64_t>>(create(R"({"type": "gems"})"))->AwardData, 0);
  EXPECT_TRUE(create(R"({"type": "random", "award_data": {}})"));
  // Awards differ from rewards here: a type without an award class gives none, where
  // Reward::Create would still give a plain Reward.
  EXPECT_FALSE(create(R"({"type": "vault"})"));
  EXPECT_FALSE(create(R"({"type": "collectable_box"})"));
  EXPECT_THROW(create(R"({"type": "coins", "award_data": {}})"), JsonException);

  // 4294967298 is 2^32 + 2, so only the 2 is left in the lower 32 bits.
  const auto token = As<AwardOf<Ref<ITokens>>>(
      create(R"({"type": "token", "award_data": {"token_type": "jackpot", "amount": 4294967298}})"));
  EXPECT_EQ(token->AwardData->Type, TokenType::Jackpot);
  EXPECT_EQ(token->AwardData->Amount, 2);  // as the backend counts on
}

TEST(RecurringRewardTest, TypesThatNeverRecurLeaveNullEntriesInDripPackagesOnly) {
  // One JSON serves both records, so any difference in the lists comes from the classes.
  // "currency" is the type that never recurs, "coins" the one that does.
  const auto json =
      KeptJson::Parse(R"({"recurring_reward_id": 1, "expiration_period": 3, "expiration_type": "days",
      "seconds_to_next_reward": 90,
      "recurring_rewards": [{"type": "currency", "amount": 5}, {"type": "coins", "amount": 9, "auto_collect": true}]})");
  const auto drip = ToObject<DripPackage>(*json);
  ASSERT_EQ(drip->RecurringRewards->size(), 2);
  EXPECT_FALSE(drip->RecurringRewards->front());
  EXPECT_EQ(drip->TimeToNextReward, TimeSpan::FromSeconds(90));
  const auto package = ToObject<RecurringRewardPackage>(*json);
  // The currency entry is left out here instead of becoming null, so the coins with their 9 move
  // to the front.
  ASSERT_EQ(package->RecurringRewards->size(), 1);
  EXPECT_EQ(As<RecurringRewardOf<std::int64_t>>(package->RecurringRewards->front())->Value, 9);
  EXPECT_EQ(package->ExpirationType, TimeUnit::Days);
}

TEST(UncollectedRewardTest, CarriesItsRewardAndItsTimes) {
  const auto reward = ToObject<UncollectedReward>(*KeptJson::Parse(
      R"({"source": "mission", "creation_timestamp": 90, "item": {"type": "gems", "value": 5}})"));
  EXPECT_EQ(reward->UncollectedRewardId, std::nullopt);
  // Timestamps count seconds from 1970: 90 seconds are one minute and thirty.
  EXPECT_EQ(reward->CreationTimestamp.UniversalText(), "1970-01-01 00:01:30Z");
  EXPECT_EQ(As<ValueReward>(reward->Item)->Value, 5);

  // An object stands where an array is expected. That leaves the list none and does not fail the
  // whole answer.
  const auto collected = ToObject<RewardsCollectedData>(
      *KeptJson::Parse(R"({"collected_rewards": {}, "user": {"balance": 1}})"));
  EXPECT_FALSE(collected->CollectedRewards);
}

TEST(AwardTest, OnlyNumbersAddUp) {
  using namespace AwardExtensions;
  const auto award = [](AwardType type, std::int64_t amount) {
    const auto made = MakeRef<AwardOf<std::int64_t>>();
    made->Type = type;
    made->AwardData = amount;
    return made;
  };
  // Has the type Coins but carries a record instead of a number, so it must add nothing: 5 + 7 =
  // 12.
  const auto points = MakeRef<AwardOf<Ref<IAwardPoints>>>();
  points->Type = AwardType::Coins;
  const List<Ref<IAward>> awards =
      MakeList<Ref<IAward>>({award(AwardType::Coins, 5), award(AwardType::Gems, 7), points});
  EXPECT_EQ(GetAmount(awards), 12);
  EXPECT_EQ(GetAmount(awards, AwardType::Gems), 7);
  const Ref<IAward> most = award(AwardType::Coins, INT64_MAX);
  // The largest 64-bit number plus 5 does not fit, and the sum must throw instead of wrapping
  // round to a negative amount.
  EXPECT_THROW(GetAmount(MakeList<Ref<IAward>>({most, awards->front()})), Exception);
}

}  // namespace
}  // namespace Veltro
