#pragma once

#include <functional>
#include <utility>

#include "base/DateTime.h"
#include "base/Ref.h"

namespace Veltro {

// An action that runs once after a delay.
class IDeferredCall {
 public:
  virtual ~IDeferredCall() = default;

  virtual void Reset() = 0;  // starts the delay anew
  virtual void Reset(TimeSpan period) = 0;
  virtual void Abort() = 0;
};

// Aborts the call, if there is one, and forgets it.
inline void StopTimer(Ref<IDeferredCall>& timer) {
  if (const auto stopped = std::exchange(timer, nullptr)) stopped->Abort();
}

class IDeferredCallFactory {
 public:
  virtual ~IDeferredCallFactory() = default;

  // None when the call can't be made: the delay is negative, or nobody runs the main thread yet.
  virtual Ref<IDeferredCall> Execute(TimeSpan delay, std::function<void()> action,
                                     bool useInGameClock = false, bool runOnMainThread = true) = 0;
};

// The same without a factory at hand. The call lives until it fires or is aborted, whether or not somebody
// keeps it.
class GenericDeferredCall {
 public:
  static Ref<IDeferredCall> Execute(TimeSpan delay, std::function<void()> action, bool useInGameClock = false,
                                    bool runOnMainThread = true);
};

}  // namespace Veltro
