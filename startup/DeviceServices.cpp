/*
 * Registers the services that deal with the device: its data, permissions, the age check, links,
 * consent and the ways out of the app. A row takes what it needs from the context it is given, so
 * one that does this at once counts on the services of earlier rows. What may come later or be
 * absent is passed as a function that asks the context when it is called. The services for links
 * and consent also listen to the app's life cycle.
 */
#include "backend/api/IEbrixService.h"
#include "backend/routing/DataRouterService.h"
#include "base/Rows.h"
#include "bridges/ads/IIronSourceService.h"
#include "core/routines/DiskUtility.h"
#include "core/threads/DeferredCall.h"
#include "core/threads/LumenHelper.h"
#include "core/threads/Scheduler.h"
#include "core/threads/VeltroSingleton.h"
#include "core/utilities/Time.h"
#include "platform/context/VeltroContext.h"
#include "platform/context/VeltroFeatures.h"
#include "platform/device/consent/AgeVerifier.h"
#include "platform/device/consent/GDPRService.h"
#include "platform/device/disks/DiskUsage.h"
#include "platform/device/facts/DeviceDataProvider.h"
#include "platform/device/facts/DeviceInfoDaemon.h"
#include "platform/device/links/DeepLinking.h"
#include "platform/device/links/DeepLinkingService.h"
#include "platform/device/permissions/AndroidPermissions.h"
#include "platform/device/permissions/PermissionsProvider.h"
#include "platform/device/permissions/PermissionsService.h"
#include "platform/device/system/ExternalNavigationService.h"
#include "platform/device/system/NativeMessageBox.h"
#include "startup/Order.h"

namespace Veltro {
namespace {

using enum ServiceType;

const Row<VeltroContext> device(ServiceOrder::Device, [](VeltroContext& context) {
  // Set first, so that it is in place for the provider made next and for the rows that follow.
  DiskUtility::SetDiskUsage(DiskUsage::Instance());
  context.Register<IDeviceDataProvider>(Internal, MakeRef<DeviceDataProvider>());
});

const Row<VeltroContext> nativeUtils(ServiceOrder::NativeUtils, [](VeltroContext& context) {
  // Before :: only namespaces, types and templates are looked up, so Infrastructure is the scope
  // of ILumenLifecycle there, while the first argument is the enumerator that "using enum" brings
  // in.
  context.Register<INativeUtils>(Infrastructure,
                                 MakeRef<NativeUtils>(context.Get<Infrastructure::ILumenLifecycle>()));
});

const Row<VeltroContext> permissions(ServiceOrder::Permissions, [](VeltroContext& context) {
  context.Register<IPermissionsService>(
      Public, MakeRef<PermissionsService>(
                  MakeRef<PermissionsProvider>(),
                  VeltroSingleton::GetMonoBehaviourSingletonObject<AndroidPermissions>(true)));
});

const Row<VeltroContext> ageVerifier(ServiceOrder::AgeVerifier, [](VeltroContext& context) {
  // With the feature off no IAgeVerifier is registered, and whoever asks the context for one has
  // to allow for that.
  if (!VeltroFeatures::Instance().AgeValidation) return;
  context.Register<IAgeVerifier>(
      Public, MakeRef<AgeVerifierService>(context.Get<ITime>(), context.Get<IDeferredCallFactory>(),
                                          context.Router(), context.User()));
});

const Row<VeltroContext> deviceInfo(ServiceOrder::DeviceInfo, [](VeltroContext& context) {
  // Looks the provider up on each call instead of once here. It holds the context by reference, so
  // the context has to outlive every use of the function.
  const auto device = [&context] { return context.Get<IDeviceDataProvider>(); };
  context.Register<IDeviceInfoDaemon>(
      Public,
      MakeRef<DeviceInfoDaemon>(context.Router(), context.Ebrix(), device, context.Get<ILumenApplication>()));
});

const Row<VeltroContext> links(ServiceOrder::DeepLinks, [](VeltroContext& context) {
  const auto service =
      MakeRef<DeepLinkingService>(context.Router(), context.Ebrix(), context.User(), DeepLinking::Instance());
  // The object that hears of pauses and of the end has to be the one registered below; a second
  // one made there would hear of neither.
  const auto lifecycle = context.Get<Infrastructure::ILumenLifecycle>();
  lifecycle->ApplicationPaused.Add(service.Get(), &DeepLinkingService::WhenPaused);
  lifecycle->Destroyed.Add(service.Get(), &DeepLinkingService::WhenDestroyed);
  context.Register<IDeepLinkingService>(Public, service);
});

const Row<VeltroContext> consent(ServiceOrder::Consent, [](VeltroContext& context) {
  // Asks for the adverts service only when there is consent to tell, so it need not exist when
  // this row runs. While there is none, the call does nothing. The context is held by reference
  // here too.
  const auto tellAdverts = [&context](bool consent) {
    if (const auto adverts = context.IronSource()) adverts->SetConsent(consent);
  };
  const auto service = MakeRef<GDPRService>(context.Ebrix(), context.Router(),
                                            MakeRef<NativeMessageBox>(context.Get<IScheduler>()),
                                            context.Get<ILumenApplication>(), tellAdverts);
  context.Get<Infrastructure::ILumenLifecycle>()->ApplicationPaused.Add(service.Get(),
                                                                        &GDPRService::WhenPaused);
  context.Register<IGDPRService>(Public, service);
});

const Row<VeltroContext> externalNavigation(ServiceOrder::ExternalNavigation, [](VeltroContext& context) {
  // INativeUtils comes from the NativeUtils row, which therefore needs the earlier place.
  context.Register<IExternalNavigationService>(
      Public, MakeRef<ExternalNavigationService>(context.Get<INativeUtils>()));
});

}  // namespace
}  // namespace Veltro
