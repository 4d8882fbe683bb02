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
  // Whether that reel can bring free spins or a jackpot when it stops, which the player hopes for then.
  bool IsTense(int reel) const;
  // From -1 to 1 and back, for what pulses.
  double Beat() const;

  const Game& Rules;
  const Ferrowane::Round& Round;
  std::size_t Spin = 0;  // of the round
  int FreeSpin = 0;      // the present one, from 1, or 0
  const Ferrowane::Stops* Stops;
  const Ferrowane::Stops* Before;  // where the reels stood until then

  double Time = 0;          // since the spin began
  double SinceStop = 0;     // since all reels stand; before it, less than 0
  double SinceCounted = 0;  // the same for its win
  std::int64_t Win = 0;     // of the spin
  std::int64_t Won = 0;     // of the round, as far as it is counted
  int Standing = 0;         // reels that have stopped
  bool IsTurning = false;   // some of them, or they still swing
  bool IsLit = false;
  std::vector<Ferrowane::Win> Lit;  // first all wins at once, then one after the other
  int Jackpot = 0;                  // the tier that is all there is to be seen, or 0
};

}  // namespace Ferrowane
