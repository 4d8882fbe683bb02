/*
 * Keeps wins apart by their id and tells listeners which of the given ones were new.
 */
#include "app/competitions/tournaments/WinCollection.h"

namespace Veltro {

bool WinCollection::TryAdd(const Ref<ITournamentWin>& win) {
  const std::size_t before = wins_.size();
  AddAll({win});
  return wins_.size() > before;
}

void WinCollection::AddAll(const std::vector<Ref<ITournamentWin>>& wins) {
  std::vector<Ref<ITournamentWin>> added;
  for (const auto& win : wins) {
    const auto isSame = [&](const auto& held) { return held->TournamentWinId == win->TournamentWinId; };
    if (!win || std::ranges::any_of(wins_, isSame)) continue;
    // Stored at once, so a second win with the same id in one batch is dropped too.
    wins_.push_back(win);
    added.push_back(win);
  }
  if (!added.empty()) ConsumablesAdded.Raise(added);
}

}  // namespace Veltro
