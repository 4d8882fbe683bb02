/*
 * Checks how the player records come out of JSON that is incomplete, repetitive or oddly typed.
 * The tests feed short literals to Read or to RequirementsFactory::Create and compare the fields.
 * The edge cases sit in the literals: nulls, numbers sent as text, unknown words and missing keys.
 * What is expected is a default, an empty value, a dropped item or a JsonException, depending on
 * the field.
 */
#include "contracts/player/Player.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "contracts/player/AllocatedItem.h"
#include "contracts/player/PlayerProfile.h"
#include "contracts/player/Requirement.h"
#include "contracts/registry/Registry.h"
#include "contracts/registry/TestRecords.h"

namespace Veltro {
namespace {

using testing::ElementsAre;

TEST(PlayerTest, WhatIsAbsentDiffersFromZero) {
  const auto player = Read<Player>(R"({"balance": 5, "xp": 100, "currencies": null})");
  EXPECT_EQ(player->Balance, 5);
  // The loyalty fields use -1 for "not sent", because 0 could be a real position or balance.
  EXPECT_EQ(player->LoyaltyLevelPosition, -1);
  EXPECT_EQ(player->LoyaltyPoints, -1);
  EXPECT_EQ(player->Experience->Xp, 0);  // it counts only together with the level
  EXPECT_EQ(player->CashbackBalance, std::nullopt);
  EXPECT_EQ(player->ApiToken, std::nullopt);
  EXPECT_FALSE(player->Currencies);
  // The first text is accepted and the empty object is not, so at least one of its keys must be
  // there.
  EXPECT_THROW(Read<Player>("{}"), JsonException);
}

TEST(PlayerTest, TheExperienceOfThePlayerItselfWins) {
  const auto player =
      Read<Player>(R"({"balance": 0, "xp": 100, "level": 3, "experience": {"xp": 7, "level": 1},
      "reward_multiplier_info": {"multiplier": 2, "xp": "10.5"}, "currencies": [null, {"type": "gems", "value": 2}]})");
  // Both places carry values: 100 and 3 beside the balance, 7 and 1 inside "experience". The outer
  // pair must win as a whole.
  EXPECT_EQ(player->Experience->Xp, 100);
  EXPECT_EQ(player->Experience->Level, 3);
  // A number sent as text is accepted, and "10.5" loses its fraction.
  EXPECT_EQ(player->RewardMultiplierInfo->Xp, 10);
  // Two entries were sent, but the null one is dropped, so the gems come first.
  ASSERT_EQ(player->Currencies->size(), 1);
  EXPECT_EQ(player->Currencies->front()->ToJson(), R"({"type":"gems","value":2})");
}

TEST(PlayerTest, ALaterSeasonTakesThePlaceOfItsNamesake) {
  const auto badges = Read<Badges>(R"({"season_badges": [{"name": "Spring", "badges": [1]},
      {"name": "Spring", "badges": [2, null, "3"]}, {"name": "Autumn"}]})");
  // The second Spring replaces the list of the first instead of extending it. In that list the
  // null is skipped and the text "3" counts as 3.
  EXPECT_THAT(*badges->SeasonBadges->at("Spring"), ElementsAre(2, 3));
  // The season has an entry, or at() would throw, but its list is null because no badges were
  // sent.
  EXPECT_FALSE(badges->SeasonBadges->at("Autumn"));
}

TEST(RequirementTest, ATextChoosesTheClass) {
  const auto create = [](const char* text) { return RequirementsFactory::Create(*KeptJson::Parse(text)); };
  const auto wager = dynamic_pointer_cast<const WagerRequirement>(
      create(R"({"type": "wager", "relational_operator": "BETWEEN", "threshold": 100, "threshold2": 500})"));
  ASSERT_TRUE(wager);
  EXPECT_EQ(wager->RelationalOperator, RelationalOperator::Between);
  EXPECT_EQ(wager->SecondTarget, 500);
  EXPECT_EQ(create(R"({"type": "win", "relational_operator": ">="})")->RelationalOperator,
            RelationalOperator::GreaterThanOrEquals);
  // The match is case-sensitive, and an unknown type gives null, whereas an object without a type
  // throws.
  EXPECT_FALSE(create(R"({"type": "Win"})"));
  EXPECT_THROW(create("{}"), JsonException);
}

TEST(AllocatedItemTest, AWrongGameIdCostsOnlyItself) {
  std::vector<std::string> warnings;
  DataContracts::Logger::Warn.Add(
      [&](const std::string&, const std::string& message) { warnings.push_back(message); });
  const auto item = Read<AllocatedItem>(
      R"({"game_id": "17", "game_ids": ["17", "+18", "x"], "item_type": "Label", "usage_type": "multi_use",
          "seconds_to_expire": null, "expire_time": 0})");
  EXPECT_THAT(*item->GameIds, ElementsAre(17, 18));
  // The two good ids survive, the plus sign included, and "x" costs one warning instead of the
  // whole item.
  EXPECT_THAT(warnings, ElementsAre("Game Id exists but was not an int x"));
  EXPECT_EQ(item->ItemType, AllocatedItemType::Unknown);
  EXPECT_EQ(item->UsageType, UsageType::MultiUse);
  EXPECT_EQ(item->SecondsToExpire, std::nullopt);
  // An expire_time of 0 is a real time, the start of the Unix epoch, and isn't taken for "none".
  EXPECT_EQ(item->ExpirationTime, DateTime::Of(1970, 1, 1));
}

}  // namespace
}  // namespace Veltro
