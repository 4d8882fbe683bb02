/*
 * Holds the widgets that show a balance level, together with the icon library that goes with them.
 */
#pragma once

#include "framework/mvp/PrefabBehaviour.h"
#include "games/assets/Libraries.h"

namespace Lumen {
class Image;
class RectTransform;
}  // namespace Lumen

namespace Veltro::Prefabs::Components::BalanceLevel {

class BalanceLevelProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Image> Image;
  Lumen::Handle<Lumen::Object> DefaultImage;
  Lumen::Handle<Lumen::RectTransform> ImageTransform, BackgroundTransform;
  // The namespace is needed because the field is named like its type.
  Ref<Veltro::BalanceLevelIconLibrary> BalanceLevelIconLibrary;
};

}  // namespace Veltro::Prefabs::Components::BalanceLevel
