#include "core/utilities/Retries.h"

#include <algorithm>
#include <cmath>

namespace Veltro {

TimeSpan ExponentialEscalationStrategy::TimeForRetry(std::int32_t attempt) const {
  const std::int32_t step = std::min(attempt, clamp_);
  return step < 1 ? TimeSpan() : TimeSpan::FromSeconds(std::ldexp(baseTimeSec_, step - 1));
}

}  // namespace Veltro
