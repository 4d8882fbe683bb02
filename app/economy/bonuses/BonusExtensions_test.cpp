/*
 * Checks the bonus calculations on records read from JSON, with a clock that is moved by hand.
 */
#include "app/economy/bonuses/BonusExtensions.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "contracts/registry/TestRecords.h"

namespace Veltro {
namespace {

TEST(BonusExtensionsTest, ATimeBonusFillsBarByBar) {
  // Has to exist before the record is read, because the time left is counted from this clock.
  TestClock clock;
  const auto bonus = Read<TimeBonus>(
      R"({"id": 5, "type": "time_bonus", "bars_count": 4, "recurrence_interval": 14400, "time_left": 14400})");
  // Tries one bar more than are known to be full, so it stops at the first level that can't be
  // claimed.
  const auto fullBars = [&] {
    std::int32_t bars = 0;
    while (bars < 4 && TimeBonusExtensions::GetCanClaim(*bonus, bars + 1)) ++bars;
    return bars;
  };
  // Each hour is a quarter of the 14400 seconds. The sixth pass is an hour past the end and must
  // still give 4 bars and not 5.
  for (const std::int32_t expected : {0, 1, 2, 3, 4, 4}) {
    EXPECT_EQ(fullBars(), expected);
    EXPECT_EQ(TimeBonusExtensions::GetPercentComplete(*bonus), expected / 4.0);
    EXPECT_EQ(ScheduledBonusExtensions::GetIsReady(*bonus), expected == 4);
    clock.Advance(TimeSpan::FromSeconds(3600));
  }
  bonus->RecurrenceInterval = 0;
  EXPECT_EQ(TimeBonusExtensions::GetPercentComplete(*bonus), 1);
  // The bonus is complete, yet without bars there is nothing to compare with and it can't be
  // claimed.
  bonus->BarsCount = 0;
  EXPECT_FALSE(TimeBonusExtensions::GetCanClaim(*bonus, 0));
}

TEST(BonusExtensionsTest, TiersAreListedByNumber) {
  // The higher number comes first in the record, so the expected order can't come from the
  // record's own. Passing 2 makes both tiers share a number.
  const auto read = [](const std::string& secondNumber) {
    return Read<FriendsBonus>(R"({"id": 3, "type": "friends_bonus", "friends": 2, "tiers": [
        {"start": 5, "end": null, "total": 500, "current": true, "number": 2},
        {"start": 1, "end": 4, "total": 100, "current": false, "number": )" +
                              secondNumber + "}]}");
  };
  const auto bonus = read("1");
  EXPECT_THAT(TieredBonusExtensions::GetRewards(*bonus), testing::ElementsAre(100, 500));
  EXPECT_EQ(TieredBonusExtensions::GetCurrentTier(*bonus)->Number, 2);
  EXPECT_THROW(TieredBonusExtensions::GetRewards(*read("2")), ArgumentException);
}

}  // namespace
}  // namespace Veltro
