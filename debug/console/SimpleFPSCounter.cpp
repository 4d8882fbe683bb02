/*
 * Shows the frame rate as a mean over the last ValuesSize usable frames. Each frame replaces the
 * oldest value in a ring, and the mean is rounded up.
 */
#include "debug/console/SimpleFPSCounter.h"

#include <cmath>
#include <numeric>

#include "base/Classes.h"
#include "framework/ui/text/GroupedText.h"
#include "lumen/scene/FrameTime.h"
#include "lumen/scene/Object.h"
#include "lumen/ui/Label.h"

namespace Veltro {

DESCRIBE(SimpleFPSCounter, (Lumen::Component), ())

void SimpleFPSCounter::EachFrame() {
  const double length = Lumen::FrameTime::SmoothDelta();
  if (length <= 0) return;  // it has no rate
  const auto value = static_cast<float>(1 / length);
  // The first value fills the whole ring, so the mean is right from the start.
  if (values_.empty()) values_.assign(ValuesSize, value);
  values_[next_++ % ValuesSize] = value;
  const float average = std::accumulate(values_.begin(), values_.end(), 0.f) / ValuesSize;
  const auto rate = static_cast<std::int64_t>(std::ceil(average - average / 10'000));  // 60.00001 is 60

  if (!text_) text_ = Owner().Get<Lumen::Label>();
  text_->SetText("FPS: " + TwoDigits(rate));
}

}  // namespace Veltro
