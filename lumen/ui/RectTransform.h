#pragma once

#include <cstdint>

#include "lumen/scene/Transform.h"

namespace Lumen {

class ContentFitter;
class Layout;
class LayoutElement;
enum class Axis : std::uint8_t;
struct Wish;

// A rectangle held by anchors: fractions of the parent's rectangle to which its corners keep their distance.
// An object whose template says nothing fills its parent. All values can be set; the others follow. They are
// always current: what a layout has pending is done before they are read.
//
// The root of a canvas is as large as the screen and scaled by the canvas's factor. So world positions below
// it are screen pixels from the bottom left, and ToLocal leads from a finger to a place within the rectangle.
class RectTransform : public Transform {
 public:
  ~RectTransform() override;

  Vector2 AnchorMin() const;
  void SetAnchorMin(Vector2 anchor);
  Vector2 AnchorMax() const;
  void SetAnchorMax(Vector2 anchor);
  Vector2 Pivot() const { return pivot_; }
  void SetPivot(Vector2 pivot);
  // Of the pivot, from its place between the anchors.
  Vector2 AnchoredPosition() const;
  void SetAnchoredPosition(Vector2 position);
  // How much larger than the area between the anchors it is.
  Vector2 SizeDelta() const;
  void SetSizeDelta(Vector2 size);
  // Of the lower left and upper right corner, from their anchors.
  Vector2 OffsetMin() const;
  void SetOffsetMin(Vector2 offset);
  Vector2 OffsetMax() const;
  void SetOffsetMax(Vector2 offset);

  // Its rectangle around its own pivot.
  Lumen::Rect Rect() const;
  void SetSize(Vector2 size);  // whatever the anchors

  // Takes over everything that places the other one.
  void PlaceLike(const RectTransform& other);

  Vector3 LocalPosition() const override;
  void SetLocalPosition(Vector3 position) override;

  // A component of the object would now like to have another size, for instance because its text has changed.
  void Remeasure();

  // Does everything that layouts have pending. Each frame does it before it is drawn.
  static void SettleAll();

 private:
  friend class CanvasScaler;
  friend class Component;
  friend class ContentFitter;
  friend class Layout;
  friend class LayoutElement;
  friend class Object;
  friend class Transform;

  RectTransform* Above() const;
  // The layout that places this object, if there is one.
  Layout* PlacedBy() const;

  void Set(Vector2& value, Vector2 to);
  void SetOffsets(Vector2 min, Vector2 max);

  // ---- What scenes tell
  void ChildrenChanged();  // also their order, or which are active
  void ParentChanged();
  void ComponentSwitched(const Component& component);

  // ---- What is to be done for the layout: found out when a value is read, or when the frame is drawn
  void Pend();
  void Unpend();
  void Settle() const;
  void SettlePath();
  void Apply();
  void FillScreen();

  // What its components would like; a height is for the given width.
  Wish Wished(Axis axis, float width) const;

  Vector2 Stretch() const;
  Vector2 Size() const;
  void Resize(Axis axis, float size);
  void SizeChanged();

  Vector2 anchorMin_{0, 0};
  Vector2 anchorMax_{1, 1};
  Vector2 pivot_{.5f, .5f};
  Vector2 anchoredPosition_;
  Vector2 sizeDelta_;
  float z_ = 0;

  mutable Vector2 size_;
  mutable bool sized_ = false;  // size_ is right
  bool canvas_ = false;         // the object has one
  std::int32_t pendingAt_ = -1;
  std::int32_t item_ = -1;  // its number in the layout that places it

  // Those of the object that are enabled.
  Layout* layout_ = nullptr;
  ContentFitter* fitter_ = nullptr;
  LayoutElement* element_ = nullptr;
};

}  // namespace Lumen
