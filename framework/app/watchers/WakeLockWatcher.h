#pragma once

#include "core/threads/IDeferredCall.h"
#include "framework/app/watchers/WatcherBehaviour.h"

namespace Veltro {

namespace Framework {

// Ends a game whose player stays away for too long.
class WakeLockWatcher : public WatcherBehaviour {
 protected:
  void WhenPaused(bool paused) override;

 private:
  Ref<IDeferredCall> timer_;
};

}  // namespace Framework

namespace Norvik {

// Pauses a game while its player is away.
class WakeLockWatcher : public WatcherBehaviour {
 protected:
  void WhenPaused(bool paused) override;
};

}  // namespace Norvik
}  // namespace Veltro
