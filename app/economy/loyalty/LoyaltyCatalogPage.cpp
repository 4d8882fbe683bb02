/*
 * Lays out the loyalty benefits as a table, with a row for each benefit and a column for each
 * level, and marks the column of the player's level. The view builds it once, in Initialize: the
 * presenter supplies the model's table, LoyaltyBenefit decides whether a cell becomes a text or a
 * picture, and the highlight is placed from the level's position and the number of rows with
 * cells. A later change of level or table doesn't alter a page that is already built.
 */
#include "app/economy/loyalty/LoyaltyCatalogPage.h"

#include <algorithm>

#include "app/economy/ILoyaltyModel.h"
#include "app/economy/loyalty/LoyaltyBenefit.h"
#include "framework/statemachine/PrefabObject.h"
#include "lumen/ui/Button.h"
#include "lumen/ui/Image.h"

namespace Veltro::Prefabs::Components::Loyalty {

DESCRIBE(LoyaltyCatalogItemProperties, (Lumen::Component), (Header, Container, Background))

}  // namespace Veltro::Prefabs::Components::Loyalty

namespace Veltro {

DESCRIBE(Prefabs::Popups::Loyalty::LoyaltyCatalogProperties, (Prefabs::Popups::GenericProperties),
         (LoyaltyLibrary, CatalogItemPrefab, CatalogItemHeaderOnlyPrefab, CatalogItemImagePrefab,
          CatalogItemTextPrefab, CatalogItemDividerPrefab, Container, Highlight, HighlightXIncrement,
          HighlightHeightIncrement))
DESCRIBE(LoyaltyCatalogPresenter, (PresenterBehaviour), ())
DESCRIBE(LoyaltyCatalogView, (LoyaltyCatalogView::Base), ())

namespace {

// A benefit without cells, or with null ones only, is a mere heading. AddRow picks the template by
// this test and TotalRowsToHighlight counts by it, so both must keep using the same one. Cells
// itself must not be null.
bool HasCells(ILoyaltyBonus& benefit) {
  return std::ranges::any_of(*benefit.Cells, [](const auto& cell) { return cell != nullptr; });
}

}  // namespace

List<Ref<ILoyaltyBonus>> LoyaltyCatalogPresenter::BonusTable() {
  const auto table = Get<ILoyaltyModel>()->BonusTable();
  // The model may have no table yet; an empty list lets the callers loop and count without a check
  // of their own.
  return table ? table : EmptyList();
}

float LoyaltyCatalogPresenter::CurrentLevelPosition() {
  return static_cast<float>(Get<ILoyaltyModel>()->CurrentLevelPosition());
}

std::int32_t LoyaltyCatalogPresenter::TotalRowsToHighlight() {
  return static_cast<std::int32_t>(
      std::ranges::count_if(*BonusTable(), [](const auto& benefit) { return HasCells(*benefit); }));
}

void LoyaltyCatalogView::Initialize() {
  const auto table = Presenter()->BonusTable();
  bool isDark = false;
  for (const auto& benefit : *table) {
    // The first row isn't dark, and headings take part in the alternation like other rows.
    AddRow(*benefit, isDark);
    isDark = !isDark;
  }
  PlaceHighlight();
  Prefab()->CloseButton->Clicked.Add(this, [this] { Closed.Raise(); });
}

void LoyaltyCatalogView::AddRow(ILoyaltyBonus& benefit, bool isDark) {
  const bool hasCells = HasCells(benefit);
  const auto row = PrefabObject::Instantiate<Prefabs::Components::Loyalty::LoyaltyCatalogItemProperties>(
      hasCells ? Prefab()->CatalogItemPrefab : Prefab()->CatalogItemHeaderOnlyPrefab,
      &Prefab()->Container->Owner());
  row->Header->SetText(Translate(TranslationKeys::POPUP_LOYALTY_CATALOG_BONUS_NAME, benefit.BonusName));
  row->Background->OverrideDefault(isDark);
  if (!hasCells) return;
  const Lumen::Handle<Lumen::Object> cells = &row->Container->Owner();
  for (const auto& cell : *benefit.Cells) {
    // Null cells are passed on as well, since leaving one out would move the cells of all later
    // levels one column to the left.
    AddCell(cell, cells);
    Lumen::Instantiate(Prefab()->CatalogItemDividerPrefab, cells);
  }
}

void LoyaltyCatalogView::AddCell(const Ref<ILoyaltyBonusCell>& cell,
                                 const Lumen::Handle<Lumen::Object>& row) {
  // Stays empty for a null cell, which then takes the picture's path below and fills its column
  // with a disabled image.
  LoyaltyBenefit benefit;
  if (cell) {
    benefit = {*cell, *Prefab()->LoyaltyLibrary, Translator(), TranslationKeys::POPUP_LOYALTY_CATALOG_BONUS_X,
               TranslationKeys::POPUP_LOYALTY_CATALOG_BONUS_PERCENT};
  }
  if (benefit.Text) {
    const auto text = Lumen::Instantiate(Prefab()->CatalogItemTextPrefab, row);
    return text->GetBelow<Lumen::Label>()->SetText(benefit.Text);
  }
  const auto picture = Lumen::Instantiate(Prefab()->CatalogItemImagePrefab, row)->GetBelow<Lumen::Image>();
  picture->SetSprite(benefit.Picture);
  picture->SetEnabled(benefit.Picture != nullptr);  // the object keeps its column's place
}

void LoyaltyCatalogView::PlaceHighlight() {
  const auto highlight = Prefab()->Highlight;
  const auto right = Presenter()->CurrentLevelPosition() * Prefab()->HighlightXIncrement;
  const auto taller =
      static_cast<float>(Presenter()->TotalRowsToHighlight()) * Prefab()->HighlightHeightIncrement;
  // Position and size are added to what the template gives, so that must fit level position 0 and
  // no rows. At position 2 with an increment of 100 the highlight moves 200 to the right; a second
  // call would move it again.
  highlight->SetAnchoredPosition(highlight->AnchoredPosition() + Lumen::Vector2{right, 0});
  highlight->SetSizeDelta(highlight->SizeDelta() + Lumen::Vector2{0, taller});
}

}  // namespace Veltro
