/*
 * Tests bonuses and the records around them, from the choice of a class by type name to vaults,
 * tiers, prizes and push notifications. Create goes through BonusFactory, and CreateAs casts the
 * result to the class a test expects. The fixture collects the message of each warning; where a
 * test compares that list it compares all of it, so an extra warning fails the test as well.
 * Several cases set null, absent and empty members side by side, because these are treated
 * differently.
 */
#include "contracts/bonuses/Bonus.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "base/Clock.h"
#include "contracts/bonuses/BonusConfiguration.h"
#include "contracts/bonuses/BonusFactory.h"
#include "contracts/bonuses/BonusesStatus.h"
#include "contracts/bonuses/RewardingBonus.h"
#include "contracts/bonuses/UnscheduledBonus.h"
#include "contracts/bonuses/Vault.h"
#include "contracts/registry/Registry.h"
#include "contracts/registry/TestRecords.h"
#include "contracts/rewards/Reward.h"

namespace Veltro {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// Of that type, with these members beside its id.
Ref<IBonus> Create(const std::string& type, const std::string& members = R"("collected": false)") {
  // A comma stands before members, so an empty string would make the JSON invalid.
  return BonusFactory::CreateFrom(
      *KeptJson::Parse(R"({"id": 1, "type": ")" + type + R"(", )" + members + "}"));
}

template <class T>
Ref<const T> CreateAs(const std::string& type, const std::string& members = R"("collected": false)") {
  return dynamic_pointer_cast<const T>(Create(type, members));
}

class BonusTest : public testing::Test {
 protected:
  BonusTest() {
    DataContracts::Logger::Warn.Add(
        [this](const std::string&, const std::string& message) { warnings.push_back(message); });
  }

  std::vector<std::string> warnings;
};

TEST_F(BonusTest, EveryTypeHasItsClassAndItsName) {
  for (const char* type : {"cashback_bonus",
                           "spin_wheel_bonus",
                           "daily_bonus",
                           "time_bonus",
                           "friends_bonus",
                           "facebook_connect_bonus",
                           "friends_referral_bonus",
                           "level_up_bonus",
                           "instant_reward_bonus",
                           "turbo_reward_bonus",
                           "daily_reward_bonus",
                           "manual_other_bonus",
                           "manual_vip_weekly_bonus",
                           "manual_vip_discretionary_bonus",
                           "corrim_bonus",
                           "corrim_headstart_bonus",
                           "mini_bonus",
                           "club_participation_bonus",
                           "social_connect_bonus",
                           "item_unlock_bonus",
                           "range_reward_bonus",
                           "out_of_coins_bonus"}) {
    // This type takes friends as a number; the others are given a list.
    const std::string friends = type == std::string_view("friends_bonus") ? "3" : "[]";
    // One set of members serves all types: each class takes what it needs and passes over the
    // rest.
    const auto bonus =
        Create(type, R"("min_value": 1, "max_value": 2, "prizes": [], "selected_prize_index": 0, "tiers": [],
                 "visits": 1, "bars_count": 4, "per_friend": 5, "recurrence_interval": 60,
                 "number_of_friends": 0, "ready_to_collect": true, "allocated_item": {},
                 "reward_source": {"min_amount": 1, "source_type": "currency", "source_data": {"type": "gems"}},
                 "friends": )" +
                         friends);
    // Stops here on null, since the next check reads through the pointer.
    ASSERT_TRUE(bonus) << type;
    // Fails if a name is in the factory's table but not in the one of Bonus::GetType.
    EXPECT_NE(bonus->Type, BonusType::UnknownBonus) << type;
  }
  // Type names are matched by case.
  EXPECT_FALSE(Create("Daily_Bonus"));
  for (const char* none : {R"({"id": 1})", R"({"id": 1, "type": null})", "null"}) {
    EXPECT_FALSE(BonusFactory::CreateFrom(*KeptJson::Parse(none))) << none;
  }
  // CreateFrom itself is silent about unknown types; ReadAll warns of them.
  EXPECT_THAT(warnings, IsEmpty());
}

TEST_F(BonusTest, UnknownBonusesCostOnlyThemselves) {
  // The amounts show the cut towards zero: 99.99 gives 99, and -0.5 gives 0 where rounding down
  // would give -1.
  const auto status = Factory<IBonusesStatus>::Parse(*KeptJson::Parse(
      R"({"bonuses": [{"id": 1, "type": "manual_other_bonus", "amount": 99.99, "collected": true},
                      {"type": "surprise"}, {"id": 2, "type": "facebook_connect_bonus", "amount": -0.5}]})"));
  ASSERT_EQ(status->Bonuses->size(), 2);
  EXPECT_EQ(status->Bonuses->front()->Amount, 99);
  EXPECT_TRUE(dynamic_pointer_cast<IManualBonus>(status->Bonuses->front())->IsReady());
  EXPECT_EQ(status->Bonuses->back()->Amount, 0);
  EXPECT_FALSE(dynamic_pointer_cast<IFacebookConnectBonus>(status->Bonuses->back())->IsReady());
  EXPECT_THAT(warnings, ElementsAre(R"(Not supported bonus [{"type":"surprise"}])"));

  // An absent list stays null instead of becoming an empty one.
  EXPECT_FALSE(Read<BonusesStatus>("{}")->Bonuses);
  // Known types aren't forgiven: a missing id, or an amount beyond the int64 range of about
  // 9.2e18, makes the whole answer fail.
  for (const char* broken :
       {R"({"type": "manual_other_bonus"})", R"({"id": 1, "type": "manual_other_bonus", "amount": 1e19})"}) {
    EXPECT_THROW(Read<BonusesStatus>(R"({"bonuses": [)" + std::string(broken) + "]}"), JsonException);
  }
}

TEST_F(BonusTest, AScheduledBonusExpiresByTheDevicesClock) {
  TestClock clock;
  // The text goes behind other members, so it must be empty or start with a comma.
  const auto expires = [](const std::string& member) {
    const auto bonus =
        CreateAs<ScheduledBonus>("time_bonus", R"("bars_count": 4, "recurrence_interval": 60)" + member);
    return bonus->ExpirationDate.UniversalText();
  };
  // The test clock starts at midnight of 2020-01-01, so 90 seconds left end at 00:01:30. An absent
  // or null time counts as 0.
  EXPECT_EQ(expires(R"(, "time_left": 90)"), "2020-01-01 00:01:30Z");
  EXPECT_EQ(expires(R"(, "time_left": null)"), "2020-01-01 00:00:00Z");
  EXPECT_EQ(expires(""), "2020-01-01 00:00:00Z");
}

TEST_F(BonusTest, TheEndOfATierMayBeNullButNotAbsent) {
  // The amount is sent under per_day or per_friend; with the first one null, PerUnit is the 50 of
  // the second.
  const auto bonus = Create("friends_bonus",
                            R"("friends": 2, "tiers": [{"start": 1, "end": null, "total": 0, "current": true,
                                                   "number": 1, "per_day": null, "per_friend": 50}])");
  const auto tier = dynamic_pointer_cast<ITieredBonus>(bonus)->Tiers->front();
  EXPECT_EQ(tier->End, std::nullopt);
  EXPECT_EQ(tier->Total, 0);
  EXPECT_EQ(tier->PerUnit, 50);
  EXPECT_THROW(Read<BonusTier>(R"({"start": 1, "total": 0, "current": true, "number": 1})"), JsonException);
}

TEST_F(BonusTest, PrizesAreCoinsOrVaults) {
  TestClock clock;
  // Halves go to the even neighbour: "2.5" becomes 2 and 3.5 becomes 4. The first is sent as text,
  // which is read as a number. The gems prize is left out of the list with a warning, so two of
  // three remain.
  const auto bonus = CreateAs<RewardBonus>("turbo_reward_bonus", R"("recurrence_interval": 60, "prizes": [
          {"type": "coins", "multiplied_value": "2.5", "value": 1}, {"type": "gems"},
          {"type": "vault", "value": {"id": 7, "multiplied_value": 3.5, "value": 2, "max_balance": 9}}])");
  ASSERT_EQ(bonus->Prizes->size(), 2);
  EXPECT_EQ(bonus->Prizes->front()->Type(), RewardPrizeType::Coins);
  EXPECT_EQ(bonus->Prizes->front()->MultipliedValue, 2);
  const auto vault = dynamic_pointer_cast<IVaultRewardPrizeValue>(bonus->Prizes->back());
  EXPECT_EQ(vault->Type(), RewardPrizeType::Vault);
  EXPECT_EQ(vault->MultipliedValue, 4);
  EXPECT_EQ(vault->Id, 7);
  EXPECT_EQ(vault->ReceivedAt, clock.UtcNow());
  EXPECT_THAT(warnings, ElementsAre(R"(Unexpected reward type "gems")"));
}

TEST_F(BonusTest, AWinStandsInThePushOrIsThePush) {
  // The first push holds the members of the win itself, the second wraps them in win_info; both
  // end up in WinInfo.
  for (const char* text : {R"({"bonus_type": "foo", "prizes": [], "user": {"game_account_id": "a"}})",
                           R"({"win_info": {"prizes": [], "user": {"game_account_id": "a"}}})"}) {
    const auto push = Read<RewardBonusInfoNotification>(text);
    EXPECT_EQ(push->WinInfo->Type, BonusType::UnknownBonus);
    EXPECT_EQ(push->WinInfo->User->GameAccountId, "a");
  }
  // Only the first push names a type; the second gets UnknownBonus without a warning.
  EXPECT_THAT(warnings, ElementsAre("Unsupported bonus type foo"));

  const auto update = Read<BonusUpdateNotification>(
      R"({"error": {"code": 3}, "bonuses": [], "vault_instances": [{"id": 7}]})");
  // Error and bonuses stand directly in the push, yet they are reached through BonusesStatus.
  EXPECT_EQ(update->BonusesStatus->Error->Code, 3);
  EXPECT_THAT(*update->BonusesStatus->Bonuses, IsEmpty());
  EXPECT_EQ(update->VaultInstances->front()->Id, 7);
  EXPECT_FALSE(update->WinInfo);
}

TEST_F(BonusTest, AnItemUnlockBonusPaysForTheBonusAndForEachItem) {
  const auto ids = [](const char* members) {
    std::vector<std::int32_t> all;
    for (const auto& reward : CreateAs<ItemUnlockBonus>("item_unlock_bonus", members)->AllRewards()) {
      // -1 marks a null reward, which has no id to read.
      all.push_back(reward ? reward->Id : -1);
    }
    return all;
  };
  // Base rewards come first, then those of each item in turn. The null keeps its place, and an
  // item whose source is of type "other" counts too.
  EXPECT_THAT(ids(R"("result_data": {"base_rewards": [{"type": "gems", "id": 1}, null], "item_rewards": [
                      {"source": {"id": "a", "type": "allocated_item"}, "rewards": [{"type": "gems", "id": 2}]},
                      {"source": {"id": "b", "type": "other"}, "rewards": [{"type": "gems", "id": 3}]}]})"),
              ElementsAre(1, -1, 2, 3));
  EXPECT_THAT(ids(R"("result_data": {"base_rewards": [], "item_rewards": null})"), IsEmpty());
  EXPECT_THAT(ids(R"("result_data": null)"), IsEmpty());
  // A null item_rewards is accepted above, but leaving it out is not.
  EXPECT_THROW(ids(R"("result_data": {"base_rewards": []})"), JsonException);
  EXPECT_THROW(ids(R"("sources": [{"type": "gift", "value": {}}])"), ArgumentException);
}

TEST_F(BonusTest, AnOutOfCoinsBonusAlwaysHasAConfiguration) {
  // Even with none sent there is a configuration, whose Rewards are null; one sent without rewards
  // has an empty list instead.
  EXPECT_FALSE(CreateAs<OutOfCoinsBonus>("out_of_coins_bonus")->Configuration->Rewards);
  const auto sent = CreateAs<OutOfCoinsBonus>("out_of_coins_bonus",
                                              R"("configuration": {"attempts": [null, {"chance": 50}]})")
                        ->Configuration;
  ASSERT_EQ(sent->Attempts->size(), 1);
  EXPECT_THAT(*sent->Rewards, IsEmpty());
}

TEST_F(BonusTest, CoinsOutgrow32Bits) {
  // More than the largest unsigned 32-bit value, 4,294,967,295, so a narrower field couldn't hold
  // it.
  constexpr std::int64_t coins = 5'000'000'000;
  const auto vault = Read<GlobalVault>(R"({"value": 5000000000, "last_spin": 5000000000})");
  EXPECT_EQ(vault->Value, coins);
  EXPECT_EQ(vault->LastSpin, coins);
  const auto referral = CreateAs<FriendsReferralBonus>(
      "friends_referral_bonus", R"("per_friend": 5000000000, "number_of_friends": 1, "friends": ["Ann"])");
  EXPECT_EQ(referral->PerFriend, coins);
  // Gift has no optional members, so all eleven must be here.
  const auto gift = Read<Gift>(
      R"({"title": "", "text": "", "amount": 5000000000, "status_url": "", "send_url": "", "collect_url": "",
          "action": "", "object_id": "", "gifts_for_not_playing_friends": true, "gift_capping_per_friend": 1,
          "select_all": false})");
  EXPECT_EQ(gift->Amount, coins);
}

}  // namespace
}  // namespace Veltro
