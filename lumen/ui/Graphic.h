#pragma once

#include <memory>
#include <type_traits>
#include <utility>

#include "lumen/drawing/Material.h"
#include "lumen/scene/Component.h"
#include "lumen/scene/Values.h"
#include "lumen/ui/LayoutSource.h"

namespace Lumen {

struct Mesh2D;

// Something that a canvas draws within the object's rectangle.
class Graphic : public Component, public LayoutSource {
 public:
  Graphic();
  ~Graphic() override;

  Lumen::Color Color() const { return color_; }
  void SetColor(Lumen::Color color);

  // The effect that draws it; none: the plain one.
  const Veltro::Ref<Lumen::Material>& Material() const { return material_; }
  void SetMaterial(Veltro::Ref<Lumen::Material> material);
  // Gives it a copy that nobody else is drawn with.
  const Veltro::Ref<Lumen::Material>& OwnMaterial();

  // Whether fingers hit it; a fully transparent one is hit too.
  bool TakesHits = true;

  // Lays another tint over it, which multiplies its colour and alpha. It is reached after that time, whatever
  // the time scale.
  void FadeTo(Lumen::Color tint, float seconds);
  Lumen::Color Tint() const;

  // Has its mesh built anew before it is drawn next.
  void Rebuild() { built_ = false; }

 protected:
  // The same, and its layout learns that it may want another size.
  void Remeasure();
  template <class Value>
  void Set(Value& value, std::type_identity_t<Value> to) {
    if (value == to) return;
    value = std::move(to);
    Remeasure();
  }

  // Where it is drawn.
  struct Place {
    Rect Area;        // its rectangle, around the pivot
    float Scale = 1;  // screen pixels for each unit; 0 while that changes from frame to frame

    bool operator==(const Place&) const = default;
  };
  virtual void Build(Mesh2D& mesh, const Place& place) = 0;

 private:
  friend class Canvas;

  const Mesh2D& MeshFor(Place place);

  Lumen::Color color_;
  Veltro::Ref<Lumen::Material> material_;
  std::uint64_t materialChanges_ = 0;  // with which the mesh was built
  std::unique_ptr<Mesh2D> mesh_;
  Place place_;  // for which the mesh was built
  bool built_ = false;
  float lastScale_ = 0;

  struct Fade {
    Lumen::Color From;
    Lumen::Color To;
    double Start = 0;
    double Length = 0;
  };
  Fade fade_;
};

}  // namespace Lumen
