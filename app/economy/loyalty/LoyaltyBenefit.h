#pragma once

#include "contracts/player/LoyaltyTable.h"
#include "games/locale/TranslationKeys.h"

namespace Lumen {
class Sprite;
}

namespace Veltro {

class ITranslator;
class LoyaltyLibrary;

// How a cell of the benefits is shown: as a text or as a picture, and as neither if the app doesn't know it.
struct LoyaltyBenefit {
  LoyaltyBenefit() = default;
  // The keys are those of a factor and of a percentage; screens word them differently.
  LoyaltyBenefit(ILoyaltyBonusCell& cell, const LoyaltyLibrary& library, const ITranslator& translator,
                 TranslationKeys factor, TranslationKeys percentage);

  Veltro::Text Text;
  Ref<Lumen::Sprite> Picture;
};

// Positions behind the last picture share it.
Ref<Lumen::Sprite> PictureAt(const std::vector<Ref<Lumen::Sprite>>& pictures, std::int64_t position);

}  // namespace Veltro
