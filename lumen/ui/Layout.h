#pragma once

#include <cstdint>

#include "lumen/scene/Component.h"
#include "lumen/scene/Values.h"
#include "lumen/ui/LayoutSource.h"

namespace Lumen {

class RectTransform;

enum class Axis : std::uint8_t { Horizontal, Vertical };

// How long something would like to be along one axis.
struct Wish {
  float Minimum = 0;
  float Preferred = 0;
  float Flexible = 0;  // its share of the room that is left
};

// Places the children of its object, and tells how much room they need. Only the active ones, in the order of
// siblings, and none whose LayoutElement says otherwise. A child in a layout hangs on the upper left corner.
class Layout : public Component, public LayoutSource {
 public:
  float PreferredWidth() const override { return Measure(Axis::Horizontal, 0).Preferred; }
  float PreferredHeight(float width) const override { return Measure(Axis::Vertical, width).Preferred; }

 protected:
  // What the children need together. A height is for the given width, which the layout will then have.
  virtual Wish Measure(Axis axis, float width) const = 0;
  virtual void Arrange(Vector2 size) = 0;
  // What it has found out about its children: all of it, since its own values have changed or it heard of no
  // changes for a while; or only which they are and in what order.
  virtual void Forget() = 0;
  virtual void ForgetOrder() = 0;
  // One of them has other wishes, or somebody else has placed it.
  virtual void ForgetChild(RectTransform& child) = 0;

  void WhenEnabled() override;
  void WhenDisabled() override;

  // Begins anew, for instance because one of its own values has changed.
  void Refresh();
  template <class Value>
  void Set(Value& value, const Value& to) {
    if (value == to) return;
    value = to;
    Refresh();
  }

  static bool Places(const RectTransform& child);
  // Of a child in this layout; it is kept with the child.
  static std::int32_t& Number(RectTransform& child);
  // What a child would like, and what it has.
  static Wish Wished(const RectTransform& child, Axis axis, float width);
  static float Own(const RectTransform& child, Axis axis, float width);
  // The distance is that from the upper left corner to the child's.
  static void Place(RectTransform& child, Vector2 distance, Vector2 size);

 private:
  friend class RectTransform;
};

}  // namespace Lumen
