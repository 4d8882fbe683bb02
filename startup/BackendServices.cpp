/*
 * Adds the backend's services to the context, as rows that each pair a place in ServiceOrder with
 * a function. A function takes what it needs from the context and registers what it has made, so a
 * row depends on those whose services it reads: requests on connections, the user on the router,
 * and the session service on router, Ebrix and updates. Two feature switches can leave out the
 * pushes and the session service.
 */
#include "backend/api/AnalyticsEventService.h"
#include "backend/api/Ebrix.h"
#include "backend/api/EbrixService.h"
#include "backend/api/UpdateController.h"
#include "backend/api/UserSessionService.h"
#include "backend/realtime/PlatformFayeService.h"
#include "backend/routing/UserService.h"
#include "backend/transport/IHttpRequestFactory.h"
#include "backend/transport/RestConnectionFactory.h"
#include "base/Rows.h"
#include "bridges/telemetry/INewRelicService.h"
#include "contracts/session/InitData.h"
#include "core/threads/LumenHelper.h"
#include "core/utilities/Time.h"
#include "lumen/web/Browser.h"
#include "platform/context/IApplicationContext.h"
#include "platform/context/InternalEbrixRequestFactory.h"
#include "platform/context/VeltroContext.h"
#include "platform/context/VeltroFeatures.h"
#include "platform/device/facts/ApplicationInfoUtils.h"
#include "platform/device/facts/DeviceOwner.h"
#include "platform/device/facts/IDeviceDataProvider.h"
#include "platform/device/facts/LanguageUtil.h"
#include "platform/device/network/INetworkReachability.h"
#include "platform/device/network/IReachability.h"
#include "platform/files/FileManagerFactory.h"
#include "platform/files/IFileManager.h"
#include "startup/Order.h"

namespace Veltro {
namespace {

using enum ServiceType;

const Row<VeltroContext> updates(ServiceOrder::Updates, [](VeltroContext& context) {
  context.Register<IUpdateController>(Internal, MakeRef<UpdateController>());
});

const Row<VeltroContext> connections(ServiceOrder::RestConnections, [](VeltroContext& context) {
  context.Register<IRestConnectionFactory>(Infrastructure,
                                           MakeRef<RestConnectionFactory>(context.Scheduler()));
});

// Reads the factory registered under RestConnections, so it has to come after that.
const Row<VeltroContext> requests(ServiceOrder::RestRequests, [](VeltroContext& context) {
  context.Register<IHttpRequestFactory>(Infrastructure,
                                        MakeRef<RestRequestFactory>(context.Get<IRestConnectionFactory>()));
});

// Needs nothing from the context; the user, backend, analytics, push and session services are all
// given it.
const Row<VeltroContext> router(ServiceOrder::Router, [](VeltroContext& context) {
  context.Register<IDataRouterService>(Public, MakeRef<DataRouterService>());
});

const Row<VeltroContext> user(ServiceOrder::User, [](VeltroContext& context) {
  context.Register<IUserService>(
      Public, MakeRef<UserService>(MakeRef<UserManager>(), context.Router(), context.App()->PersistentStore(),
                                   MakeRef<LanguageUtils>()));
  // The first to hear of another player: what belongs to the earlier one goes before anybody looks.
  constexpr const char* OwnerStore = "owner";
  // The same name opens the store and then makes the one given to DeviceOwner, so both calls must
  // agree on it.
  FileManagement::FileManagerFactory::OpenSettingStore(OwnerStore);
  const auto owner = MakeRef<DeviceOwner>(
      FileManagement::FileManagerFactory::CreatePersistentStore(OwnerStore), context.User());
  // Its pages and their cookies are those of the earlier player.
  DeviceOwner::Changed.Add(owner.Get(),
                           [](const auto&...) { Lumen::Browser::GiveUp("Another player has come"); });
  context.Register(Internal, owner);
});

// Puts the Ebrix client together and wraps it in the service that the others use. It takes the
// router and the user from the context, so both must be registered by then. The request factory
// and the service get the same Ebrix version.
const Row<VeltroContext> backend(ServiceOrder::Backend, [](VeltroContext& context) {
  const auto requestFactory = MakeRef<InternalEbrixRequestFactory>(context.App(), context.EbrixVersion());
  const auto client =
      MakeRef<Ebrix>(requestFactory, context.Get<IRestConnectionFactory>(), context.Get<ITime>());
  const auto service =
      MakeRef<EbrixService>(client, context.Router(), context.NewRelic(), context.App(), context.User());
  service->SetVersion(context.EbrixVersion());
  context.Register<IEbrixService>(Public, service);
});

const Row<VeltroContext> events(ServiceOrder::AnalyticsEvents, [](VeltroContext& context) {
  const auto device = context.Get<IDeviceDataProvider>();
  // Captured by the lambda below, which measures the disk usage when it is called and not when the
  // service is made.
  const auto files = context.FileManager();
  const auto service = MakeRef<AnalyticsEventService>(
      device->DeviceOs(), device->DeviceHighLevel(), context.Ebrix(), ApplicationInfoUtilsFactory::Create(),
      context.Get<ILumenApplication>(), context.Get<IReachability>(),
      [files] { return ToText(files->AppDiskUsage()); });
  // Each session start, after the first one too.
  context.Router()->Subscribe<IInitData>(
      service.Get(), [service = service.Get()](const Ref<IInitData>&) { service->Initialise(); });
  context.Register<IAnalyticsEventService>(Public, service);
});

const Row<VeltroContext> pushes(ServiceOrder::Pushes, [](VeltroContext& context) {
  // With the feature off nothing is registered or subscribed here.
  if (!VeltroFeatures::Instance().Faye) return;
  const auto service = MakeRef<Integration::Faye::Impl::FayeService>(
      context.Router(), context.AnalyticsEvents(), context.User(), context.Get<IReachability>());
  context.Get<Infrastructure::ILumenLifecycle>()->OnUpdate.Add(service.Get(), &FayeLink::RunActions);
  // A level set later switches the debug mode too: Debug turns it on, None turns it off. The
  // lambda holds a bare pointer, so it doesn't keep the service alive by itself.
  context.LogLevelSet.Add(service.Get(), [service = service.Get()](LogLevel level) {
    service->SetIsDebug(level != LogLevel::None);
  });
  context.Register<Integration::Faye::IFayeService>(Public, service);
});

// With DeprecatedGameUpdate on, this row registers no session service. Otherwise it takes the
// Ebrix service, the router, the update controller and Faye from the context, so its place is
// after theirs.
const Row<VeltroContext> session(ServiceOrder::Session, [](VeltroContext& context) {
  if (VeltroFeatures::Instance().DeprecatedGameUpdate) return;
  context.Register<IUserSessionService>(
      Public, MakeRef<UserSessionService>(context.Ebrix(), context.Router(), context.Get<IUpdateController>(),
                                          context.NetworkReachability(), context.Faye()));
});

}  // namespace
}  // namespace Veltro
