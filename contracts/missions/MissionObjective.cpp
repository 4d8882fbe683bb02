/*
 * Fills objectives, their targets and limits, and combos from JSON. Words become enumerators
 * through the tables below, and a missing optional key leaves the member's default in place.
 * MissionObjective and PlwMissionObjective fill the same base struct, but the first reads all of
 * its parts and the second only some.
 */
#include "contracts/missions/MissionObjective.h"

#include "base/Format.h"
#include "contracts/player/Requirement.h"
#include "contracts/rewards/Reward.h"

namespace Veltro {
namespace {

// Words must match exactly: "completed" is known, while "Completed" reads as Unknown.
constexpr auto StatusNames =
    NamesOf<MissionObjectiveStatusType>({{MissionObjectiveStatusType::NotStarted, "not_started"},
                                         {MissionObjectiveStatusType::InProgress, "in_progress"},
                                         {MissionObjectiveStatusType::Completed, "completed"}});
constexpr auto LimitNames =
    NamesOf<MissionObjectiveLimitType>({{MissionObjectiveLimitType::SpinCount, "spin_count"}});
constexpr auto TargetNames =
    NamesOf<MissionObjectiveTargetType>({{MissionObjectiveTargetType::Incremental, "incremental"}});

// It is the last part of the instance's id: "17/204/5/1203".
std::int64_t TemplateIdOf(std::string_view instanceId) {
  // In "17/204/5/1203" the last slash is at index 8, so parsing starts at 9. Without a slash rfind
  // gives npos, and adding 1 wraps round to 0, so the whole id is parsed.
  const auto id = ParseInteger(instanceId.substr(instanceId.rfind('/') + 1));
  if (!id) throw FormatException(Format("No template id ends the objective's id {0}", instanceId));
  return *id;
}

// The number passes through an integer before it becomes a float. A missing key leaves the field
// as it was.
void ReadPercentage(const JsonValue& json, std::string_view key, float& field) {
  if (const auto value = json.Find(key)) field = static_cast<float>(value->AsLong());
}

}  // namespace

void MissionObjectiveTarget::Read(const JsonValue& json) {
  Optional(json, "type", Type, TargetNames);
  Optional(json, "value", Value);
  Optional(json, "target_value", TargetValue);
}

void MissionObjectiveLimit::Read(const JsonValue& json) {
  Optional(json, "type", Type, LimitNames);
  Optional(json, "limit_value", LimitValue);
  Optional(json, "value", Value);
  Optional(json, "reached", Reached);
}

void MissionObjective::Read(const JsonValue& json) {
  Optional(json, "instance_id", InstanceId);
  // An unset or empty id leaves TemplateId at 0. Without the check an empty one would throw, as it
  // has no number at its end.
  if (InstanceId && !InstanceId->empty()) TemplateId = TemplateIdOf(*InstanceId);
  Optional(json, "status", Status, StatusNames);
  // A value that is not an array leaves the list unset, and a null entry still counts as an item.
  EachItem<MissionObjectiveTarget>(json, "targets", Targets, Absent::AlsoNoArray);
  EachItem<MissionObjectiveLimit>(json, "limits", Limits, Absent::AlsoNoArray);
  // Zeros are dropped and the order is kept: [0, 12, 0, 7] gives 12 and 7.
  EachKnownItem(json, "game_ids", GameIds, &JsonValue::AsInt, Absent::AlsoNoArray);
  EachKnownItem(json, "conditions", Conditions, &RequirementsFactory::Create, Absent::AlsoNoArray);
  EachKnownItem(json, "rewards", Rewards, &Reward::Create, Absent::AlsoNoArray);
  Optional(json, "name", Name);
  Optional(json, "description", Description);
  Optional(json, "type", Type, MissionObjectiveTypeResolver);
  Optional(json, "difficulty_label", Difficulty);
  Flag(json, "opted_in", OptedIn);
}

void PlwMissionObjectiveTarget::Read(const JsonValue& json) {
  Optional(json, "type", Type, TargetNames);
  Optional(json, "value", Value);
  ReadPercentage(json, "percent", Percentage);
  ReadPercentage(json, "percent_was", PercentageWas);
  Optional(json, "target_value", TargetValue);
}

// Limits, Conditions and Rewards stay unset here, and TemplateId stays 0 because the instance id
// is stored without being taken apart.
void PlwMissionObjective::Read(const JsonValue& json) {
  Optional(json, "instance_id", InstanceId);
  Optional(json, "status", Status, StatusNames);
  EachItem<PlwMissionObjectiveTarget>(json, "targets", Targets, Absent::AlsoNoArray);
  Optional(json, "name", Name);
  Optional(json, "description", Description);
}

void ObjectiveCombo::Read(const JsonValue& json) {
  Optional(json, "instance_id", InstanceId);
  // Combos send the template id under a key of its own, so nothing is parsed out of the instance
  // id.
  Optional(json, "template_id", TemplateId);
  Optional(json, "name", Name);
  Optional(json, "title", Title);
  Optional(json, "status", Status, StatusNames);
  EachKnownItem(json, "rewards", Rewards, &Reward::Create);
}

}  // namespace Veltro
