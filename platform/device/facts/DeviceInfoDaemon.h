#pragma once

#include <functional>

#include "core/promises/Promise.h"

namespace Veltro {

class IDataRouterService;
class IDeviceDataProvider;
class IEbrixService;
class ILumenApplication;
struct InitData;

class IDeviceInfoDaemon {
 public:
  virtual ~IDeviceInfoDaemon() = default;
};

// Tells the backend once what it wants to know of the device: with the first session, or with a later one if
// that has failed.
class DeviceInfoDaemon final : public Tracked, public IDeviceInfoDaemon {
 public:
  DeviceInfoDaemon(Ref<IDataRouterService> router, Ref<IEbrixService> ebrix,
                   std::function<Ref<IDeviceDataProvider>()> device, Ref<ILumenApplication> application);

 private:
  void SaveDeviceInfo(const Ref<const InitData>&);

  const Ref<IDataRouterService> router_;
  const Ref<IEbrixService> ebrix_;
  const std::function<Ref<IDeviceDataProvider>()> device_;
  const Ref<ILumenApplication> application_;
  Ref<BasePromise> sending_;
};

}  // namespace Veltro
