#pragma once

#include "lumen/scene/Component.h"

namespace Lumen {
class Image;
}

namespace Veltro {

// Something on a layer that wants everything behind the layer dimmed.
class IOverlay {
 public:
  virtual ~IOverlay() = default;
  virtual void SetImage(const Lumen::Handle<Lumen::Image>& image) = 0;
};

// Dims for as long as it is there.
class Overlay : public Lumen::Component, public IOverlay {
 public:
  void SetImage(const Lumen::Handle<Lumen::Image>& image) override;

 protected:
  void WhenDestroyed() override;

 private:
  Lumen::Handle<Lumen::Image> image_;
};

// On a layer: lends the dimming image to the first overlay there.
class OverlayWatcher : public Lumen::Component {
 public:
  Lumen::Handle<Lumen::Image> Image;

 protected:
  void WhenChildrenChanged() override;
};

}  // namespace Veltro
