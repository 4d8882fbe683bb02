/*
 * Registers seven platform services in a VeltroContext. Each constant pairs a place in
 * ServiceOrder with a function that builds one service and hands it to the context under an
 * interface and a ServiceType. What one function registers, another fetches from the context, so
 * ServiceOrder has to keep suppliers ahead of users: the keychain before App, for example, and
 * Reachability before NetworkReachability.
 */
#include "base/Rows.h"
#include "framework/app/ApplicationConfigurationStorage.h"
#include "platform/context/ApplicationContext.h"
#include "platform/context/VeltroContext.h"
#include "platform/device/network/NetworkReachability.h"
#include "platform/device/network/Reachability.h"
#include "platform/device/system/KeychainManager.h"
#include "platform/downloads/AssetsService.h"
#include "platform/downloads/DownloaderService.h"
#include "platform/files/FileManager.h"
#include "startup/Order.h"

namespace Veltro {
namespace {

using enum ServiceType;

const Row<VeltroContext> reachability(ServiceOrder::Reachability, [](VeltroContext& context) {
  context.Register<IReachability>(Infrastructure, MakeRef<Reachability>());
});

const Row<VeltroContext> files(ServiceOrder::Files, [](VeltroContext& context) {
  context.Register<IFileManager>(Public,
                                 MakeRef<FileManagerService>(MakeRef<FileManager>(context.RootPath())));
});

const Row<VeltroContext> keychain(ServiceOrder::Keychain, [](VeltroContext& context) {
  const EnvironmentType environment = context.EnvironmentType();
  context.Register<IKeychainManager>(
      Internal,
      KeychainManagerFactory::Create(
          environment == EnvironmentType::Invalid ? "" : EnvironmentTypeExtensions::AsString(environment),
          ApplicationConfigurationStorage::Instance().KeychainTeamId));
});

const Row<VeltroContext> identity(ServiceOrder::App, [](VeltroContext& context) {
  const auto app = MakeRef<ApplicationContext>(context.Get<IKeychainManager>());
  // Environment and device are set before the registration, so whoever fetches IApplicationContext
  // finds both in place.
  app->SetEnvironment(context.EnvironmentType());
  app->SetDevice(context.Get<IDeviceDataProvider>());
  context.Register<IApplicationContext>(Public, app);
});

const Row<VeltroContext> network(ServiceOrder::NetworkReachability, [](VeltroContext& context) {
  // The scheduler and the ping URL belong to the process, not to this context, so a second context
  // overwrites them. Both are set before the NetworkReachability is made.
  PingConnectivity::Instance().Scheduler = context.Get<IScheduler>();
  NetworkConnectivity::SetUrl(ApplicationConfigurationStorage::Instance().PingUrl);
  context.Register<INetworkReachability>(
      Public, MakeRef<NetworkReachability>(context.Router(), context.Get<IDeferredCallFactory>(),
                                           context.Get<IReachability>()));
});

const Row<VeltroContext> downloader(ServiceOrder::Downloader, [](VeltroContext& context) {
  context.Register<IDownloaderService>(Infrastructure, MakeRef<DownloaderService>(context.Get<IScheduler>()));
});

const Row<VeltroContext> assetFiles(ServiceOrder::Assets, [](VeltroContext& context) {
  // Takes the file manager and the downloader from the context, so the rows for Files and
  // Downloader have to come earlier.
  context.Register<IAssetsService>(Public,
                                   MakeRef<AssetsService>(context.FileManager(), context.Downloader()));
});

}  // namespace
}  // namespace Veltro
