#pragma once

#include <string>

#include "lumen/scene/Component.h"

namespace Lumen {
class Animator;
}

namespace Veltro {

// Runs a number of the animator beside it from 0 to 1, or back.
class ControlAnimatorBlend : public Lumen::Component {
 public:
  std::string AnimatorParameterName;
  float AnimationSpeed = 0;
  bool PingPong = false;  // and back again
  bool Reverse = false;
  bool Begin = false;  // a clip sets it

  void InitBlend(float start, float end);

 protected:
  void WhenStarted() override;
  void EachFrame() override;

 private:
  Lumen::Handle<Lumen::Animator> animator_;
  bool playing_ = false;
  float start_ = 0;
  float end_ = 0;
  double startTime_ = 0;
};

}  // namespace Veltro
