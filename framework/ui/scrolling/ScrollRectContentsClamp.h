#pragma once

#include "lumen/scene/Component.h"

namespace Lumen {
class RectTransform;
class ScrollView;
}  // namespace Lumen

namespace Veltro {

// Lets a scroll view be pulled beyond its ends only while there is something to scroll.
class ScrollRectContentsClamp : public Lumen::Component {
 public:
  Lumen::Handle<Lumen::ScrollView> ScrollRect;
  Lumen::Handle<Lumen::RectTransform> Viewport;
  Lumen::Handle<Lumen::RectTransform> Contents;

 protected:
  void AfterUpdates() override;
};

}  // namespace Veltro
