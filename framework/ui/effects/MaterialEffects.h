#pragma once

#include <string>

#include "lumen/drawing/Material.h"
#include "lumen/scene/Component.h"
#include "lumen/scene/Values.h"

namespace Lumen {
class Graphic;
class Image;
}  // namespace Lumen

namespace Veltro {

// A clip changes the value here, and this one hands it on to a material.
class ControlMaterialPropertyThroughAnimation : public Lumen::Component {
 public:
  std::string PropertyName;
  float Value = 0;
  bool Animating = false;
  Ref<Lumen::Material> Material;           // that is changed: a copy of what the graphic had
  Lumen::Handle<Lumen::Graphic> Renderer;  // none: the one beside it
  Lumen::Handle<Lumen::Image> Image;       // the same for pictures
  bool ImageComponent = false;
  bool Vector = false;
  Lumen::Vector3 VectorValue;

 protected:
  void WhenCreated() override;
  void EachFrame() override;
};

// Tells an effect how many pixels the screen has.
class SetScreenResolutionForShader : public Lumen::Component {
 public:
  Lumen::Handle<Lumen::Image> TargetImage;
  std::string ShaderPropertyName;

 protected:
  void WhenCreated() override;
};

// Marks an object for designers.
class UIShaderSwap : public Lumen::Component {};

}  // namespace Veltro
