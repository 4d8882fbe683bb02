/*
 * Turns a tier's jumps in value into a count from a start value to the current one. Update sets
 * the start and the range, and Tick places the shown value within them by progress. Single-player
 * types skip this and show the current value at once.
 */
#include "app/ingame/jackpots/JackpotTierDecorator.h"

#include <algorithm>
#include <array>
#include <cmath>

#include "app/ingame/jackpots/JackpotGame.h"

namespace Veltro {

JackpotTierDecorator::JackpotTierDecorator(Ref<Jackpots::ITier> tier,
                                           std::int32_t jackpotInitialAmountPercents)
    : initialPercents_(std::clamp(jackpotInitialAmountPercents, 0, 100)),
      isTickable_(!JackpotGame::IsSinglePlayerJackpot(tier->Type())) {
  Update(std::move(tier));
}

std::string JackpotTierDecorator::JackpotType() const {
  static constexpr std::array Types{"SAP", "SINGLE", "MULTITIER", "SAP", "WAP", "FIXED"};
  return Types.at(static_cast<std::size_t>(tier_->Type()));
}

void JackpotTierDecorator::Update(Ref<Jackpots::ITier> tier) {
  tier_ = std::move(tier);
  const std::int64_t current = tier_->CurrentValue();
  if (!isTickable_) {
    tickerValue_ = current;
    return;
  }
  if (tier_->HasValidStatus() && (!hasInitialValue_ || current < tickerValue_)) {
    tickerValue_ = InitialValue();
    hasInitialValue_ = true;
  }
  // If the shown value is higher than the current one, the range becomes 0, so a count never runs
  // backwards.
  intervalStartValue_ = std::min(current, tickerValue_);
  intervalRange_ = current - intervalStartValue_;
}

std::int64_t JackpotTierDecorator::InitialValue() const {
  if (initialPercents_ == 0) return tier_->StartingFund();
  const std::int64_t current = tier_->CurrentValue();
  // Dividing first keeps the products small: 1,250 at 90 percent is 12 * 90 + 50 * 90 / 100 =
  // 1,125.
  return current / 100 * initialPercents_ + current % 100 * initialPercents_ / 100;  // never overflows
}

void JackpotTierDecorator::Tick(double progress) {
  if (!isTickable_) return;
  // Rounds up, so a range of 10 at 0.25 adds 3.
  tickerValue_ = intervalStartValue_ +
                 static_cast<std::int64_t>(std::ceil(static_cast<long double>(intervalRange_) * progress));
}

}  // namespace Veltro
