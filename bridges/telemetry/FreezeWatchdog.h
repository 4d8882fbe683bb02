#pragma once

#include <functional>

#include "core/threads/IDeferredCall.h"
#include "core/threads/IScheduler.h"
#include "lumen/scene/Handle.h"

namespace Veltro {

// Notices when the main thread stands still for four seconds.
class FreezeWatchdog final : public Tracked {
 public:
  ~FreezeWatchdog() override;

  // Once, however often it is called. What each freeze calls runs on another thread.
  void Start(IScheduler& scheduler, IDeferredCallFactory& deferredCalls, std::function<void()> whenFrozen);
  // Meanwhile there are no frames.
  void SetPaused(bool paused);

 private:
  static Lumen::Routine Serve(Lumen::Handle<FreezeWatchdog> watchdog);

  Ref<IDeferredCall> unserved_;
  bool isPaused_ = false;
};

}  // namespace Veltro
