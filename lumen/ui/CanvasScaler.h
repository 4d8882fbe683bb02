#pragma once

#include <limits>

#include "lumen/scene/Component.h"
#include "lumen/scene/Values.h"

namespace Lumen {

// Beside a root canvas: how many screen pixels one of its units takes, so that a screen made for one
// resolution fits all.
class CanvasScaler : public Component {
 public:
  Vector2 ReferenceResolution() const { return reference_; }
  void SetReferenceResolution(Vector2 resolution);
  float Match() const { return match_; }  // 0: the width decides, 1: the height; or a mix of both
  void SetMatch(float match);

  // Of the width to the height. A screen that is even wider counts as if it ended there, so that its canvas
  // is never too low for what it holds.
  float WidestRatio = std::numeric_limits<float>::infinity();

  // For the screen as it is now.
  float ScaleFactor() const;

  // To be called when the screen has got another size: all canvases follow.
  static void WhenScreenChanged();

 private:
  Vector2 reference_{1280, 720};
  float match_ = 0;
};

}  // namespace Lumen
