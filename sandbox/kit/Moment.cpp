/*
 * Works out from a machine's round time what is to be seen: which spin, how much is counted, which
 * reels stand and which wins are lit. Nothing is kept up to date: a Moment refers to the machine's
 * own rules and round, so it must not outlive them and is built anew for a later time.
 */
#include "sandbox/kit/Moment.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace Ferrowane {
namespace {

constexpr double LineTime = 1.1;    // for which each win is seen alone
constexpr double LitAfterward = 9;  // how long a win stays lit when nobody plays on

}  // namespace

// Before copies Stops, which is declared and so set ahead of it. The round needs at least one
// spin; without a plan its last one is shown at rest.
Moment::Moment(const Machine& machine)
    : Rules(machine.Rules()), Round(machine.Shown()), Stops(&Round.Spins.back()), Before(Stops) {
  const auto& spins = machine.Plan().Spins();
  if (spins.empty()) return;
  const double time = machine.RoundTime();
  // Spins that are over count in full. With beginnings at 0, 4 and 8 and a time of 5, Spin becomes
  // 1 and Won the win of spin 0.
  for (; Spin + 1 < spins.size() && spins[Spin + 1].Begins <= time; ++Spin) Won += Round.WinOf(Rules, Spin);
  const Schedule::Spin& spin = spins[Spin];
  Stops = &Round.Spins[Spin];
  Before = Spin == 0 ? &machine.StopsBefore() : &Round.Spins[Spin - 1];

  Time = time - spin.Begins;
  SinceStop = time - spin.Stopped;
  SinceCounted = time - spin.Counted;
  Win = Round.WinOf(Rules, Spin);
  const double share = std::clamp(SinceStop / (spin.Counted - spin.Stopped), 0., 1.);
  Won += static_cast<std::int64_t>(static_cast<double>(Win) * share);
  IsTurning = SinceStop < 0;
  const int reels = static_cast<int>(Rules.Reels.size());
  while (Standing < reels && spin.Begins + Schedule::StopOf(Standing) <= time) ++Standing;
  if (machine.IsPlaying()) FreeSpin = static_cast<int>(Spin);
  const bool jackpotBegan = Round.Jackpot && time >= machine.Plan().JackpotBegins();
  if (jackpotBegan) Won += machine.JackpotWin();
  if (jackpotBegan && machine.IsPlaying()) Jackpot = Rules.JackpotOf(Round.Spins[0], Round.Stake);
  IsLit = !IsTurning && !Jackpot && Win > 0 && SinceCounted < LitAfterward;
  if (!IsLit) return;

  Lit = Rules.WinsOf(*Stops);
  // At 3.6 seconds after the stop, alone is 2.5 and the index 2, which among two wins is the first
  // again.
  const double alone = SinceStop - LineTime;
  if (alone > 0) Lit = {Lit[static_cast<std::size_t>(alone / LineTime) % Lit.size()]};
}

bool Moment::IsTense(int reel) const {
  if (Spin > 0) return false;  // free spins bring neither
  const auto countBefore = [reel](const std::set<Place>& places) {
    return std::ranges::count_if(places, [reel](Place place) { return place.Reel < reel; });
  };
  const auto& free = Rules.Free;
  // With a Count of 3, two of the symbols must lie to the left, and this reel must carry one too.
  const bool bringsFreeSpins = free && std::ranges::count(Rules.Reels[reel], free->Symbol) > 0 &&
                               countBefore(Rules.PlacesOf(free->Symbol, *Stops)) == free->Count - 1;
  const auto& jackpot = Rules.Jackpot;
  // Reel 3 is tense when three jackpot places lie before it and a fourth changes the tier.
  const bool bringsJackpot = jackpot && Round.Stake >= jackpot->Stake &&
                             jackpot->Tiers[reel + 1] != jackpot->Tiers[reel] &&
                             countBefore(Rules.JackpotPlacesOf(*Stops)) == reel;
  return bringsFreeSpins || bringsJackpot;
}

double Moment::Beat() const { return std::sin(SinceStop * std::numbers::pi * 2 / LineTime); }

}  // namespace Ferrowane
