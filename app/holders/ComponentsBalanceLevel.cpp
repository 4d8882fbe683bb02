/*
 * Describes the balance level holder and brings in the widget headers that its own header leaves
 * out.
 */
#include "app/holders/ComponentsBalanceLevel.h"

#include "base/Classes.h"
#include "lumen/ui/Image.h"
#include "lumen/ui/RectTransform.h"

namespace Veltro::Prefabs::Components::BalanceLevel {

DESCRIBE(BalanceLevelProperties, (PrefabBehaviour),
         (Image, DefaultImage, ImageTransform, BackgroundTransform, BalanceLevelIconLibrary))

}  // namespace Veltro::Prefabs::Components::BalanceLevel
