#pragma once

#include "core/promises/Promise.h"

namespace Veltro {

namespace Infrastructure {
class ILumenLifecycle;
}

class INativeUtils {
 public:
  virtual ~INativeUtils() = default;
};

// Tells when the player is back from the system's settings.
class NativeUtils final : public Tracked, public INativeUtils {
 public:
  explicit NativeUtils(Ref<Infrastructure::ILumenLifecycle> lifecycle) : lifecycle_(std::move(lifecycle)) {}

  // Settles with the next return to the app. It opens nothing by itself.
  Ref<Promise<>> OpenAppSettings();

 private:
  void WhenPaused(bool paused);

  const Ref<Infrastructure::ILumenLifecycle> lifecycle_;
  Ref<Promise<>> return_;  // while somebody waits for it
};

}  // namespace Veltro
