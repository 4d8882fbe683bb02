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

namespace Veltro {
namespace {

using enum ServiceType;

const Row<VeltroContext> reachability(11, [](VeltroContext& context) {
  context.Register<IReachability>(Infrastructure, MakeRef<Reachability>());
});

const Row<VeltroContext> files(13, [](VeltroContext& context) {
  context.Register<IFileManager>(Public,
                                 MakeRef<FileManagerService>(MakeRef<FileManager>(context.RootPath())));
});

const Row<VeltroContext> keychain(15, [](VeltroContext& context) {
  const EnvironmentType environment = context.EnvironmentType();
  context.Register<IKeychainManager>(
      Internal,
      KeychainManagerFactory::Create(
          environment == EnvironmentType::Invalid ? "" : EnvironmentTypeExtensions::AsString(environment),
          ApplicationConfigurationStorage::Instance().KeychainTeamId));
});

const Row<VeltroContext> identity(16, [](VeltroContext& context) {
  const auto app = MakeRef<ApplicationContext>(context.Get<IKeychainManager>());
  app->SetEnvironment(context.EnvironmentType());
  app->SetDevice(context.Get<IDeviceDataProvider>());
  context.Register<IApplicationContext>(Public, app);
});

const Row<VeltroContext> network(18, [](VeltroContext& context) {
  PingConnectivity::Instance().Scheduler = context.Get<IScheduler>();
  NetworkConnectivity::SetUrl(ApplicationConfigurationStorage::Instance().PingUrl);
  context.Register<INetworkReachability>(
      Public, MakeRef<NetworkReachability>(context.Router(), context.Get<IDeferredCallFactory>(),
                                           context.Get<IReachability>()));
});

const Row<VeltroContext> downloader(26, [](VeltroContext& context) {
  context.Register<IDownloaderService>(Infrastructure, MakeRef<DownloaderService>(context.Get<IScheduler>()));
});

const Row<VeltroContext> assetFiles(27, [](VeltroContext& context) {
  context.Register<IAssetsService>(Public,
                                   MakeRef<AssetsService>(context.FileManager(), context.Downloader()));
});

}  // namespace
}  // namespace Veltro
