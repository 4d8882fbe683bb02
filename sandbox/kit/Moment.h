#pragma once

#include <cstdint>
#include <vector>

#include "sandbox/kit/Machine.h"

namespace Ferrowane {

// What of a machine's round is to be seen now.
struct Moment {
  explicit Moment(const Machine& machine);

  bool IsBigWin() const { return IsLit && Win >= Schedule::BigWin * Round.Stake; }
  std::size_t FreeSpins() const { return Round.Spins.size() - 1; }
  // From -1 to 1 and back, for what pulses.
  double Beat() const;

  const Game& Rules;
  const Ferrowane::Round& Round;
  std::size_t Spin = 0;  // of the round
  const Ferrowane::Stops* Stops;
  const Ferrowane::Stops* Before;  // where the reels stood until then

  double Time = 0;          // since the spin began
  double SinceStop = 0;     // since all reels stand; before it, less than 0
  double SinceCounted = 0;  // the same for its win
  std::int64_t Win = 0;     // of the spin
  std::int64_t Won = 0;     // of the round, as far as it is counted
  bool IsTurning = false;
  bool IsLit = false;
  std::vector<Ferrowane::Win> Lit;  // first all wins at once, then one after the other
  bool IsJackpot = false;           // which is all there is to be seen then
};

}  // namespace Ferrowane
