/*
 * Declares a list of wins that grows through TryAdd or AddAll and is emptied by Clear.
 */
#pragma once

#include "base/Event.h"
#include "contracts/tournaments/Tournament.h"
#include "core/utilities/Collections.h"

namespace Veltro {

// The tournaments that the player has won, each once.
class WinCollection final : public IConsumableCollection<Ref<ITournamentWin>> {
 public:
  // Raised once per AddAll, with the new wins only, and not at all if there are none.
  Event<std::vector<Ref<ITournamentWin>>> ConsumablesAdded;

  std::vector<Ref<ITournamentWin>> Items() const override { return wins_; }
  bool TryAdd(const Ref<ITournamentWin>& win) override;
  void AddAll(const std::vector<Ref<ITournamentWin>>& wins) override;
  void Clear() { wins_.clear(); }

 private:
  std::vector<Ref<ITournamentWin>> wins_;
};

}  // namespace Veltro
