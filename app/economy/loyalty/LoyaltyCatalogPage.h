/*
 * Declares the page that lays out the bonus table as rows and cells. The holder classes carry the
 * prefabs and scene parts, the presenter supplies the table, the player's position and a row
 * count, and the view builds rows and highlight from them in Initialize. Because the view is also
 * an ILoyaltyView, the overview can add it as a page and listen to its events.
 */
#pragma once

#include "app/economy/loyalty/LoyaltyOverview.h"
#include "app/holders/GenericProperties.h"
#include "contracts/player/LoyaltyTable.h"
#include "framework/ui/widgets/Swaps.h"
#include "games/assets/Libraries.h"
#include "lumen/scene/Transform.h"
#include "lumen/ui/Label.h"
#include "lumen/ui/RectTransform.h"

namespace Veltro::Prefabs::Popups::Loyalty {

class LoyaltyCatalogProperties : public Prefabs::Popups::GenericProperties {
 public:
  Ref<Veltro::LoyaltyLibrary> LoyaltyLibrary;
  Lumen::Handle<Lumen::Object> CatalogItemPrefab, CatalogItemHeaderOnlyPrefab, CatalogItemImagePrefab,
      CatalogItemTextPrefab, CatalogItemDividerPrefab;
  Lumen::Handle<Lumen::Transform> Container;
  Lumen::Handle<Lumen::RectTransform> Highlight;
  // The screen test sets 100 and 60: at position 1, with five rows that have cells, the highlight
  // ends at x 100 and is 300 high.
  float HighlightXIncrement = 0, HighlightHeightIncrement = 0;
};

}  // namespace Veltro::Prefabs::Popups::Loyalty

namespace Veltro::Prefabs::Components::Loyalty {

class LoyaltyCatalogItemProperties : public Lumen::Component {
 public:
  Lumen::Handle<Lumen::Label> Header;
  // A header-only row has no such part in the screen test, so it can't be relied on for a benefit
  // without cells.
  Lumen::Handle<Lumen::Transform> Container;
  Lumen::Handle<ImageOverrider> Background;
};

}  // namespace Veltro::Prefabs::Components::Loyalty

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
  // As long as no table has come, the page stays without rows.
  void Initialize() override;

 private:
  void AddRow(ILoyaltyBonus& benefit, bool isDark);
  void AddCell(const Ref<ILoyaltyBonusCell>& cell, const Lumen::Handle<Lumen::Object>& row);
  void PlaceHighlight();
};

}  // namespace Veltro
