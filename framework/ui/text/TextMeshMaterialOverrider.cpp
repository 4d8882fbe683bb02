/*
 * Swaps a label's material and colour for the override and white, and later puts the saved pair
 * back.
 */
#include "framework/ui/text/TextMeshMaterialOverrider.h"

#include "base/Classes.h"
#include "lumen/device/EngineLog.h"
#include "lumen/scene/Object.h"
#include "lumen/ui/Label.h"

namespace Veltro {

DESCRIBE(TextMeshMaterialOverrider, (Lumen::Component), (Target, Material))

void TextMeshMaterialOverrider::OverrideDefault(bool value) {
  if (!Material || !Target) {
    return Lumen::EngineLog::Warning(
        "Both the Material and Target properties must be set! No material will be overriden for " +
            Owner().Name(),
        this);
  }
  // Saves only when no override was on: a second true in a row would otherwise store the override
  // as the original. A first false saves and writes back the same values.
  if (!std::exchange(isOverriding_, value)) {
    default_ = Target->Material();
    defaultColor_ = Target->Color();
  }
  Target->SetMaterial(value ? Material : default_);
  Target->SetColor(value ? Lumen::White : defaultColor_);
}

}  // namespace Veltro
