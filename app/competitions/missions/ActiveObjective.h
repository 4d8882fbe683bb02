#pragma once

#include <string>
#include <vector>

#include "contracts/missions/Mission.h"
#include "contracts/rewards/Reward.h"

namespace Veltro {

class IPavexModel;
namespace Norvik {
class ILocaleModel;
}

// A row of a list of missions: what the player has to do next in one of them.
struct ActiveObjective {
  std::string GameId;  // the mission's first game; empty where it names none
  bool IsCurrentGame = false;
  float Progress = 0;  // 1 at the target, and more beyond it
  Ref<IMissionObjective> Objective = {};
  MissionObjectiveStatusType Status = MissionObjectiveStatusType::Unknown;
  Ref<DataContracts::Missions::IMission> Mission = {};
};

std::int64_t CoinsOf(const Ref<IReward>& reward);  // 0 for anything else

// The backend sends one text with all languages, parted by commas.
std::string LocalisedDescription(const Text& description, const Norvik::ILocaleModel& locale);

struct MissionsObjectiveHelper {
  // A row for each mission that has something to do. Without the host of games, none is of the current game.
  static std::vector<ActiveObjective> InitializeMissionList(
      const List<Ref<DataContracts::Missions::IMission>>& missions, const IPavexModel* pavexModel);

  static void MarkCurrentGame(std::vector<ActiveObjective>& activeObjectives, const IPavexModel& pavexModel);
  // Those of the current game first, then those in progress, then by progress.
  static std::vector<ActiveObjective> OrderMissions(std::vector<ActiveObjective> activeObjectives);

  static float CalculateMissionItemProgress(IMissionObjective& objective);
  static bool ObjectivePredicate(IMissionObjective& objective);  // whether it may stand in a row
};

struct PavexModelExtension {
  static bool IsGameRunning(const IPavexModel& pavexModel);
  static bool IsCurrentGame(const IPavexModel& pavexModel, std::string_view gameId);
};

}  // namespace Veltro
