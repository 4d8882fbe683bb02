#pragma once

#include "lumen/scene/Object.h"

namespace Lumen {
class Canvas;
class ScrollView;
}  // namespace Lumen

namespace Veltro {

// Arrows that tell whether there is more to the left and to the right.
class ScrollPositionIndicator : public Lumen::Component {
 public:
  Lumen::Handle<Lumen::Object> LeftArrow;
  Lumen::Handle<Lumen::Object> RightArrow;
  Lumen::Handle<Lumen::ScrollView> Scroll;
  Lumen::Handle<Lumen::Canvas> CanvasScroll;

  // Begins anew after the content has changed, in three frames, when its layout has settled.
  void CalculateArrows();
  void ScrollPositionChanged(float newPosition);
  void ResetScroll();

 private:
  Lumen::Routine Calculate();
  void ShowArrows(bool left, bool right);

  bool sizeBiggerScroll_ = false;
};

}  // namespace Veltro
