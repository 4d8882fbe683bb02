/*
 * Works out what jackpot notifications need beyond their stored fields: which named tier was won,
 * and the bet per line.
 */
#include "app/ingame/notifications/GameNotifications.h"

#include "app/ingame/jackpots/ITier.h"

namespace Veltro {

TierName JackpotWinNotification::TierName() const {
  using enum Veltro::TierName;
  constexpr auto names =
      NamesOf<Veltro::TierName>({{Grand, "grand"}, {Major, "major"}, {Minor, "minor"}, {Mini, "mini"}});
  const auto tier = WinningTier();
  // The name decides if it is one of the four, in any case. Otherwise the position does: a tier
  // called "gold" at position 2 is Minor, and one at position 4 is Unknown.
  if (const auto named = names.FindIgnoringCase(tier->Name().value_or(""))) return *named;
  const std::int32_t position = tier->Position();
  return position >= 0 && position <= static_cast<std::int32_t>(Mini) ? Veltro::TierName{position} : Unknown;
}

std::int64_t JackpotQualifyingNotification::LineBet() const {
  // A missing multiplier counts as 1, and one of zero gives 0 instead of a division by zero. The
  // division drops the remainder: 1000 at 30 gives 33.
  const std::int32_t multiplier = Game->BetMultiplier.value_or(1);
  return multiplier == 0 ? 0 : TotalBet / multiplier;
}

}  // namespace Veltro
