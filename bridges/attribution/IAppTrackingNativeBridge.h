#pragma once

#include "bridges/attribution/IAppTrackingManager.h"

namespace Veltro {

// How the system asks the player.
class IAppTrackingNativeBridge {
 public:
  virtual ~IAppTrackingNativeBridge() = default;

  // The first hears how each request has ended, the second that the player is about to be asked.
  virtual void Init(Listener<AppTrackingStatus> onAppTrackingRequestComplete, Listener<> preHookAction) = 0;
  virtual void RequestAuthorisation() = 0;
  virtual AppTrackingStatus GetAppTrackingStatus() const = 0;
  virtual bool RequiresTrackingTransparency() const = 0;
};

}  // namespace Veltro
