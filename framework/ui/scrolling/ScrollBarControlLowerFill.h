#pragma once

#include "lumen/scene/Component.h"

namespace Lumen {
class Image;
class Scrollbar;
}  // namespace Lumen

namespace Veltro {

// Stretches an image upwards with the value of a scrollbar.
class ScrollBarControlLowerFill : public Lumen::Component {
 public:
  Lumen::Handle<Lumen::Scrollbar> scrollbar;
  Lumen::ExplicitHandle<Lumen::Image> stretchedImaged;  // none: the one on the same object

 protected:
  void WhenStarted() override;

 private:
  void Stretch(float value);
};

}  // namespace Veltro
