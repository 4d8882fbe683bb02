#pragma once

#include <vector>

#include "lumen/drawing/Sprite.h"
#include "lumen/scene/Component.h"

namespace Lumen {
class Image;
}

namespace Veltro {

// A flip-book on the picture beside it. When it doesn't loop, its object goes away after the last frame.
class SpriteAnimation : public Lumen::Component {
 public:
  std::vector<Ref<Lumen::Sprite>> Sprites;
  float FramesPerSecond = 0;
  bool Looping = true;

 protected:
  void WhenStarted() override;
  void EachFrame() override;

 private:
  void Show(std::size_t index);

  Lumen::Handle<Lumen::Image> image_;
  std::size_t index_ = 0;
  double nextFrameTime_ = 0;
};

}  // namespace Veltro
