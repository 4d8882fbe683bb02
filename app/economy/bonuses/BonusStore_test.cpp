/*
 * Checks what BonusStore holds after lists of bonuses and vaults, which are read from JSON into
 * the contract records. The tests cover the place and replacement of bonuses, the cashback
 * multipliers that outlast an update, and the vault prize that changes in the store's copy but not
 * in the record that was sent.
 */
#include "app/economy/bonuses/BonusStore.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "contracts/bonuses/BonusesStatus.h"
#include "contracts/bonuses/UnscheduledBonus.h"
#include "contracts/player/Loyalty.h"
#include "contracts/registry/TestRecords.h"

namespace Veltro {
namespace {

class BonusStoreTest : public testing::Test {
 protected:
  static List<Ref<IBonus>> Sent(const std::string& items) {
    return Read<BonusesStatus>(R"({"bonuses": [)" + items + "]}")->Bonuses;
  }
  // Without an argument the list of multipliers is empty rather than absent, and the store then
  // falls back on those it holds.
  static std::string Cashback(const std::string& multiplier = {}) {
    return R"({"id": 4, "type": "cashback_bonus", "min_value": 1, "max_value": 2, "loyalty_multipliers": [)" +
           (multiplier.empty() ? "" : R"({"loyalty_level_id": 10, "value": )" + multiplier + "}") + "]}";
  }

  const std::string time =
      R"({"id": 5, "type": "time_bonus", "bars_count": 4, "recurrence_interval": 60, "time_left": 60})";
  const std::string wheel =
      R"({"id": 1, "type": "spin_wheel_bonus", "prizes": [], "selected_prize_index": 0})";
  BonusStore store;
};

TEST_F(BonusStoreTest, KeepsTheNewestOfEachTypeWhereItFirstCame) {
  const TestClock clock;
  EXPECT_FALSE(store.IsBonusReady<ITimeBonus>());
  store.PopulateStore(Sent(time + "," + Cashback() + "," + wheel));
  // The wheel comes first here, but each takes its old place, so the order stays time, cashback,
  // wheel.
  store.UpdateStore(Sent(wheel + "," + time));
  EXPECT_TRUE(dynamic_pointer_cast<ITimeBonus>(store.GetBonusWithType<IScheduledBonus>()));
  EXPECT_EQ(store.EnumerateBonusWithType<IBonus>().size(), 3);
  EXPECT_TRUE(store.IsBonusReady<ISpinWheelBonus>());
  EXPECT_FALSE(store.IsBonusReady<ITimeBonus>());

  // The throw must leave the held bonuses as they were.
  EXPECT_THROW(store.PopulateStore(nullptr), ArgumentException);
  EXPECT_TRUE(store.GetBonus(BonusType::CashbackBonus));
  store.PopulateStore(Sent(wheel));
  EXPECT_FALSE(store.GetBonus(BonusType::CashbackBonus));
}

TEST_F(BonusStoreTest, CashbackKeepsItsMultipliersUntilOthersCome) {
  const auto multiplier = [this] {
    const auto& all = store.GetBonus(BonusType::CashbackBonus)->LoyaltyMultipliers;
    // Zero stands for an empty list.
    return all->empty() ? 0 : all->front()->Value;
  };
  store.UpdateStore(Sent(Cashback()));
  EXPECT_EQ(multiplier(), 0);
  // The second cashback replaces the first within one call and takes over its 2.
  store.UpdateStore(Sent(Cashback("2") + "," + Cashback()));
  EXPECT_EQ(multiplier(), 2);
  store.UpdateStore(Sent(Cashback("3")));
  EXPECT_EQ(multiplier(), 3);
  // The store is cleared first, so there is no held cashback to take the 3 from.
  store.PopulateStore(Sent(Cashback()));
  EXPECT_EQ(multiplier(), 0);
}

TEST_F(BonusStoreTest, AVaultChangesTheFirstPrizeThatComesFromIt) {
  const std::string prize =
      R"({"type": "vault", "value": {"id": 7, "value": 100, "multiplied_value": 300, "max_balance": 900}})";
  const auto sent = Sent(R"({"id": 9, "type": "turbo_reward_bonus", "recurrence_interval": 60, "prizes": [
      {"type": "coins", "value": 5, "multiplied_value": 5},)" +
                         prize + "," + prize + "]}");
  const auto values = [](const Ref<const Bonus>& bonus) {
    std::vector<std::int64_t> all;
    for (const auto& one : *dynamic_pointer_cast<IRewardBonus>(bonus)->Prizes) all.push_back(one->Value);
    return all;
  };
  store.UpdateStore(sent);
  const auto vaults = Read<BonusUpdateNotification>(
                          R"({"vault_instances": [{"id": 8, "value": 1}, {"id": 7, "value": 150}]})")
                          ->VaultInstances;
  // Vault 8 fits no prize. Vault 7 fits the second and third, but only the second goes from 100 to
  // 150.
  store.UpdateStore(vaults);
  const auto held = store.GetBonusWithType<ITurboRewardBonus>();
  EXPECT_THAT(values(held), testing::ElementsAre(5, 150, 100));
  // UpdateVaultPrize sets only the value and the time, so the 300 comes over from the old prize.
  EXPECT_EQ(held->Prizes->at(1)->MultipliedValue, 300);
  EXPECT_THAT(values(sent->front()), testing::ElementsAre(5, 100, 100));  // others may hold it, too
}

}  // namespace
}  // namespace Veltro
