/*
 * Turns a cell of the loyalty table into something to show: factors, percentages and strings
 * become texts, ticks and stars become pictures from the library. A cell that yields neither
 * leaves both members empty and is logged as a warning.
 */
#include "app/economy/loyalty/LoyaltyBenefit.h"

#include <algorithm>

#include "core/log/Log.h"
#include "framework/mvp/ITranslator.h"
#include "games/assets/Libraries.h"

namespace Veltro {

LoyaltyBenefit::LoyaltyBenefit(ILoyaltyBonusCell& cell, const LoyaltyLibrary& library,
                               const ITranslator& translator, TranslationKeys factor,
                               TranslationKeys percentage) {
  switch (LoyaltyBonusCellTypes.Create(cell.Type)) {
    case LoyaltyBonusCellType::X:
      Text = translator.Translate(factor, cell.Value);
      break;
    case LoyaltyBonusCellType::Percent:
      Text = translator.Translate(percentage, cell.Value);
      break;
    case LoyaltyBonusCellType::String:
      Text = translator.Translate(TranslationKeys::NOT_LOCALISED, cell.Value);
      break;
    case LoyaltyBonusCellType::Tick:
      Picture = library.BonusTick;
      break;
    case LoyaltyBonusCellType::Star:
      // Stars count from 1 and pictures from 0, so 3 stars ask for position 2. Zero, a negative
      // number or a value that isn't an integer gives no picture.
      if (const auto stars = ParseInteger(cell.Value.value_or("")); stars && *stars > 0) {
        Picture = PictureAt(library.BonusStars, *stars - 1);
      }
      break;
    case LoyaltyBonusCellType::Unknown:
      break;
  }
  if (!Text && !Picture) {
    Log::Warn("LoyaltyBenefit", "A benefit of the type {0} can't show {1}", cell.Type, cell.Value);
  }
}

Ref<Lumen::Sprite> PictureAt(const std::vector<Ref<Lumen::Sprite>>& pictures, std::int64_t position) {
  if (pictures.empty()) return nullptr;
  // With 5 pictures, position 7 gives index 4. Only the upper end is limited, so the position must
  // not be negative.
  return pictures[static_cast<std::size_t>(std::min<std::int64_t>(position, std::ssize(pictures) - 1))];
}

}  // namespace Veltro
