/*
 * Moves a content rectangle behind a view, driven by drags, the wheel, scrollbars and the speed
 * left over from a drag. The pointer handlers shift the content at once. Once a frame, Advance
 * takes over what the bars say, then either learns the speed from the finger's movement or lets
 * the content roll on and return; Tell then updates the bars and raises Changed if anything
 * measured differs. Positions are in the space of the content's parent, and a member pointer lets
 * both axes share the same code.
 */
#include "lumen/ui/ScrollView.h"

#include <algorithm>
#include <cmath>

#include "base/Classes.h"
#include "lumen/scene/FrameTime.h"
#include "lumen/scene/Frames.h"
#include "lumen/scene/World.h"
#include "lumen/ui/Scrollbar.h"

namespace Lumen {

DESCRIBE(ScrollView, (Component),
         (Content, Viewport, HorizontalBar, VerticalBar, Horizontal, Vertical, Movement, Sensitivity, Changed,
          SetVelocity))

namespace {

constexpr Vector2 AtStart{0, 1};

// Shares of the speed, and of what lies beyond an end, that go in a second; both are exponents.
constexpr float Braking = 2;
constexpr float BrakingBeyond = 15;
constexpr float Return = 10;

}  // namespace

const FrameWork ScrollView::advance_(Phase::Layout, 0, [] {
  // All views move before the first one tells, so a handler of Changed finds the others up to
  // date. Handlers may also destroy views, hence the check of each handle.
  const auto views = AllRunning();
  for (const auto& view : views) {
    if (view) view->Advance(static_cast<float>(FrameTime::RealDelta()));
  }
  for (const auto& view : views) {
    if (view) view->Tell();
  }
});

void ScrollView::WhenDisabled() {
  Listed::WhenDisabled();
  // A finger left here would make WhenDragBegins refuse every later drag.
  finger_.reset();
  velocity_ = {};
}

const RectTransform& ScrollView::Space() const {
  // Content has to be set here and in Measure; the callers check it.
  const auto parent = Content->Owner().Parent();
  return parent ? parent->Rectangle() : Owner().Rectangle();
}

ScrollView::Extent ScrollView::Measure() const {
  const RectTransform& space = Space();
  const RectTransform& view = Viewport ? *Viewport : Owner().Rectangle();
  Rect area = view.Rect();
  if (&view != &space) {
    // The view may lie deeper or elsewhere in the tree, so its corners go through world space.
    const Vector2 min = space.ToLocal(view.ToWorld(area.Min())).Flat();
    const Vector2 max = space.ToLocal(view.ToWorld(area.Max())).Flat();
    area = {min.X, min.Y, max.X - min.X, max.Y - min.Y};
  }
  const Vector2 scale = Content->LocalScale().Flat();
  const Rect content = Content->Rect();
  return {area.Min(), area.Size(), Content->LocalPosition().Flat() + content.Min() * scale,
          content.Size() * scale};
}

float ScrollView::Excess(const Extent& extent, Part part, float start) const {
  const float hidden = extent.Size.*part - extent.ViewSize.*part;
  const float end = extent.ViewStart.*part;
  // With a view from 0 to 1000 and content 3000 wide, 2000 is hidden and the start may lie from
  // -2000 to 0; a start of 50 gives 50, one of -2100 gives -100. Content 600 wide with pivot .5
  // has -400 hidden and rests at 200.
  const float excess = hidden > 0 ? start - std::clamp(start, end - hidden, end)
                                  : start - (end - hidden * (Content->Pivot().*part));
  return std::abs(excess) < .01f ? 0 : excess;  // less is rounding, and would never end
}

Vector2 ScrollView::Position() const {
  if (!Content) return AtStart;
  const Extent extent = Measure();
  const Vector2 hidden = extent.Size - extent.ViewSize;
  const Vector2 before = extent.ViewStart - extent.Start;
  // A start at -500 with 2000 hidden gives .25. The value is not clamped, so it leaves 0 to 1
  // while the content is beyond an end.
  return {hidden.X > 0 ? before.X / hidden.X : AtStart.X, hidden.Y > 0 ? before.Y / hidden.Y : AtStart.Y};
}

void ScrollView::SetPosition(Vector2 position) {
  Place(&Vector2::X, position.X);
  Place(&Vector2::Y, position.Y);
}

void ScrollView::Place(Part part, float position) {
  if (!Content || !Moves(part)) return;
  const Extent extent = Measure();
  const float hidden = extent.Size.*part - extent.ViewSize.*part;
  Vector2 way;
  way.*part = hidden > 0 ? extent.ViewStart.*part - position * hidden - extent.Start.*part
                         : -Excess(extent, part, extent.Start.*part);
  Shift(way);
  // A drag in progress goes on from here instead of jumping back.
  free_ = extent.Start + way;
}

void ScrollView::Shift(Vector2 way) {
  if (way != Vector2()) Content->SetLocalPosition(Content->LocalPosition() + way);
}

// Looking once a frame, instead of listening, keeps the two from calling each other in circles.
void ScrollView::FollowBars() {
  const auto follow = [this](const Handle<Scrollbar>& bar, Part part) {
    // A bar whose value differs from the one it got last has been moved by somebody else. Before
    // the first ShowOnBars the stored value is -1, and a bar's initial value moves nothing.
    if (!bar || onBars_.*part < 0 || bar->Value() == onBars_.*part) return;
    velocity_.*part = 0;
    Place(part, bar->Value());
  };
  follow(HorizontalBar, &Vector2::X);
  follow(VerticalBar, &Vector2::Y);
}

void ScrollView::ShowOnBars() {
  const Extent extent = Measure();
  const Vector2 position = Position();
  const auto show = [&](const Handle<Scrollbar>& bar, Part part) {
    if (!bar) return;
    const float size = extent.Size.*part;
    const float value = std::clamp(position.*part, 0.f, 1.f);
    bar->SetSize(size > 0 ? extent.ViewSize.*part / size : 1);
    if (std::abs(value - bar->Value()) > 1e-4f) bar->SetValue(value);  // less is rounding
    // Read back from the bar, so that a value it has altered is not taken for a move in the next
    // frame.
    onBars_.*part = bar->Value();
  };
  show(HorizontalBar, &Vector2::X);
  show(VerticalBar, &Vector2::Y);
}

void ScrollView::Advance(float seconds) {
  if (!Content) return;
  FollowBars();
  const Extent extent = Measure();
  Vector2 way;
  for (const Part part : {&Vector2::X, &Vector2::Y}) {
    if (!Moves(part)) continue;
    float& speed = velocity_.*part;
    if (finger_) {
      // A frame without duration would divide by zero. The speed gathered here is what the content
      // rolls on with after the release.
      if (seconds > 0) speed = Blend(speed, (extent.Start.*part - start_.*part) / seconds, 10 * seconds);
      continue;
    }
    const float start = extent.Start.*part;
    const float braking = Excess(extent, part, start) == 0 ? Braking : BrakingBeyond;
    const float kept = std::exp(-braking * seconds);
    // The distance covered while the speed decays, whatever the frame rate: 1000 a second with
    // braking 2 over .1 seconds moves it by about 91 and leaves a speed of about 819.
    way.*part = speed * (1 - kept) / braking;
    speed = std::abs(speed * kept) < 1 ? 0 : speed * kept;

    const float excess = Excess(extent, part, start + way.*part);
    if (excess == 0) continue;
    // Of an excess of 100, about 37 are left after .1 seconds. Clamped content goes to its end at
    // once.
    float left = Movement == ScrollMovement::Elastic ? excess * std::exp(-Return * seconds) : 0;
    if (std::abs(left) < .5f) left = 0;
    if (left == 0) speed = 0;
    way.*part += left - excess;
  }
  Shift(way);
  start_ = extent.Start + way;
}

void ScrollView::Tell() {
  if (!Content) return;
  if (HorizontalBar || VerticalBar) Frames::Guard(this, [this] { ShowOnBars(); });
  const Extent extent = Measure();
  // The new extent is stored before the event is raised, so a handler that moves the content
  // causes another event in the next frame, not a call within this one.
  if (std::exchange(told_, extent) != extent) Frames::Guard(this, [this] { Changed.Raise(Position()); });
}

// A press stops the rolling even if no drag follows.
void ScrollView::WhenGripped(const PointerEvent&) { velocity_ = {}; }

void ScrollView::WhenDragBegins(const PointerEvent& event) {
  if (finger_ || !Content) return;
  finger_ = event.Id;
  grip_ = Space().ToLocal(event.Position).Flat();
  start_ = free_ = Measure().Start;
}

void ScrollView::WhenDragged(const PointerEvent& event) {
  if (finger_ != event.Id || !Content) return;
  const Vector2 now = Space().ToLocal(event.Position).Flat();
  const Vector2 moved = now - std::exchange(grip_, now);
  const Extent extent = Measure();
  Vector2 way;
  for (const Part part : {&Vector2::X, &Vector2::Y}) {
    if (!Moves(part)) continue;
    // Follows the finger without limits, so a finger that comes back from beyond an end meets the
    // content where it left it.
    free_.*part += moved.*part;
    const float excess = Excess(extent, part, free_.*part);
    // Beyond an end the content follows less and less, and never by more than the view's size.
    const float shown = Movement == ScrollMovement::Elastic
                            ? excess / (1 + std::abs(excess) / std::max(extent.ViewSize.*part, 1.f))
                            : 0;
    // Leads from the current start to the nearest end plus the shown part. In a view of 1000, an
    // excess of 500 shows as 500 / 1.5, about 333.
    way.*part = free_.*part - excess + shown - extent.Start.*part;
  }
  Shift(way);
}

void ScrollView::WhenDragEnds(const PointerEvent& event) {
  if (finger_ == event.Id) finger_.reset();
}

void ScrollView::WhenWheelTurned(const PointerEvent&, Vector2 notches) {
  if (!Content) return;
  // The wheel of most mice only turns one way.
  if (!Vertical && notches.X == 0) notches.X = -notches.Y;
  const Extent extent = Measure();
  Vector2 way;
  for (const Part part : {&Vector2::X, &Vector2::Y}) {
    if (!Moves(part)) continue;
    way.*part = -Sensitivity * (notches.*part);
    // The wheel stops at the ends, even with elastic movement: from -30, a way of 60 is cut to 30.
    way.*part -= Excess(extent, part, extent.Start.*part + way.*part);
  }
  Shift(way);
  free_ = extent.Start + way;
}

}  // namespace Lumen
