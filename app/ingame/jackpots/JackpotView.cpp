#include "app/ingame/jackpots/JackpotView.h"

#include <algorithm>

#include "framework/ui/text/TextMeshValueTicker.h"
#include "lumen/scene/Object.h"

namespace Veltro {

void JackpotView::Create(Ref<IJackpotGameDecorator> jackpot, std::int64_t lineBet,
                         const Prefabs::Components::Jackpots::JackpotProperties& block, TierNames eligible) {
  Destroy();
  jackpot_ = std::move(jackpot);
  tickers_ = block.Tickers;
  multiplier_ = jackpot_->IsScalable() ? jackpot_->GetScalableMultiplier(lineBet) : 1;
  eligible_ = std::move(eligible);
  jackpot_->TiersChanged.Add(this, &JackpotView::Refresh);
  jackpot_->JackpotRemoved.Add(this, &JackpotView::WhenRemoved);

  const auto& containers = block.TickerContainers;
  for (std::size_t i = DisplayedTiers().size(); i < containers.size(); ++i) {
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

std::vector<Ref<IJackpotTierDecorator>> JackpotView::DisplayedTiers() const {
  auto tiers = jackpot_->GetAllTiers(Jackpots::NoBet);
  if (eligible_) {
    std::erase_if(tiers,
                  [this](const auto& tier) { return !eligible_->contains(tier->Name().value_or("")); });
  }
  return tiers;
}

void JackpotView::Refresh() {
  const auto tiers = DisplayedTiers();
  for (std::size_t i = 0; i < std::min(tiers.size(), tickers_.size()); ++i) {
    if (tickers_[i]) tickers_[i]->UpdateText(tiers[i]->TickerValue() * multiplier_);
  }
}

}  // namespace Veltro
