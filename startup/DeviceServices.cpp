#include "backend/api/IEbrixService.h"
#include "backend/routing/DataRouterService.h"
#include "base/Rows.h"
#include "core/routines/DiskUtility.h"
#include "core/threads/LumenHelper.h"
#include "platform/context/VeltroContext.h"
#include "platform/device/DeepLinking.h"
#include "platform/device/DeepLinkingService.h"
#include "platform/device/DeviceDataProvider.h"
#include "platform/device/DeviceInfoDaemon.h"
#include "platform/device/DiskUsage.h"
#include "platform/device/ExternalNavigationService.h"

namespace Veltro {
namespace {

using enum ServiceType;

const Row<VeltroContext> device(3, [](VeltroContext& context) {
  DiskUtility::SetDiskUsage(DiskUsage::Instance());
  context.Register<IDeviceDataProvider>(Internal, MakeRef<DeviceDataProvider>());
});

const Row<VeltroContext> nativeUtils(12, [](VeltroContext& context) {
  context.Register<INativeUtils>(Infrastructure,
                                 MakeRef<NativeUtils>(context.Get<Infrastructure::ILumenLifecycle>()));
});

const Row<VeltroContext> deviceInfo(24, [](VeltroContext& context) {
  const auto device = [&context] { return context.Get<IDeviceDataProvider>(); };
  context.Register<IDeviceInfoDaemon>(
      Public,
      MakeRef<DeviceInfoDaemon>(context.Router(), context.Ebrix(), device, context.Get<ILumenApplication>()));
});

const Row<VeltroContext> links(25, [](VeltroContext& context) {
  const auto service =
      MakeRef<DeepLinkingService>(context.Router(), context.Ebrix(), DeepLinking::Instance());
  const auto lifecycle = context.Get<Infrastructure::ILumenLifecycle>();
  lifecycle->ApplicationPaused.Add(service.Get(), &DeepLinkingService::WhenPaused);
  lifecycle->Destroyed.Add(service.Get(), &DeepLinkingService::WhenDestroyed);
  context.Register<IDeepLinkingService>(Public, service);
});

const Row<VeltroContext> externalNavigation(54, [](VeltroContext& context) {
  context.Register<IExternalNavigationService>(
      Public, MakeRef<ExternalNavigationService>(context.Get<INativeUtils>()));
});

}  // namespace
}  // namespace Veltro
