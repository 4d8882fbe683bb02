/*
 * Checks how jackpot templates, wins and states are read from JSON, above all from incomplete or
 * unfamiliar input. The cases fix which faults throw, which cost a single entry and which leave a
 * default. They also fix how halves are rounded and where the time of a state is looked for.
 */
#include "contracts/jackpots/JackpotStatus.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "contracts/player/Player.h"
#include "contracts/player/Requirement.h"
#include "contracts/registry/Registry.h"
#include "contracts/registry/TestRecords.h"

namespace Veltro {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using testing::Pair;

TEST(JackpotTemplateTest, TiersAreOfTheTemplatesKindUnlessTheyNameTheirOwn) {
  const auto create = [](const char* text) {
    return JackpotTemplatesFactory::Create(*KeptJson::Parse(text));
  };
  const auto wap = As<InGameProgressiveJackpotTemplate>(
      create(R"({"jackpot_template_type": "wap", "id": 4, "min_wager": 1, "max_wager": 9,
                 "jackpot_tiers": [{"tier_position": 1, "tier_type": "single"}, {"tier_type": "fixed"}],
                 "requirements": [{"type": "win"}, {"type": "luck"}], "notification_thresholds": {}})"));
  ASSERT_TRUE(wap);
  EXPECT_EQ(wap->Type, JackpotTemplateType::Wap);
  // This tier says "single" and still takes the template's kind, while the "fixed" of the second
  // one holds.
  EXPECT_EQ(wap->Tiers->front()->Type, JackpotTemplateType::Wap);
  EXPECT_EQ(wap->Tiers->back()->Type, JackpotTemplateType::Fixed);
  ASSERT_EQ(wap->Requirements->size(), 2);
  // An unfamiliar requirement leaves an empty reference in its place, so the size stays 2 and
  // users of the list must check its entries.
  EXPECT_FALSE(wap->Requirements->back());
  // An empty object counts as no thresholds.
  EXPECT_FALSE(wap->NotificationThresholds);

  const auto multi = As<JackpotMultiTierTemplate>(
      create(R"({"jackpot_template_type": "multi_tier", "id": 4, "min_wager": 1, "max_wager": 9,
                 "multitiers": [{"multitiered_type": "grand"}]})"));
  EXPECT_EQ(multi->Tiers->front()->MultiTierType, MultiTierType::Grand);
  EXPECT_EQ(multi->Tiers->front()->Type, JackpotTemplateType::MultiTier);
  // The message has no mobile assets, yet the list can be dereferenced and is empty.
  EXPECT_THAT(*multi->MobileAssets, IsEmpty());

  EXPECT_FALSE(create(R"({"jackpot_template_type": "multi"})"));  // that is a win
  EXPECT_FALSE(create(R"({"id": 4})"));
  // A known type that lacks needed keys throws, whereas the unknown and missing types above give
  // an empty result.
  EXPECT_THROW(create(R"({"jackpot_template_type": "single", "id": 4})"), JsonException);
}

TEST(JackpotTemplateTest, TopupsAreFoundByTheNumberOfTheTier) {
  const auto topups = Read<JackpotWinTopups>(R"({"bet_level": 5, "topups": {"1": 500, "3": 2000}})");
  EXPECT_THAT(topups->TopupsPerTier, ElementsAre(Pair(1, 500), Pair(3, 2000)));
  // Names that are no valid tier number must throw. 4294967297 is 2^32 + 1 and would pass for tier
  // 1 if it were cut to 32 bits.
  for (const char* name : {"first", "4294967297", ""}) {
    const std::string text = R"({"bet_level": 5, "topups": {")" + std::string(name) + R"(": 1}})";
    EXPECT_THROW(Read<JackpotWinTopups>(text.c_str()), JsonException) << name;
  }
}

TEST(JackpotWinTest, UnknownWinsCostOnlyThemselves) {
  std::vector<std::string> warnings;
  DataContracts::Logger::Warn.Add(
      [&](const std::string&, const std::string& message) { warnings.push_back(message); });
  const auto data = Factory<IJackpotsWinData>::Parse(*KeptJson::Parse(
      R"({"jackpot_data_timestamp": 60, "jackpots": [{"template_id": 3}], "user": {"balance": 1},
          "jackpots_wins": [{"type": "wap", "value": 2.5}, {"type": "multi_tier"}, {"type": null}, null,
                            {"type": "multi", "value": "3.5", "tier_wins": ["mega", "giant"],
                             "fixed_wins": [2]}]})"));

  // The time counts seconds from the start of 1970, so 60 is one minute past midnight.
  EXPECT_EQ(data->Jackpots->front()->Timestamp->UniversalText(), "1970-01-01 00:01:00Z");
  EXPECT_THAT(*data->Jackpots->front()->JackpotTierStatuses, IsEmpty());
  // Of five entries, the "wap" and the "multi" remain; the other three leave a warning and no gap.
  ASSERT_EQ(data->JackpotWins->size(), 2);
  const auto wap = As<IInGameProgressiveJackpotWin>(data->JackpotWins->front());
  EXPECT_EQ(wap->Type, JackpotWinType::Wap);
  // Halves go to the even number: 2.5 becomes 2 here, and the text "3.5" becomes 4 below.
  EXPECT_EQ(wap->Value, 2);
  // A win that names no multiplier counts once, not zero times.
  EXPECT_EQ(wap->Multiplier, 1);
  const auto multi = As<IJackpotMultiTierWin>(data->JackpotWins->back());
  EXPECT_EQ(multi->Value, 4);
  // The unfamiliar "giant" stays in the list as Unknown, so the tiers keep their places.
  EXPECT_THAT(*multi->TierWins, ElementsAre(MultiTierType::Mega, MultiTierType::Unknown));
  EXPECT_THAT(*multi->FixedWins, ElementsAre(2));
  // A null type is reported as an unknown type with no name, a null entry as one without a type.
  EXPECT_THAT(warnings, ElementsAre("Unknown jackpot type: multi_tier",
                                    "Unknown jackpot type: ", "Jackpot type is not present"));
}

TEST(JackpotStatusTest, TheTimeStandsBesideTheJackpot) {
  const auto push = Read<JackpotWinInfoPush>(
      R"({"jackpot": {"jackpot_data_timestamp": 60, "value": 5}, "win_info": {"name": "Ann", "value": "2.5"}})");
  EXPECT_EQ(push->Jackpot->Value, 5);
  // The time was put inside the jackpot, where it is ignored; it has to stand beside it.
  EXPECT_EQ(push->Jackpot->Timestamp, std::nullopt);
  EXPECT_TRUE(push->WinInfo->ShouldNotify);
  EXPECT_EQ(push->WinInfo->Value, 2);
  const auto epoch = Read<JackpotsUpdate>(R"({"jackpot_data_timestamp": 0, "jackpots": [{}]})");
  // Zero is read as a date of its own and not as a missing one.
  EXPECT_EQ(epoch->Jackpots->front()->Timestamp, DateTime::Of(1970, 1, 1));
}

}  // namespace
}  // namespace Veltro
