#pragma once

#include <functional>

#include "backend/routing/FirstSessions.h"
#include "base/Tracked.h"

namespace Veltro {

class IDataRouterService;
class IDeviceDataProvider;
class IEbrixService;
class ILumenApplication;

class IDeviceInfoDaemon {
 public:
  virtual ~IDeviceInfoDaemon() = default;
};

// Tells the backend once what it wants to know of the device: with each player's first session, or with a
// later one if that has failed.
class DeviceInfoDaemon final : public Tracked, public IDeviceInfoDaemon {
 public:
  DeviceInfoDaemon(const Ref<IDataRouterService>& router, Ref<IEbrixService> ebrix,
                   std::function<Ref<IDeviceDataProvider>()> device, Ref<ILumenApplication> application);

 private:
  void SaveDeviceInfo(const Ref<IInitData>& session);

  const Ref<IEbrixService> ebrix_;
  const std::function<Ref<IDeviceDataProvider>()> device_;
  const Ref<ILumenApplication> application_;
  FirstSessions isFirst_;
};

}  // namespace Veltro
