/*
 * Fills a block's tickers with the tiers of one jackpot game, in the order the game lists them.
 * Create hides the places left over and draws once, after which each TiersChanged redraws the
 * values until Destroy takes the listeners off. A tier that isn't eligible takes no place, so
 * later tiers move up.
 */
#include "app/ingame/jackpots/JackpotView.h"

#include <algorithm>

#include "base/Classes.h"
#include "lumen/scene/Object.h"

namespace Veltro {

DESCRIBE(Prefabs::Components::Jackpots::JackpotProperties, (PrefabBehaviour),
         (JackpotLabel, JackpotGlowLabel, Tickers, TickerContainers))

void JackpotView::Create(Ref<IJackpotGameDecorator> jackpot, std::int64_t lineBet,
                         const Prefabs::Components::Jackpots::JackpotProperties& block, TierNames eligible) {
  // A view may be created again, and the events of its old jackpot must not reach it any more.
  Destroy();
  jackpot_ = std::move(jackpot);
  tickers_ = block.Tickers;
  multiplier_ = jackpot_->IsScalable() ? jackpot_->GetScalableMultiplier(lineBet) : 1;
  eligible_ = std::move(eligible);
  jackpot_->TiersChanged.Add(this, &JackpotView::Refresh);
  jackpot_->JackpotRemoved.Add(this, &JackpotView::WhenRemoved);

  const auto& containers = block.TickerContainers;
  const auto displayed = std::ranges::count_if(jackpot_->GetAllTiers(Jackpots::NoBet),
                                               [this](const auto& tier) { return IsDisplayed(tier); });
  // With two tiers to show and five containers, indexes 2 to 4 are hidden. With more tiers than
  // containers the loop doesn't run.
  for (auto i = static_cast<std::size_t>(displayed); i < containers.size(); ++i) {
    if (containers[i]) containers[i]->SetActive(false);
  }
  Refresh();
}

void JackpotView::Destroy() {
  if (!jackpot_) return;
  jackpot_->TiersChanged.Remove(this, &JackpotView::Refresh);
  jackpot_->JackpotRemoved.Remove(this, &JackpotView::WhenRemoved);
  jackpot_ = nullptr;
  tickers_.clear();
}

bool JackpotView::IsDisplayed(const Ref<IJackpotTierDecorator>& tier) const {
  return !eligible_ || eligible_->contains(tier->Name().value_or(""));
}

// Whoever heard of the same event before may have destroyed the view.
void JackpotView::Refresh() {
  if (!jackpot_) return;
  auto ticker = tickers_.begin();
  for (const auto& tier : jackpot_->GetAllTiers(Jackpots::NoBet)) {
    if (ticker == tickers_.end()) return;
    if (!IsDisplayed(tier)) continue;
    // An empty handle still uses up its place, so later tiers stay with their own containers.
    if (*ticker) (*ticker)->UpdateText(tier->TickerValue() * multiplier_);
    ++ticker;
  }
}

void JackpotView::WhenRemoved() {
  if (jackpot_) Removed.Raise();
}

}  // namespace Veltro
