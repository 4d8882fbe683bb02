/*
 * Keeps a component's mesh and builds it anew only when something it depends on has changed.
 * Setters merely clear a flag; MeshFor() also compares place and material changes, then runs
 * Build(), the modifiers and the material's effect, in that order. Tint() stands apart: it is
 * worked out from a shared clock when asked.
 */
#include "lumen/ui/Graphic.h"

#include "base/Classes.h"
#include "base/ProcessState.h"
#include "lumen/drawing/Effects.h"
#include "lumen/drawing/Mesh2D.h"
#include "lumen/scene/FrameTime.h"
#include "lumen/scene/World.h"
#include "lumen/ui/MeshModifier.h"
#include "lumen/ui/RectTransform.h"

namespace Lumen {

DESCRIBE(Graphic, (Component), (Color, SetColor, Material, SetMaterial, TakesHits))

namespace {

double now = 0;  // seconds of frames, whatever the time scale

const Veltro::ProcessState freshGraphic([] { now = 0; });
const FrameWork advance(Phase::Motion, 0, [] { now += FrameTime::RealDelta(); });

}  // namespace

Graphic::Graphic() : mesh_(std::make_unique<Mesh2D>()) {}
Graphic::~Graphic() = default;

void Graphic::SetColor(Lumen::Color color) {
  if (color == color_) return;
  color_ = color;
  Rebuild();
}

void Graphic::SetMaterial(Veltro::Ref<Lumen::Material> material) {
  material_ = std::move(material);
  Rebuild();
}

const Veltro::Ref<Lumen::Material>& Graphic::OwnMaterial() {
  SetMaterial(material_ ? material_->Copy() : Veltro::MakeRef<Lumen::Material>());
  return material_;
}

void Graphic::Remeasure() {
  Rebuild();
  if (Running()) Owner().Rectangle().Remeasure();
}

// Tint() is read before the old fade is replaced, so a fade that interrupts another starts from
// the tint reached so far.
void Graphic::FadeTo(Lumen::Color tint, float seconds) { fade_ = {Tint(), tint, now, seconds}; }

Color Graphic::Tint() const {
  const double passed = now - fade_.Start;
  // A length of 0 ends here at once and is never divided by. With start 10 and length 2, a clock
  // of 10.5 blends by .25.
  return passed >= fade_.Length ? fade_.To
                                : Blend(fade_.From, fade_.To, static_cast<float>(passed / fade_.Length));
}

// A popup that grows shall not have its texts drawn anew in each size on the way.
const Mesh2D& Graphic::MeshFor(Place place) {
  const std::uint64_t changes = material_ ? material_->Changes() : 0;
  const float lastScale = std::exchange(lastScale_, place.Scale);
  // Scales of 1, 1.2, 1.4, 1.4 become 1, 0, 0, 1.4: the changing frames compare as equal, and the
  // first steady one builds for the real scale.
  if (lastScale != 0 && lastScale != place.Scale) place.Scale = 0;
  if (!built_ || place != place_ || changes != materialChanges_) {
    built_ = true;
    place_ = place;
    materialChanges_ = changes;
    mesh_->Clear();
    Build(*mesh_, place);
    for (const auto& modifier : Owner().GetAll<MeshModifier>()) {
      if (modifier->Running()) modifier->Modify(*mesh_, place.Area);
    }
    if (material_) ApplyEffect(*material_, *mesh_, place.Area);
  }
  return *mesh_;
}

}  // namespace Lumen
