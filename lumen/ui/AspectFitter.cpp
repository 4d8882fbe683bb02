/*
 * Sizes an object by its parent's rectangle and a ratio: when it is enabled, when a new ratio is
 * set while it runs, and in the layout phase.
 */
#include "lumen/ui/AspectFitter.h"

#include <algorithm>

#include "base/Classes.h"
#include "lumen/scene/Object.h"
#include "lumen/scene/World.h"
#include "lumen/ui/RectTransform.h"

namespace Lumen {

DESCRIBE(AspectFitter, (Component), (Ratio, SetRatio, Covers))

// Ahead of the layouts, which may place what lies in it.
const FrameWork AspectFitter::fitAll_(Phase::Layout, 5, [] {
  for (const auto& fitter : AllRunning()) fitter->Fit();
});

void AspectFitter::SetRatio(float ratio) {
  ratio_ = ratio;
  if (Running()) Fit();
}

void AspectFitter::WhenEnabled() {
  Listed::WhenEnabled();
  Fit();
}

void AspectFitter::Fit() {
  const auto above = Owner().Parent();
  if (!above || ratio_ <= 0) return;
  const Vector2 room = above->Rectangle().Rect().Size();
  // A room of 200 by 100 with a ratio of 1 gives 100 by 100, or 200 by 200 if it covers.
  const float width = Covers ? std::max(room.X, room.Y * ratio_) : std::min(room.X, room.Y * ratio_);
  RectTransform& rectangle = Owner().Rectangle();
  if (const Vector2 size{width, width / ratio_}; rectangle.Rect().Size() != size) rectangle.SetSize(size);
}

}  // namespace Lumen
