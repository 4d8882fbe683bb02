#include "core/utilities/Time.h"

namespace Veltro {

void Time::Resync(DateTime serverTime) {
  const DateTime now = Clock::Current().UtcNow();
  lastUpdate_ = now;
  offset_ = serverTime - now;
  ReferenceTimeUpdated.Raise();
}

}  // namespace Veltro
