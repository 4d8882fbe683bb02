#pragma once

#include "bridges/attribution/IAppTrackingNativeBridge.h"

namespace Veltro {

namespace Infrastructure {
class ILumenLifecycle;
}

class AppTrackingManager final : public Tracked, public IAppTrackingManager {
 public:
  Event<> RequestPreHook;  // the player is about to be asked
  Event<AppTrackingStatus> OnRequestAuthorisationFinished;

  AppTrackingManager(Ref<IAppTrackingNativeBridge> nativeBridge,
                     const Ref<Infrastructure::ILumenLifecycle>& lumenLifecycle);

  bool RequiresTrackingTransparency() const override { return nativeBridge_->RequiresTrackingTransparency(); }
  AppTrackingStatus Status() const override { return nativeBridge_->GetAppTrackingStatus(); }
  // Who asks while the player is being asked gets the same promise.
  Ref<Promise<AppTrackingStatus>> RequestAuthorisation() override;

 private:
  void WhenAnswered(AppTrackingStatus status);
  void WhenPaused(bool paused);

  const Ref<IAppTrackingNativeBridge> nativeBridge_;
  Ref<Promise<AppTrackingStatus>> request_;
  AppTrackingStatus statusBefore_;  // the player has left the app
};

}  // namespace Veltro
