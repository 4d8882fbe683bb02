#pragma once

#include "contracts/missions/MissionObjective.h"

namespace Veltro {

enum class GameAssignmentType : std::int32_t { Unknown, All, List };

namespace Missions {

enum class ContributionType : std::int32_t { Unknown, Individual, Group };

}  // namespace Missions

inline constexpr auto ContributionTypeCreator = NamesOf<Missions::ContributionType>(
    {{Missions::ContributionType::Individual, "individual"}, {Missions::ContributionType::Group, "group"}});

struct MissionReplayability : IJsonReadable {
  bool IsEnabled = false;
  std::int32_t Limit = 0;
  std::int32_t Current = 0;

  void Read(const JsonValue& json) override;
};
using IMissionReplayability = const MissionReplayability;

namespace DataContracts::Missions {

// What completing that many of a mission's objectives pays.
struct ObjectiveCountReward : IJsonReadable {
  std::int32_t Count = 0;
  List<Ref<const Reward>> Rewards;

  void Read(const JsonValue& json) override;
};
using IObjectiveCountReward = const ObjectiveCountReward;

struct Mission : IJsonReadable {
  std::int32_t Id = 0;
  Text InstanceId;
  std::int32_t TemplateId = 0;
  Text TemplateName;
  Text TemplateDescription;
  Text ProgressionType;
  Text Name;
  Text Status;  // in the words of an objective's status
  Text DisplayType;
  Text AssetId;
  Text ImageUrl;
  bool HideTimer = false;
  std::int32_t MaxOptedInObjectives = 0;
  // Sent as seconds that may have a fraction: 90.5 becomes 90500 milliseconds.
  TimeSpan TimeLeft;
  DateTime StartTime;
  // Stays a default DateTime when the key is missing, so test for that before comparing it with
  // the present time.
  DateTime EndTime;
  GameAssignmentType GameAssignment = GameAssignmentType::Unknown;
  // Texts here but integers in MissionObjective, so the two lists cannot be compared directly.
  List<Text> GameIds;
  List<Ref<IMissionObjective>> Objectives;
  List<Ref<const Reward>> Rewards;
  List<Ref<IObjectiveCountReward>> ObjectiveCountRewards;
  // Spelled out from Veltro because a plain Missions would find DataContracts::Missions here,
  // which has no such type.
  Veltro::Missions::ContributionType ContributionType = Veltro::Missions::ContributionType::Unknown;
  Ref<IMissionReplayability> Replayability;
  List<Ref<IObjectiveCombo>> ObjectiveCombos;

  void Read(const JsonValue& json) override;
};
using IMission = const Mission;

// A set of missions that belong together.
struct Quest : IJsonReadable {
  Text InstanceId;
  Text Name;
  Text Description;
  TimeSpan TimeLeft;
  DateTime StartTime;
  DateTime EndTime;
  Text Status;  // in the words of an objective's status
  // Unset, not empty, when the JSON holds something other than an array.
  List<Ref<IMission>> Missions;

  void Read(const JsonValue& json) override;
};
using IQuest = const Quest;

}  // namespace DataContracts::Missions
}  // namespace Veltro
