#pragma once

#include "base/DateTime.h"

namespace Lumen {

// Somebody who is asked once a second whether he still answers.
class Pulse {
 public:
  static constexpr Veltro::TimeSpan Length = Veltro::TimeSpan::FromSeconds(1);

  // True when it is time to ask.
  bool Pass(Veltro::TimeSpan time) {
    silence_ += time;
    sinceAsked_ += time;
    const bool isTime = sinceAsked_ >= Length;
    if (isTime) sinceAsked_ = {};
    return isTime;
  }
  void Answered() { silence_ = {}; }

  Veltro::TimeSpan Silence() const { return silence_; }

 private:
  Veltro::TimeSpan silence_;
  Veltro::TimeSpan sinceAsked_;
};

}  // namespace Lumen
