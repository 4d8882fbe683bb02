/*
 * Checks how missions, quests, objectives and the configuration are read, above all at the edges:
 * missing keys, nulls, values of the wrong kind and times out of range. Single records go through
 * Read, and whole answers through the Parse of their Factory. The JSON stands inside each test, so
 * a changed key or word shows up here.
 */
#include "contracts/missions/Mission.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "contracts/missions/MissionsData.h"
#include "contracts/player/Requirement.h"
#include "contracts/registry/Registry.h"
#include "contracts/registry/TestRecords.h"
#include "contracts/rewards/Reward.h"

namespace Veltro {
namespace {

using testing::ElementsAre;

TEST(MissionObjectiveTest, TheInstanceIdEndsWithThatOfTheTemplate) {
  const auto id = [](const char* text) {
    // The argument is a raw JSON token, quotes included, so that null can be passed as well as a
    // string.
    return Read<MissionObjective>((R"({"instance_id": )" + std::string(text) + "}").c_str())->TemplateId;
  };
  EXPECT_EQ(id(R"("17/204/5/1203")"), 1203);
  // This is 2 to the power of 32, which shows that the id is not cut to 32 bits.
  EXPECT_EQ(id(R"("4294967296")"), 4294967296);
  // A leading space and a plus sign are accepted before the digits.
  EXPECT_EQ(id(R"("17/ +18")"), 18);
  EXPECT_EQ(id(R"("")"), 0);
  EXPECT_EQ(id("null"), 0);
  // An id that is there but does not end in a number fails the read, unlike an empty or null one,
  // which gives 0.
  EXPECT_THROW(id(R"("17/")"), FormatException);
  EXPECT_THROW(id(R"("daily")"), FormatException);
}

TEST(MissionObjectiveTest, ListsLeaveOutWhatSaysNothing) {
  const auto objective =
      Read<MissionObjective>(R"({"game_ids": [0, 12, 0, 7], "targets": [null, {"value": 3}],
      "limits": {"type": "spin_count"}, "conditions": [{"type": "win"}, {"type": "weather"}],
      "rewards": [null, {"type": "surprise"}], "status": "Completed", "type": "collectables_complete_sets"})");
  EXPECT_THAT(*objective->GameIds, ElementsAre(12, 7));
  // Stops the test on a wrong size, because back() on an empty list would be undefined. The null
  // counts as one of the two.
  ASSERT_EQ(objective->Targets->size(), 2);
  EXPECT_EQ(objective->Targets->back()->Value, 3);
  EXPECT_EQ(objective->Targets->back()->TargetValue, std::nullopt);
  // The limits are an object and not an array, so the list is unset.
  EXPECT_FALSE(objective->Limits);
  // One of the two entries is left in this list and in the next. Only the counts are checked, not
  // which entry stayed.
  EXPECT_EQ(objective->Conditions->size(), 1);
  EXPECT_EQ(objective->Rewards->size(), 1);
  // The capital letter keeps "Completed" from matching "completed".
  EXPECT_EQ(objective->Status, MissionObjectiveStatusType::Unknown);
  EXPECT_EQ(objective->Type, MissionObjectiveType::CollectablesCompleteSet);
}

TEST(MissionTest, IsReadWithItsObjectivesAndTimes) {
  const auto missions = Factory<IMissionsData>::Parse(*KeptJson::Parse(R"({"missions": [{"time_left": 90.5,
      "start_time": 0, "game_assignment": "list", "contribution_type": "group", "game_ids": [0, "12"],
      "objectives": [{"difficulty_label": "hard"}, {"difficulty_label": "Hard"}, {}], "rewards": [null]}]})"));
  const auto mission = missions->Missions->front();
  EXPECT_EQ(mission->TimeLeft, TimeSpan::FromMilliseconds(90'500));
  EXPECT_EQ(mission->StartTime, DateTime::Of(1970, 1, 1));
  // No end_time was sent, so the member keeps its default.
  EXPECT_EQ(mission->EndTime, DateTime());
  EXPECT_EQ(mission->GameAssignment, GameAssignmentType::List);
  EXPECT_EQ(mission->ContributionType, Missions::ContributionType::Group);
  // A mission keeps the 0 that an objective's game_ids would drop, and turns numbers into texts.
  EXPECT_THAT(*mission->GameIds, ElementsAre("0", "12"));
  std::vector<bool> hard;
  for (const auto& objective : *mission->Objectives) {
    hard.push_back(MissionObjectiveExtensions::IsDifficultyHard(*objective));
  }
  EXPECT_THAT(hard, ElementsAre(true, false, false));
  EXPECT_TRUE(mission->Rewards->empty());
}

// A status outside the objective's words stays as sent, because a quest keeps it as text. The
// error object does not hinder the read, since QuestsData does not derive from ErrorableData.
TEST(MissionTest, QuestsHoldMissions) {
  const auto quests = Factory<IQuestsData>::Parse(*KeptJson::Parse(
      R"({"error": {"code": 5}, "quests": [{"status": "any", "missions": [{"id": 7}]}, {"missions": {}}]})"));
  EXPECT_EQ(quests->Quests->front()->Status, "any");
  EXPECT_EQ(quests->Quests->front()->Missions->front()->Id, 7);
  EXPECT_FALSE(quests->Quests->back()->Missions);
}

// The limits are tried on both sides. The end_time of -62135596801 seconds lies one second before
// the year 1 begins.
TEST(MissionTest, TimesOutOfRangeFailTheRead) {
  for (const char* json : {R"({"time_left": 1e12})", R"({"time_left": -1e12})",
                           R"({"start_time": 1614834367000})", R"({"end_time": -62135596801})"}) {
    EXPECT_THROW(Read<DataContracts::Missions::Mission>(json), JsonException) << json;
    EXPECT_THROW(Read<DataContracts::Missions::Quest>(json), JsonException) << json;
  }
  // 20000000000 minutes are 1.2e12 seconds, which is beyond the 1e12 that already fails above.
  EXPECT_THROW(Read<MissionsConfiguration>(R"({"list_url": "", "get_quest_timeframe": 20000000000})"),
               JsonException);
}

TEST(MissionTest, TimeframesAreMinutes) {
  const auto configuration =
      Read<MissionsConfiguration>(R"({"list_url": "/missions", "get_missions_timeframe": 15})");
  EXPECT_EQ(configuration->MissionsTimeframe, TimeSpan::FromSeconds(900));
  // Fails because list_url is required; the timeframes may be missing.
  EXPECT_THROW(Read<MissionsConfiguration>("{}"), JsonException);
}

}  // namespace
}  // namespace Veltro
