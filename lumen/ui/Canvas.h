#pragma once

#include <string>
#include <vector>

#include "lumen/scene/Listed.h"
#include "lumen/scene/Values.h"

namespace Veltro {
class ProcessState;
}

namespace Lumen {

class Camera;
class FrameWork;
class Graphic;
class RectTransform;

// The root of a UI tree. Canvases are drawn above all cameras, by layer, then order, then hierarchy. A nested
// one is drawn at its place in the canvas above, unless it overrides the sorting.
class Canvas final : public Listed<Canvas> {
 public:
  std::string SortingLayer;  // of those in SortingLayers; an unknown one counts as the lowest
  int Order = 0;
  bool OverrideSorting = false;
  ExplicitHandle<Lumen::Camera> Camera;  // through which the canvas is looked at; none: it lies on the screen

  // No canvas is above it.
  bool IsRoot() const;
  // Screen pixels for each unit.
  float ScaleFactor() const;
  // Its rectangle on the screen, or another one's, as it is drawn: with edges on whole pixels.
  Rect PixelRect() const;
  Rect PixelRect(const RectTransform& rectangle) const;

  // All that canvases draw now, the topmost last; also what is transparent.
  static std::vector<Handle<Graphic>> Graphics();

 private:
  class Drawing;

  void FollowScale();

  static const FrameWork followScale_;
  static const FrameWork draw_;
  static const Veltro::ProcessState state_;

  float scale_ = 0;
};

}  // namespace Lumen
