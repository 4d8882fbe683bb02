/*
 * Turns mission records into rows for a list and sorts them. InitializeMissionList picks one
 * objective for each row and, given a host, lets MarkCurrentGame flag the rows of the running
 * game. OrderMissions sorts by those flags, so they must be up to date before it is called. No
 * state is kept between calls.
 */
#include "app/competitions/missions/ActiveObjective.h"

#include <algorithm>
#include <tuple>

#include "app/competitions/missions/Objective.h"
#include "games/catalogue/IGameSession.h"
#include "games/kit/host/IPavexModel.h"
#include "games/locale/ILocaleModel.h"

namespace Veltro {
namespace {

// A mission without game ids is current as soon as some game runs. Otherwise gameId alone decides,
// which is the first of the ids: with "5" and "123" named and game 123 running, the answer is
// false.
bool IsOfCurrentGame(const IPavexModel& games, const DataContracts::Missions::Mission& mission,
                     std::string_view gameId) {
  const bool isOfAnyGame = !mission.GameIds || mission.GameIds->empty();
  return isOfAnyGame ? PavexModelExtension::IsGameRunning(games)
                     : PavexModelExtension::IsCurrentGame(games, gameId);
}

}  // namespace

std::int64_t CoinsOf(const Ref<IReward>& reward) {
  const auto amount = dynamic_pointer_cast<IRewardOf<std::int64_t>>(reward);
  return amount && amount->Type == RewardType::Coins ? amount->Value : 0;
}

std::string LocalisedDescription(const Text& description, const Norvik::ILocaleModel& locale) {
  constexpr std::size_t FewestLanguages = 3;  // with fewer parts, a comma is just that
  const std::string all = description.value_or("");
  const auto parts = Split(all, ',');
  // Both limits must be met before one part is picked: "Win 2,000" has two parts and stays whole,
  // as do three parts where four languages are supported. The first limit also ensures that
  // parts[2] exists.
  if (parts.size() < FewestLanguages || parts.size() < locale.SupportedLanguages().size()) return all;
  const auto language = locale.Language();
  if (language == Lumen::SystemLanguage::ChineseSimplified) return std::string(parts[1]);
  return std::string(parts[language == Lumen::SystemLanguage::ChineseTraditional ? 2 : 0]);
}

std::vector<ActiveObjective> MissionsObjectiveHelper::InitializeMissionList(
    const List<Ref<DataContracts::Missions::IMission>>& missions, const IPavexModel* pavexModel) {
  std::vector<ActiveObjective> rows;
  if (!missions) return rows;
  for (const auto& mission : *missions) {
    if (!mission->Objectives) continue;
    const auto objective = std::ranges::find_if(
        *mission->Objectives, [](const auto& candidate) { return ObjectivePredicate(*candidate); });
    if (objective == mission->Objectives->end()) continue;
    ActiveObjective& row = rows.emplace_back();
    if (mission->GameIds && !mission->GameIds->empty()) row.GameId = mission->GameIds->front().value_or("");
    row.Progress = CalculateMissionItemProgress(**objective);
    row.Objective = *objective;
    row.Status = (*objective)->Status;
    row.Mission = mission;
  }
  if (pavexModel) MarkCurrentGame(rows, *pavexModel);
  return rows;
}

void MissionsObjectiveHelper::MarkCurrentGame(std::vector<ActiveObjective>& activeObjectives,
                                              const IPavexModel& pavexModel) {
  for (ActiveObjective& row : activeObjectives) {
    // Reads the mission through the row, so each row must carry one, as those of
    // InitializeMissionList do.
    row.IsCurrentGame = IsOfCurrentGame(pavexModel, *row.Mission, row.GameId);
  }
}

std::vector<ActiveObjective> MissionsObjectiveHelper::OrderMissions(
    std::vector<ActiveObjective> activeObjectives) {
  // True sorts above false and larger tuples go first, so progress only decides between rows equal
  // in both flags: one in progress at .1 still precedes a completed one at 1. Ties keep the order
  // they came in.
  std::ranges::stable_sort(activeObjectives, std::greater(), [](const ActiveObjective& row) {
    return std::tuple(row.IsCurrentGame, row.Status == MissionObjectiveStatusType::InProgress, row.Progress);
  });
  return activeObjectives;
}

float MissionsObjectiveHelper::CalculateMissionItemProgress(IMissionObjective& objective) {
  if (objective.Status == MissionObjectiveStatusType::Completed) return 1;
  if (objective.Status != MissionObjectiveStatusType::InProgress) return 0;
  // Only the first target is measured; an objective without one counts as not begun.
  if (!objective.Targets || objective.Targets->empty()) return 0;
  return Missions::Extensions::Progress(*objective.Targets->front());
}

bool MissionsObjectiveHelper::ObjectivePredicate(IMissionObjective& objective) {
  return objective.Status != MissionObjectiveStatusType::Unknown;
}

bool PavexModelExtension::IsGameRunning(const IPavexModel& pavexModel) {
  const auto session = pavexModel.CurrentGameSession();
  const auto tile = session ? session->GameTile() : nullptr;
  return tile && tile->Game;
}

bool PavexModelExtension::IsCurrentGame(const IPavexModel& pavexModel, std::string_view gameId) {
  // IsGameRunning has to come first, since the chain after it dereferences session, tile and game.
  // Text that is no number matches no game.
  return IsGameRunning(pavexModel) &&
         ParseInteger<std::int32_t>(gameId) == pavexModel.CurrentGameSession()->GameTile()->Game->GameId;
}

}  // namespace Veltro
