/*
 * Declares the records that carry missions and quests to the client, and the settings for fetching
 * them. Mission, quest, objective and player types are only declared, so code that looks inside
 * them must include their headers.
 */
#pragma once

#include "contracts/registry/Errors.h"

namespace Veltro {

struct MissionObjectiveMembers;
struct ObjectiveCombo;
struct Player;
struct RewardsData;
namespace DataContracts::Missions {
struct Mission;
struct Quest;
}  // namespace DataContracts::Missions

// Can carry an error besides its missions, which QuestsData cannot.
struct MissionsData : ErrorableData {
  List<Ref<const DataContracts::Missions::Mission>> Missions;

  void Read(const JsonValue& json) override;
};
using IMissionsData = const MissionsData;

struct QuestsData : IJsonReadable {
  List<Ref<const DataContracts::Missions::Quest>> Quests;

  void Read(const JsonValue& json) override;
};
using IQuestsData = const QuestsData;

// Pushed when play has moved the player's missions.
struct MissionProgressPush : IJsonReadable {
  List<Ref<const MissionObjectiveMembers>> Objectives;
  Ref<const Player> User;
  Ref<const RewardsData> Rewards;
  List<Ref<const ObjectiveCombo>> ObjectiveCombos;

  void Read(const JsonValue& json) override;
};
using IMissionProgressPush = const MissionProgressPush;

struct MissionsConfiguration : IJsonReadable {
  Text ListUrl;
  // Sent as whole minutes, as is QuestTimeframe. A missing key leaves the default.
  TimeSpan MissionsTimeframe;
  Text QuestListUrl;
  TimeSpan QuestTimeframe;

  void Read(const JsonValue& json) override;
};
using IMissionsConfiguration = const MissionsConfiguration;

}  // namespace Veltro
