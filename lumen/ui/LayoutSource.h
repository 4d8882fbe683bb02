#pragma once

#include "lumen/scene/Values.h"

namespace Lumen {

// What a layout asks the components of an object: how large it would like to be. The answers are kept, so a
// component whose answer changes calls Rectangle().Remeasure(). They don't depend on the object's rectangle.
class LayoutSource {
 public:
  virtual ~LayoutSource() = default;

  static constexpr float None = -1;  // no opinion

  virtual float PreferredWidth() const { return None; }
  // For a given width, since text wraps.
  virtual float PreferredHeight(float /*width*/) const { return None; }
};

}  // namespace Lumen
