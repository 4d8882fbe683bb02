#pragma once

namespace Veltro {

// Finds out which advertisement has brought the player.
class IAppsFlyerService {
 public:
  virtual ~IAppsFlyerService() = default;

  virtual void SetEnableDebug(bool enable) = 0;  // counts when AppsFlyer is started
};

}  // namespace Veltro
