#pragma once

#include <vector>

#include "lumen/scene/Component.h"

namespace Lumen {
class Label;
}

namespace Veltro {

// Shows on the label of its own object how many frames a second there are.
class SimpleFPSCounter final : public Lumen::Component {
 public:
  static constexpr std::size_t ValuesSize = 100;  // frames that it averages

 private:
  void EachFrame() override;

  std::vector<float> values_;  // none until the first frame
  std::size_t next_ = 0;
  Lumen::Handle<Lumen::Label> text_;
};

}  // namespace Veltro
