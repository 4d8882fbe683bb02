/*
 * Fills missions and quests from JSON. A quest reads each of its missions through Mission::Read,
 * which in turn reads the objectives, rewards and replay limits. The start and end times of both
 * go through ReadTime as points in Unix time, while the time left is a length in seconds.
 */
#include "contracts/missions/Mission.h"

#include "contracts/rewards/Reward.h"

namespace Veltro {
namespace {

// One that had to be cut would pass as good, and the mission would end at some odd moment.
void ReadTime(const JsonValue& json, std::string_view key, DateTime& field) {
  const auto value = json.Find(key);
  // An absent key leaves the field as it was and is no error.
  if (!value) return;
  field = value->AsUnixTime();
  // A time that DateTime can't hold comes back with other seconds than went in, and this
  // comparison is how that is noticed. It needs both readings of the same value.
  if (field.UnixSeconds() != value->AsLong()) throw JsonException("A mission's time is out of range");
}

}  // namespace

void MissionReplayability::Read(const JsonValue& json) {
  Optional(json, "enabled", IsEnabled);
  Optional(json, "limit", Limit);
  Optional(json, "current", Current);
}

namespace DataContracts::Missions {

void ObjectiveCountReward::Read(const JsonValue& json) {
  Optional(json, "count", Count);
  EachKnownItem(json, "rewards", Rewards, &Reward::Create, Absent::AlsoNoArray);
}

void Mission::Read(const JsonValue& json) {
  // Only these two words are known for game_assignment; a new GameAssignmentType needs its name
  // added here.
  static constexpr auto AssignmentNames =
      NamesOf<GameAssignmentType>({{GameAssignmentType::All, "all"}, {GameAssignmentType::List, "list"}});
  Optional(json, "id", Id);
  Optional(json, "instance_id", InstanceId);
  Optional(json, "template_id", TemplateId);
  Optional(json, "template_name", TemplateName);
  Optional(json, "template_description", TemplateDescription);
  Optional(json, "progression_type", ProgressionType);
  Optional(json, "name", Name);
  Optional(json, "status", Status);
  Optional(json, "display_type", DisplayType);
  Optional(json, "asset_id", AssetId);
  Optional(json, "image_url", ImageUrl);
  Flag(json, "hide_timer", HideTimer);
  Optional(json, "max_opted_in_objectives", MaxOptedInObjectives);
  // Read as a double, so a part of a second still reaches ToTimeSpan. An absent key leaves
  // TimeLeft unchanged.
  if (const auto seconds = json.Find("time_left")) TimeLeft = ToTimeSpan(seconds->AsDouble());
  ReadTime(json, "start_time", StartTime);
  ReadTime(json, "end_time", EndTime);
  Optional(json, "game_assignment", GameAssignment, AssignmentNames);
  EachItemBy(json, "game_ids", GameIds, &JsonValue::AsText, Absent::AlsoNoArray);
  EachItem<MissionObjective>(json, "objectives", Objectives, Absent::AlsoNoArray);
  EachKnownItem(json, "rewards", Rewards, &Reward::Create, Absent::AlsoNoArray);
  EachItem<ObjectiveCountReward>(json, "objective_count_rewards", ObjectiveCountRewards, Absent::AlsoNoArray);
  Optional(json, "contribution_type", ContributionType, ContributionTypeCreator);
  Nested<MissionReplayability>(json, "replayable", Replayability);
  EachItem<ObjectiveCombo>(json, "objective_combos", ObjectiveCombos, Absent::AlsoNoArray);
}

void Quest::Read(const JsonValue& json) {
  Optional(json, "instance_id", InstanceId);
  Optional(json, "name", Name);
  Optional(json, "description", Description);
  if (const auto seconds = json.Find("time_left")) TimeLeft = ToTimeSpan(seconds->AsDouble());
  // A quest's times get the same check, so one out of range throws the message about a mission's
  // time.
  ReadTime(json, "start_time", StartTime);
  ReadTime(json, "end_time", EndTime);
  Optional(json, "status", Status);
  EachItem<Mission>(json, "missions", Missions, Absent::AlsoNoArray);
}

}  // namespace DataContracts::Missions
}  // namespace Veltro
