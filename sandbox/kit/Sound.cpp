/*
 * Turns what is seen of a machine into calls to its mixer. Follow takes the present Moment and
 * compares it with what the last call left in the fields: a rise in stopped reels or counted wins
 * strikes a short sound, while loops, the counting and the tune are steered anew at each call.
 */
#include "sandbox/kit/Sound.h"

#include "sandbox/kit/Moment.h"

namespace Ferrowane {
namespace {

std::filesystem::path FolderOf(const Machine& machine, int place) {
  return boost::json::value_to<std::string>(machine.Configuration().at("paths").at(place));
}

}  // namespace

Sound::Sound(const Machine& machine) : mixer_({FolderOf(machine, 0), FolderOf(machine, 2)}) {}

void Sound::Follow(const Machine& machine) {
  mixer_.SetLoudness(machine.IsMuted() ? 0 : machine.Volume());
  mixer_.Pause(machine.IsPaused());

  const Moment moment(machine);
  const bool turns = moment.Time > 0 && moment.Standing < std::ssize(moment.Rules.Reels);
  mixer_.Loop("reels", turns ? 1 : 0);
  if (moment.Standing > standing_) {
    mixer_.Strike(moment.IsTense(moment.Standing - 1) ? "stopHigh" : "stop");
  }
  standing_ = moment.Standing;

  const bool isCounted = moment.SinceCounted >= 0;
  const bool isCounting = moment.Win > 0 && !moment.IsTurning && !isCounted;
  mixer_.Sustain("count", isCounting);
  // The sum stays at 1 from the end of spin 0 until spin 1 is counted, so no win is struck twice.
  const std::size_t sums = moment.Spin + (isCounted ? 1 : 0);
  if (sums > sums_ && moment.Round.WinOf(moment.Rules, sums - 1) > 0) mixer_.Strike("counted");
  sums_ = sums;

  // Free spins are announced before the first one, and what they have won behind the last.
  const bool isAnnounced = machine.IsPlaying() && moment.FreeSpins() > 0 && isCounted && !moment.Jackpot;
  // SinceCounted is negative before the win is counted, which passes here too, so the fanfare
  // needn't wait for that.
  const bool isBig =
      (moment.IsBigWin() && moment.SinceCounted < 1) || (isAnnounced && moment.Spin == moment.FreeSpins() &&
                                                         moment.Won >= Schedule::BigWin * moment.Round.Stake);
  std::string tune;
  if (moment.Jackpot && machine.JackpotWin() > 0) {
    tune = "jackpot" + std::to_string(moment.Jackpot);
  } else if (isAnnounced && moment.Spin == 0) {
    tune = "freeSpins";
  } else if (isBig) {
    tune = "fanfare";
  } else if (!moment.IsTurning) {
    tune = tune_;  // it may outlast what it was played for
  }
  if (tune != tune_) mixer_.Sustain(tune_, false);
  tune_ = tune;
  // Repeating this doesn't start the tune again. Once it has run out, the answer is false and the
  // music comes back.
  const bool rings = mixer_.Sustain(tune_, true);
  mixer_.Loop("music", isCounting || rings ? .3f : 1);
}

}  // namespace Ferrowane
