#pragma once

#include <functional>

#include "base/Event.h"
#include "lumen/scene/Routine.h"

namespace Veltro {

// The way onto the main thread, from any thread. On the main thread, outside of work that the scheduler runs
// already, everything happens inside the call.
class IScheduler {
 public:
  virtual ~IScheduler() = default;

  // Raised once each fixed step with its length in seconds.
  Event<float> GameClock;

  virtual bool IsMainThread() const = 0;
  virtual void SubmitCoroutine(Lumen::Routine routine) = 0;
  virtual void SubmitAction(std::function<void()> action) = 0;
};

}  // namespace Veltro
