/*
 * Holds one tournament for each template and passes on to it what the backend says about times,
 * games and groups. Init matches the tournaments to the session's templates and then applies the
 * catalogue, which assigns them to games. Later answers update the tournaments they list and
 * disqualify those they should have listed but did not. Records for unknown templates are ignored
 * throughout.
 */
#include "app/competitions/tournaments/TournamentsManager.h"

#include <set>

#include "contracts/games/GameConfiguration.h"
#include "contracts/player/Player.h"

namespace Veltro {

std::int32_t TournamentsManager::GetId(const ITournament& tournament) const {
  return dynamic_cast<const Tournament&>(tournament).TemplateId();
}

void TournamentsManager::Init(const List<Ref<ITournamentTemplate>>& templates,
                              const Ref<IGamesConfiguration>& games, const Ref<IPlayer>& user) {
  const Text account = user ? user->PlatformAccountId : Text();
  // Checked before anything is touched, so a refused call leaves the tournaments as they were and
  // raises no event.
  if (!account || account->empty()) throw ArgumentException("Invalid user: ");

  updated_.clear();
  std::vector<Ref<ITournament>> added;
  // Starts with all the present tournaments. Each one whose template is listed again is struck
  // off, and what remains has to go.
  std::vector<Ref<Tournament>> removed = tournaments_;
  for (const auto& each : *templates) {
    if (!each) continue;
    if (const auto known = Find(each->TemplateId)) {
      known->UpdateTemplate(each);
      updated_.push_back(known);
      std::erase(removed, known);
    } else {
      // Goes into tournaments_ at once, so a template id that is listed twice finds the first
      // tournament instead of making a second.
      added.push_back(tournaments_.emplace_back(MakeRef<Tournament>(time_, each, calls_)));
    }
  }
  for (const auto& each : removed) {
    std::erase(tournaments_, each);
    each->Dispose();
  }

  // Both lists are settled by now, so listeners that ask for the items see the new set.
  if (!added.empty()) TournamentsAdded.Raise(added);
  if (!removed.empty()) TournamentsRemoved.Raise({removed.begin(), removed.end()});
  // Without a catalogue this returns at once, and the tournaments noted in updated_ wait for the
  // next one.
  Update(games);
}

void TournamentsManager::Update(const Ref<IGamesConfiguration>& games) {
  if (!games) return;
  std::set<std::pair<std::int32_t, std::int32_t>> listed;  // game and template
  for (const auto& game : *games->Games) {
    if (!game || !game->TournamentsTemplateId) continue;
    for (const std::int32_t id : *game->TournamentsTemplateId) {
      const auto tournament = Find(id);
      if (!tournament) continue;
      listed.emplace(game->GameId, id);
      tournament->AssignToGame(game);
      // Noted once for each game, so a tournament can appear several times in the event.
      updated_.push_back(tournament);
    }
  }
  // Walks over a copy, because listeners to a removed game may change the list of tournaments.
  for (const auto& tournament : std::vector(tournaments_)) {
    for (const auto& game : tournament->AssignedGames()) {
      if (listed.contains({game->GameId, tournament->TemplateId()})) continue;
      tournament->RemoveFromGame(game->GameId);
      updated_.push_back(tournament);
    }
  }
  // Emptied before the event is raised, so a listener that brings in another catalogue starts with
  // a fresh list.
  if (!updated_.empty()) Updated.Raise(std::exchange(updated_, {}));
}

// A null list changes nothing, while an empty one disqualifies every tournament that the game and
// the templates select.
void TournamentsManager::Update(const List<Ref<ITournamentData>>& updates,
                                std::optional<std::int32_t> currentGameId,
                                const List<std::int32_t>& templateIds) {
  if (!updates) return;
  const auto isAskedFor = [&](const Ref<Tournament>& each) {
    return !templateIds || templateIds->empty() ||
           std::ranges::find(*templateIds, each->TemplateId()) != templateIds->end();
  };
  std::vector<Ref<Tournament>> missing = tournaments_;
  // Leaves those that the answer had to list. Asked about game 101, a tournament not assigned to
  // it cannot be missing.
  std::erase_if(missing, [&](const Ref<Tournament>& each) {
    return !isAskedFor(each) || (currentGameId && !each->IsAssignedTo(*currentGameId));
  });
  std::vector<Ref<ITournament>> updated;
  for (const auto& update : *updates) {
    const auto tournament = update && update->Template ? Find(update->Template->TemplateId) : nullptr;
    if (!tournament) continue;
    std::erase(missing, tournament);
    updated.push_back(tournament);
    tournament->Update(update);
  }
  for (const auto& tournament : missing) tournament->Disqualify();
  if (!updated.empty()) Updated.Raise(updated);
}

// Entries about other templates are passed over. If none fits, the tournament is disqualified, and
// Updated is raised in either case.
void TournamentsManager::UpdateSingle(const List<Ref<ITournamentData>>& updates, std::int32_t templateId) {
  const auto tournament = Find(templateId);
  if (!tournament || !updates) return;
  const auto update = std::ranges::find_if(*updates, [templateId](const Ref<ITournamentData>& each) {
    return each && each->Template && each->Template->TemplateId == templateId;
  });
  if (update == updates->end()) {
    tournament->Disqualify();
  } else {
    tournament->Update(*update);
  }
  Updated.Raise({tournament});
}

void TournamentsManager::UpdateGroups(std::int32_t templateId, const List<Ref<IGroup>>& groups) {
  if (const auto tournament = Find(templateId)) tournament->UpdateGroups(groups);
}

void TournamentsManager::ForgetPlayer() {
  wins_->Clear();
  // An empty list is needed here, since a null one would leave the groups in place. The
  // tournaments themselves stay.
  for (const auto& tournament : std::vector(tournaments_)) tournament->UpdateGroups(EmptyList());
}

Ref<Tournament> TournamentsManager::Find(std::int32_t templateId) const {
  const auto found =
      std::ranges::find(tournaments_, templateId, [](const auto& each) { return each->TemplateId(); });
  return found == tournaments_.end() ? nullptr : *found;
}

}  // namespace Veltro
