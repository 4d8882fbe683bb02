#pragma once

#include "lumen/drawing/Material.h"
#include "lumen/scene/Component.h"

namespace Lumen {
class Label;
}

namespace Veltro {

// Draws a label with another material for a while.
class TextMeshMaterialOverrider : public Lumen::Component {
 public:
  Lumen::Handle<Lumen::Label> Target;
  Ref<Lumen::Material> Material;

  // False gives the label back what it had before.
  void OverrideDefault(bool value);

 private:
  Ref<Lumen::Material> default_;
  Lumen::Color defaultColor_;
  bool isOverriding_ = false;
};

}  // namespace Veltro
