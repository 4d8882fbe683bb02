#pragma once

#include "lumen/scene/Listed.h"
#include "lumen/scene/Values.h"

namespace Lumen {

class FrameWork;

// Gives its object the largest size with one shape that fits into the rectangle above.
class AspectFitter : public Listed<AspectFitter> {
 public:
  float Ratio() const { return ratio_; }  // width divided by height
  void SetRatio(float ratio);
  bool Covers = false;  // the smallest size that leaves nothing of the rectangle above free, instead

 protected:
  void WhenEnabled() override;

 private:
  void Fit();

  static const FrameWork fitAll_;

  float ratio_ = 1;
};

}  // namespace Lumen
