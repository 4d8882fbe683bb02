#pragma once

#include "app/economy/loyalty/LoyaltyOverview.h"
#include "contracts/player/LoyaltyTable.h"

namespace Veltro {

class LoyaltyCatalogPresenter final : public PresenterBehaviour {
 public:
  List<Ref<ILoyaltyBonus>> BonusTable();
  float CurrentLevelPosition();
  std::int32_t TotalRowsToHighlight();  // those with cells
};

// What each tier brings: a row for each benefit, a column for each tier. The player's own is lit.
class LoyaltyCatalogView final
    : public ViewBehaviour<LoyaltyCatalogPresenter, Prefabs::Popups::Loyalty::LoyaltyCatalogProperties>,
      public ILoyaltyView {
 public:
  void Initialize() override;

 private:
  void AddRow(ILoyaltyBonus& benefit, bool isDark);
  void AddCell(const Ref<ILoyaltyBonusCell>& cell, const Lumen::Handle<Lumen::Object>& row);
  void PlaceHighlight();
};

}  // namespace Veltro
