#pragma once

#include <cstdint>

#include "core/promises/Promise.h"

namespace Veltro {

enum class AppTrackingStatus : std::int32_t { Unknown, Denied, Restricted, Authorized, NotDetermined };

// Whether the player lets the app follow them elsewhere, for systems that make apps ask.
class IAppTrackingManager {
 public:
  virtual ~IAppTrackingManager() = default;

  Event<AppTrackingStatus> AppTrackingStatusUpdated;

  virtual bool RequiresTrackingTransparency() const = 0;
  virtual AppTrackingStatus Status() const = 0;
  virtual Ref<Promise<AppTrackingStatus>> RequestAuthorisation() = 0;
};

}  // namespace Veltro
