#include "sandbox/kit/Moment.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace Ferrowane {
namespace {

constexpr double LineTime = 1.1;    // for which each win is seen alone
constexpr double LitAfterward = 9;  // how long a win stays lit when nobody plays on

}  // namespace

Moment::Moment(const Machine& machine)
    : Rules(machine.Rules()), Round(machine.Shown()), Stops(&Round.Spins.back()), Before(Stops) {
  const auto& spins = machine.Plan().Spins();
  if (spins.empty()) return;
  const double time = machine.RoundTime();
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
  const bool jackpotBegan = Round.Jackpot && time >= machine.Plan().JackpotBegins();
  if (jackpotBegan) Won += machine.JackpotWin();
  IsJackpot = jackpotBegan && machine.IsPlaying();
  IsLit = !IsTurning && !IsJackpot && Win > 0 && SinceCounted < LitAfterward;
  if (!IsLit) return;

  Lit = Rules.WinsOf(*Stops);
  const double alone = SinceStop - LineTime;
  if (alone > 0) Lit = {Lit[static_cast<std::size_t>(alone / LineTime) % Lit.size()]};
}

double Moment::Beat() const { return std::sin(SinceStop * std::numbers::pi * 2 / LineTime); }

}  // namespace Ferrowane
