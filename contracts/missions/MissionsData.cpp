/*
 * Reads the answers that list missions and quests, the push that reports progress, and the
 * configuration of both lists. Lists given as something other than an array are left unset and do
 * not fail the read.
 */
#include "contracts/missions/MissionsData.h"

#include "contracts/missions/Mission.h"
#include "contracts/rewards/UncollectedReward.h"

namespace Veltro {
namespace {

void ReadMinutes(const JsonValue& json, std::string_view key, TimeSpan& field) {
  const auto minutes = json.Find(key);
  // Multiplying as double avoids integer overflow on huge values and leaves the range check to
  // ToTimeSpan. 15 minutes become 900 seconds.
  if (minutes) field = ToTimeSpan(60 * static_cast<double>(minutes->AsLong()));
}

}  // namespace

void MissionsData::Read(const JsonValue& json) {
  // Fills the inherited error members, which the line below does not touch.
  ErrorableData::Read(json);
  EachItem<DataContracts::Missions::Mission>(json, "missions", Missions, Absent::AlsoNoArray);
}

void QuestsData::Read(const JsonValue& json) {
  EachItem<DataContracts::Missions::Quest>(json, "quests", Quests, Absent::AlsoNoArray);
}

void MissionProgressPush::Read(const JsonValue& json) {
  // Read as full MissionObjectives, so a malformed instance id throws here too.
  EachItem<MissionObjective>(json, "objectives", Objectives, Absent::AlsoNoArray);
  Nested<Player>(json, "user", User);
  Nested<RewardsData>(json, "rewards", Rewards);
  EachItem<ObjectiveCombo>(json, "objective_combos", ObjectiveCombos, Absent::AlsoNoArray);
}

void MissionsConfiguration::Read(const JsonValue& json) {
  Required(json, "list_url", ListUrl);
  ReadMinutes(json, "get_missions_timeframe", MissionsTimeframe);
  Optional(json, "quest_list_url", QuestListUrl);
  ReadMinutes(json, "get_quest_timeframe", QuestTimeframe);
}

}  // namespace Veltro
