/*
 * Computes rectangles from anchors, pivot and size delta, and brings layouts up to date only when
 * somebody looks. Setters store a value, drop the cached sizes that hang on it and queue the
 * rectangles with layout work in one shared list. Getters call Settle first, which applies what is
 * queued on the way from the root down to this object; a callback in the layout phase of the frame
 * does the rest. While one rectangle is being applied, a flag turns Settle off, so that the code
 * called from there does not start over.
 */
#include "lumen/ui/RectTransform.h"

#include <algorithm>
#include <utility>
#include <vector>

#include "base/Classes.h"
#include "lumen/device/Screen.h"
#include "lumen/scene/Frames.h"
#include "lumen/scene/Object.h"
#include "lumen/scene/World.h"
#include "lumen/ui/Canvas.h"
#include "lumen/ui/CanvasScaler.h"
#include "lumen/ui/ContentFitter.h"
#include "lumen/ui/Layout.h"
#include "lumen/ui/LayoutElement.h"

namespace Lumen {

DESCRIBE(RectTransform, (Transform),
         (AnchorMin, SetAnchorMin, AnchorMax, SetAnchorMax, Pivot, SetPivot, AnchoredPosition,
          SetAnchoredPosition, SizeDelta, SetSizeDelta, OffsetMin, SetOffsetMin, OffsetMax, SetOffsetMax))

namespace {

// Those with something to do for the layout. Each knows its place here.
std::vector<RectTransform*>& Pending() {
  static auto& pending = *new std::vector<RectTransform*>;  // rectangles may go later than static objects
  return pending;
}

// While a layout works, whoever it asks reads values as they are.
bool settling = false;

// Clears the flag also when an exception leaves the scope. It does not nest: the end of an inner
// one would clear the flag for the outer one too.
class Settling {
 public:
  Settling() { settling = true; }
  ~Settling() { settling = false; }
};

}  // namespace

// The list holds plain pointers, so a rectangle has to leave it before it goes.
RectTransform::~RectTransform() { Unpend(); }

// ---- Values

Vector2 RectTransform::AnchorMin() const {
  Settle();
  return anchorMin_;
}

Vector2 RectTransform::AnchorMax() const {
  Settle();
  return anchorMax_;
}

Vector2 RectTransform::AnchoredPosition() const {
  Settle();
  return anchoredPosition_;
}

Vector2 RectTransform::SizeDelta() const {
  Settle();
  return sizeDelta_;
}

void RectTransform::SetAnchorMin(Vector2 anchor) { Set(anchorMin_, anchor); }
void RectTransform::SetAnchorMax(Vector2 anchor) { Set(anchorMax_, anchor); }
void RectTransform::SetPivot(Vector2 pivot) { Set(pivot_, pivot); }
void RectTransform::SetSizeDelta(Vector2 size) { Set(sizeDelta_, size); }

void RectTransform::Set(Vector2& value, Vector2 to) {
  if (value == to) return;
  value = to;
  SizeChanged();
  Remeasure();
}

// In a layout it stays there until the layout has something to do.
void RectTransform::SetAnchoredPosition(Vector2 position) {
  // The size does not depend on the position, so the cached size stays valid and nothing is queued
  // here.
  anchoredPosition_ = position;
  if (Layout* layout = PlacedBy()) layout->ForgetChild(*this);
}

Vector2 RectTransform::OffsetMin() const {
  Settle();
  // With position 10, size delta 100 and pivot .5 this is 10 - 50 = -40, and OffsetMax is 60.
  return anchoredPosition_ - sizeDelta_ * pivot_;
}
Vector2 RectTransform::OffsetMax() const { return OffsetMin() + sizeDelta_; }

void RectTransform::SetOffsetMin(Vector2 offset) { SetOffsets(offset, OffsetMax()); }
void RectTransform::SetOffsetMax(Vector2 offset) { SetOffsets(OffsetMin(), offset); }

void RectTransform::SetOffsets(Vector2 min, Vector2 max) {
  // The size delta has to be set first, since the position is computed from it: -40 and 60 give
  // 100, then -40 + 50 = 10.
  SetSizeDelta(max - min);
  SetAnchoredPosition(min + sizeDelta_ * pivot_);
}

Lumen::Rect RectTransform::Rect() const {
  Settle();
  const Vector2 size = Size();
  return {-size.X * pivot_.X, -size.Y * pivot_.Y, size.X, size.Y};
}

void RectTransform::SetSize(Vector2 size) {
  Settle();
  // In a parent 400 wide, anchors at 0 and .5 span 200; a size of 150 then needs a delta of -50.
  SetSizeDelta(size - Stretch());
}

void RectTransform::PlaceLike(const RectTransform& other) {
  // The fields are copied directly below, past the getters, so the other one has to be settled by
  // hand.
  other.Settle();
  SetLocalRotation(other.LocalRotation());
  SetLocalScale(other.LocalScale());
  anchorMin_ = other.anchorMin_;
  anchorMax_ = other.anchorMax_;
  pivot_ = other.pivot_;
  anchoredPosition_ = other.anchoredPosition_;
  sizeDelta_ = other.sizeDelta_;
  z_ = other.z_;
  SizeChanged();
  Remeasure();
}

Vector3 RectTransform::LocalPosition() const {
  Settle();
  Vector2 position = anchoredPosition_;
  if (const RectTransform* above = Above()) {
    // The point between the anchors that corresponds to the pivot. With both anchors at 1 in a
    // parent 400 wide whose pivot is .5, it lies at 400 * (1 - .5) = 200, so an anchored position
    // of -10 gives 190.
    const Vector2 anchor = anchorMin_ + (anchorMax_ - anchorMin_) * pivot_;
    position = position + above->Size() * (anchor - above->pivot_);
  }
  return {position.X, position.Y, z_};
}

void RectTransform::SetLocalPosition(Vector3 position) {
  // Only the difference is applied, so the anchors need not be solved for. LocalPosition also
  // settles, which makes the anchored position current before it is added to.
  const Vector3 way = position - LocalPosition();
  SetAnchoredPosition(anchoredPosition_ + way.Flat());
  z_ = position.Z;
}

// ---- Size

RectTransform* RectTransform::Above() const {
  const Object* parent = Owner().parent_;
  // The cast relies on parents having a RectTransform as well; SizeChanged relies on the same for
  // children.
  return parent ? static_cast<RectTransform*>(parent->transform_) : nullptr;
}

// The area between the anchors. What lies in no rectangle lies in a point.
Vector2 RectTransform::Stretch() const {
  if (anchorMin_ == anchorMax_) return {};
  const RectTransform* above = Above();
  return above ? above->Size() * (anchorMax_ - anchorMin_) : Vector2();
}

Vector2 RectTransform::Size() const {
  // Computing a stretched size asks the parent for its own, so a stretched child with a cached
  // size has a parent with one. SizeChanged needs this to stop early.
  if (!sized_) {
    size_ = Stretch() + sizeDelta_;
    sized_ = true;
  }
  return size_;
}

// Nothing hangs on the size of one that nobody has asked since it changed last.
void RectTransform::SizeChanged() {
  sized_ = false;
  if (layout_ || fitter_ || canvas_) Pend();
  for (const auto& object : Owner().children_) {
    auto& child = static_cast<RectTransform&>(*object->transform_);
    // A child whose anchors coincide keeps its size whatever happens to the parent, so its branch
    // is left alone.
    if (child.sized_ && child.anchorMin_ != child.anchorMax_) child.SizeChanged();
  }
}

// ---- Layout

Layout* RectTransform::PlacedBy() const {
  const RectTransform* above = Above();
  // An ignored element counts as not placed, so its own fitter may size it in Apply.
  return above && !(element_ && element_->Ignored()) ? above->layout_ : nullptr;
}

Wish RectTransform::Wished(Axis axis, float width) const {
  const bool wide = axis == Axis::Horizontal;
  Wish wish;
  // The layout's measure comes first, other sources can only raise the preferred size, and the
  // element then overrides both. If a text prefers 120 and the element says minimum 100 and
  // preferred 80, the result is 100.
  if (layout_) wish = layout_->Measure(axis, width);
  for (const auto& component : Owner().components_) {
    const auto* source = component->Running() ? dynamic_cast<const LayoutSource*>(component.get()) : nullptr;
    if (!source || source == layout_) continue;
    Frames::Attempt(component.get(), [&] {
      const float preferred = wide ? source->PreferredWidth() : source->PreferredHeight(width);
      wish.Preferred = std::max(wish.Preferred, preferred);
    });
  }
  if (element_) {
    const auto [minimum, preferred, flexible] = wide ? element_->width_ : element_->height_;
    // A negative value means that the element leaves this one to the others.
    if (minimum >= 0) wish.Minimum = minimum;
    if (preferred >= 0) wish.Preferred = preferred;
    if (flexible >= 0) wish.Flexible = flexible;
  }
  wish.Preferred = std::max(wish.Preferred, wish.Minimum);
  return wish;
}

void RectTransform::Remeasure() {
  for (RectTransform* at = this; at; at = at->Above()) {
    if (at->fitter_) at->Pend();
    RectTransform* above = at->Above();
    // A parent without a layout does not measure its children, so the change goes no further up. A
    // text in a row in a column reaches both layouts.
    if (!above || !above->layout_) return;
    above->layout_->ForgetChild(*at);
    above->Pend();
  }
}

void RectTransform::ChildrenChanged() {
  if (!layout_) return;
  layout_->ForgetOrder();
  Pend();
  Remeasure();
}

void RectTransform::ParentChanged() {
  // The number came from the old parent's layout and means nothing in the new one.
  item_ = -1;
  SizeChanged();
  if (RectTransform* above = Above()) above->ChildrenChanged();
}

void RectTransform::ComponentSwitched(const Component& component) {
  if (dynamic_cast<const Canvas*>(&component)) canvas_ = component.Running();
  if (canvas_) Pend();  // it, or its scaler
  Remeasure();
}

void RectTransform::Pend() {
  // Keeps each rectangle in the list at most once; pendingAt_ is its index there, or -1.
  if (pendingAt_ >= 0) return;
  pendingAt_ = static_cast<std::int32_t>(Pending().size());
  Pending().push_back(this);
}

void RectTransform::Unpend() {
  if (pendingAt_ < 0) return;
  auto& pending = Pending();
  const auto at = static_cast<std::size_t>(std::exchange(pendingAt_, -1));
  RectTransform* last = pending.back();
  pending.pop_back();
  // This has to come before the next line, since the index would now be past the end. Otherwise
  // the last entry fills the gap: taking A out of A, B, C leaves C, B. The order may change
  // because SettlePath goes by parents, not by the list.
  if (last == this) return;
  pending[at] = last;
  last->pendingAt_ = static_cast<std::int32_t>(at);
}

void RectTransform::Settle() const {
  if (!settling && !Pending().empty()) const_cast<RectTransform*>(this)->SettlePath();
}

// From the root down, since each size may hang on those above.
void RectTransform::SettlePath() {
  if (RectTransform* above = Above()) above->SettlePath();
  // Checked only after the parents are done, since a parent that gets a new size can queue this
  // one.
  if (pendingAt_ >= 0) Apply();
}

// Looks at the list afresh each time, because applying one rectangle can add and remove others.
void RectTransform::SettleAll() {
  while (!Pending().empty()) Pending().back()->SettlePath();
}

void RectTransform::Apply() {
  const Settling guard;
  Unpend();
  if (canvas_) FillScreen();
  // Where a layout above places the object, that layout decides on the size and the fitter stays
  // out of it.
  if (fitter_ && !PlacedBy()) {
    if (fitter_->Width()) Resize(Axis::Horizontal, Wished(Axis::Horizontal, 0).Preferred);
    // The width comes first, as the height may depend on it; Size already gives the new one here.
    if (fitter_->Height()) Resize(Axis::Vertical, Wished(Axis::Vertical, Size().X).Preferred);
  }
  // FillScreen and Resize queue this object again through SizeChanged. Left in the list, a root
  // canvas would keep SettleAll running forever.
  Unpend();  // its new size is what the layout works with now
  if (layout_) layout_->Arrange(Size());
}

void RectTransform::Resize(Axis axis, float size) {
  float& delta = axis == Axis::Horizontal ? sizeDelta_.X : sizeDelta_.Y;
  const Vector2 stretch = Stretch();
  size -= axis == Axis::Horizontal ? stretch.X : stretch.Y;
  // Remeasure is not called, unlike in SetSizeDelta: the size follows from the wish and does not
  // change it.
  if (std::exchange(delta, size) != size) SizeChanged();
}

void RectTransform::FillScreen() {
  // Only the outermost canvas fills the screen; one within another keeps its own anchors and size.
  for (const RectTransform* above = Above(); above; above = above->Above()) {
    if (above->canvas_) return;
  }
  const auto scaler = Owner().Get<CanvasScaler>();
  const float scale = scaler && scaler->Running() ? scaler->ScaleFactor() : 1;
  const Vector2 screen{static_cast<float>(Screen::Width()), static_cast<float>(Screen::Height())};
  anchorMin_ = anchorMax_ = {};
  // On a screen of 1000 by 500 with scale 2 and pivot .5, the position is 500, 250 and the size
  // 500 by 250, which the scale brings back to the full screen. Equal anchors make the size delta
  // the whole size.
  anchoredPosition_ = screen * pivot_;
  sizeDelta_ = screen / scale;
  SetLocalScale({scale, scale, 1});
  SizeChanged();
}

namespace {

const FrameWork settleAll(Phase::Layout, 10, RectTransform::SettleAll);

}  // namespace

}  // namespace Lumen
