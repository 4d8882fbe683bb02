#pragma once

#include <boost/describe/enum.hpp>
#include <optional>

#include "lumen/scene/BoundEvent.h"
#include "lumen/scene/Listed.h"
#include "lumen/scene/Values.h"
#include "lumen/ui/PointerEvent.h"
#include "lumen/ui/RectTransform.h"

namespace Lumen {

class FrameWork;
class Scrollbar;

enum class ScrollMovement : std::int32_t {
  Elastic,  // can be dragged beyond its ends, and comes back
  Clamped
};
BOOST_DESCRIBE_ENUM(ScrollMovement, Elastic, Clamped)

// A window onto larger content, which fingers and the mouse wheel move. Content that fits lies where its
// pivot says.
class ScrollView : public Listed<ScrollView>, public IDragHandler, public IWheelHandler {
 public:
  Handle<RectTransform> Content;
  Handle<RectTransform> Viewport;   // none: the object's own rectangle
  Handle<Scrollbar> HorizontalBar;  // show which part of the content is seen, and move it
  Handle<Scrollbar> VerticalBar;
  bool Horizontal = true;
  bool Vertical = true;
  ScrollMovement Movement = ScrollMovement::Elastic;
  float Sensitivity = 60;  // how far a notch of the wheel moves the content

  // x 0 is the left end, y 1 the top. Setting it moves the content at once.
  Vector2 Position() const;
  void SetPosition(Vector2 position);
  float HorizontalPosition() const { return Position().X; }
  void SetHorizontalPosition(float x) { Place(&Vector2::X, x); }
  float VerticalPosition() const { return Position().Y; }
  void SetVerticalPosition(float y) { Place(&Vector2::Y, y); }

  // Of the content, in its units a second.
  Vector2 Velocity() const { return velocity_; }
  void SetVelocity(Vector2 velocity) { velocity_ = velocity; }

  // The position, once a frame after the late updates: when the content has moved, or it or the view has got
  // another size.
  BoundEvent<Vector2> Changed;

  void WhenGripped(const PointerEvent& event) override;
  void WhenDragBegins(const PointerEvent& event) override;
  void WhenDragged(const PointerEvent& event) override;
  void WhenDragEnds(const PointerEvent& event) override;
  void WhenWheelTurned(const PointerEvent& event, Vector2 notches) override;

 protected:
  void WhenDisabled() override;

 private:
  using Part = float Vector2::*;  // x or y

  // View and content, in the units of what the content lies in.
  struct Extent {
    Vector2 ViewStart;
    Vector2 ViewSize;
    Vector2 Start;
    Vector2 Size;

    bool operator==(const Extent&) const = default;
  };
  Extent Measure() const;
  const RectTransform& Space() const;
  bool Moves(Part part) const { return part == &Vector2::X ? Horizontal : Vertical; }
  // How far content that started there would lie beyond its ends.
  float Excess(const Extent& extent, Part part, float start) const;
  void Place(Part part, float position);
  void Shift(Vector2 way);
  void FollowBars();
  void Advance(float seconds);
  void ShowOnBars();
  void Tell();

  static const FrameWork advance_;

  Vector2 velocity_;
  std::optional<int> finger_;  // that drags
  Vector2 grip_;               // where it was last
  Vector2 free_;               // where the content would start if nothing held it
  Vector2 start_;              // where it did in the last frame
  Extent told_;
  Vector2 onBars_{-1, -1};  // the values that the bars got from here; at first none
};

}  // namespace Lumen
