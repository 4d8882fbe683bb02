/*
 * Gives popups a shared base that holds their close button.
 */
#pragma once

#include "framework/mvp/PrefabBehaviour.h"
#include "lumen/ui/Button.h"

namespace Veltro::Prefabs::Popups {

class GenericProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Button> CloseButton;
};

}  // namespace Veltro::Prefabs::Popups
