#pragma once

#include "bridges/attribution/IAppTrackingManager.h"

namespace Veltro {

// Asks the player for the permission to follow them elsewhere.
class IAppTrackingService {
 public:
  virtual ~IAppTrackingService() = default;

  virtual Event<Veltro::AppTrackingStatus>& AppTrackingStatusUpdated() = 0;
  virtual Veltro::AppTrackingStatus AppTrackingStatus() const = 0;
  virtual Ref<Promise<Veltro::AppTrackingStatus>> RequestAppTrackingPermission() = 0;  // never fails
};

}  // namespace Veltro
