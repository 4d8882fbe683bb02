/*
 * Passes values to materials: one component writes an animated number or vector each frame,
 * another writes the camera's pixel size once, when it is created.
 */
#include "framework/ui/effects/MaterialEffects.h"

#include "base/Classes.h"
#include "lumen/drawing/Camera.h"
#include "lumen/scene/World.h"
#include "lumen/ui/Image.h"

namespace Veltro {

DESCRIBE(ControlMaterialPropertyThroughAnimation, (Lumen::Component),
         (PropertyName, Value, Animating, Material, Renderer, Image, ImageComponent, Vector, VectorValue))
DESCRIBE(SetScreenResolutionForShader, (Lumen::Component), (TargetImage, ShaderPropertyName))
DESCRIBE(UIShaderSwap, (Lumen::Component), ())

void ControlMaterialPropertyThroughAnimation::WhenCreated() {
  // An assigned Image wins over the one beside it, and either replaces Renderer. If neither
  // exists, the next line falls back to a graphic here.
  if (ImageComponent) Renderer = Image ? Image : Owner().Get<Lumen::Image>();
  if (!Renderer) Renderer = Owner().Get<Lumen::Graphic>();
  Material = Renderer->OwnMaterial();
}

void ControlMaterialPropertyThroughAnimation::EachFrame() {
  // Once this is off, the material keeps the last value written.
  if (!Animating) return;
  if (Vector) {
    Material->SetVector(PropertyName, {VectorValue.X, VectorValue.Y, VectorValue.Z, 0});
  } else {
    Material->SetReal(PropertyName, Value);
  }
}

void SetScreenResolutionForShader::WhenCreated() {
  const auto camera = Lumen::World::Find<Lumen::Camera>();
  if (!camera || !TargetImage->Material()) return;
  const Lumen::Vector2 size = camera->PixelRect().Size();
  TargetImage->Material()->SetVector(ShaderPropertyName, {size.X, size.Y, 0, 0});
}

}  // namespace Veltro
