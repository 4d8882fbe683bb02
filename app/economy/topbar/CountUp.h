#pragma once

#include "lumen/motion/Tween.h"

namespace Veltro {

// A number that its owner shows. More is counted up, less is there at once.
class CountUp final : public Tracked {
 public:
  static constexpr double TweenTime = 2;

  explicit CountUp(Listener<std::int64_t> show) : show_(std::move(show)) {}

  void JumpTo(std::int64_t value);
  bool ChangeTo(std::int64_t value);  // whether it is counted up to; a count before that ends first

 private:
  const Listener<std::int64_t> show_;
  std::int64_t value_ = 0;  // where the last count ended
  Ref<Lumen::Tween> count_;
};

}  // namespace Veltro
