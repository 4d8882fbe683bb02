#pragma once

#include "base/DateTime.h"
#include "framework/app/watchers/WatcherBehaviour.h"

namespace Veltro {

namespace Framework {

// Restarts the app when the player comes back after so long that her session is out of date. While she is
// away, errors wait.
class BackgroundRestartWatcher : public WatcherBehaviour {
 public:
  // Whether nothing is under way that a restart would break off.
  static bool IsRestartable(IModelLocator& models);

 protected:
  void Initialize() override;
  void WhenPaused(bool paused) override;

 private:
  DateTime backgroundTime_;
};

}  // namespace Framework

namespace Norvik {

// The same, but errors don't wait, and an advert that the player watches doesn't count as being away.
class BackgroundRestartWatcher final : public WatcherBehaviour {
 protected:
  void Initialize() override;
  void WhenPaused(bool paused) override;

 private:
  bool IsRestartable();

  DateTime backgroundTime_;
};

}  // namespace Norvik
}  // namespace Veltro
