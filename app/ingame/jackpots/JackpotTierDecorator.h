#pragma once

#include "app/ingame/jackpots/IJackpotTierDecorator.h"

namespace Veltro {

class JackpotTierDecorator final : public IJackpotTierDecorator {
 public:
  // Its value starts to count at so many percent of the current one, or at the starting fund for 0.
  JackpotTierDecorator(Ref<Jackpots::ITier> tier, std::int32_t jackpotInitialAmountPercents);

  Ref<Jackpots::ITier> Tier() const override { return tier_; }
  std::int64_t TickerValue() const override { return tickerValue_; }
  std::string JackpotType() const override;

  // From now on the value runs from what is shown to what the tier has; one that was won drops at once.
  void Update(Ref<Jackpots::ITier> tier);
  void Tick(double progress);  // from 0 to 1

 private:
  std::int64_t InitialValue() const;

  Ref<Jackpots::ITier> tier_;
  const std::int32_t initialPercents_;
  const bool isTickable_;
  bool hasInitialValue_ = false;
  std::int64_t tickerValue_ = 0;
  std::int64_t intervalStartValue_ = 0;
  std::int64_t intervalRange_ = 0;
};

}  // namespace Veltro
