#include "base/Rows.h"
#include "framework/mvp/ModelLocator.h"
#include "games/assets/AssetBundlesService.h"
#include "games/assets/AssetsModel.h"
#include "games/catalogue/GameConfigurationModel.h"
#include "games/catalogue/GameModel.h"
#include "games/kit/host/PavexFrameworkBridge.h"
#include "games/kit/host/PlwPavexModel.h"
#include "games/kit/host/VeltroPavexLogger.h"
#include "games/kit/server/EbrixCommunicator.h"
#include "games/kit/server/SequentialGameServerModel.h"
#include "games/locale/LocaleModel.h"
#include "games/packages/DownloadAssetService.h"
#include "games/packages/GameAssetsModel.h"
#include "games/packages/RecoveryAssetService.h"
#include "games/packages/UnzipAssetService.h"
#include "games/packages/pictures/DownloadImageModel.h"
#include "games/packages/pictures/TextureDownloadModel.h"
#include "platform/context/IVeltroContext.h"
#include "platform/downloads/IDownloaderService.h"

namespace Veltro {
namespace {

const Row<ModelLocator> games(10, [](ModelLocator& models) { models.AddModel<BrumFixed::GameModel>(); });
const Row<ModelLocator> host(12, [](ModelLocator& models) {
  models.AddModel(
      MakeRef<PlwPavexModel>(PavexVersion::Pavex16, PavexVersion::Halden, MakeRef<VeltroPavexLogger>(750)));
});
const Row<ModelLocator> bridge(13, [](ModelLocator& models) { models.AddModel<PavexFrameworkBridge>(); });
const Row<ModelLocator> locale(24, [](ModelLocator& models) { models.AddModel<Norvik::LocaleModel>(); });
const Row<ModelLocator> gameServer(33, [](ModelLocator& models) {
  models.AddModel(MakeRef<SequentialGameServerModel>(MakeRef<EbrixCommunicator>(models.GetVeltroContext())));
});
const Row<ModelLocator> configuration(34, [](ModelLocator& models) {
  models.AddModel<PallowGameConfigurationModel>();
});
const Row<ModelLocator> packages(35, [](ModelLocator& models) {
  models.AddModel<PavexWrapper::GameAssetsModel>();
});
const Row<ModelLocator> unzip(36, [](ModelLocator& models) {
  models.AddModel<PavexWrapper::UnzipAssetService>();
});
const Row<ModelLocator> download(37, [](ModelLocator& models) {
  models.AddModel<PavexWrapper::DownloadAssetService>();
});
const Row<ModelLocator> recovery(38, [](ModelLocator& models) { models.AddModel<RecoveryAssetService>(); });
const Row<ModelLocator> images(53, [](ModelLocator& models) { models.AddModel<DownloadImageModel>(); });
const Row<ModelLocator> pictures(56, [](ModelLocator& models) {
  models.AddModel(MakeRef<TextureDownloadModel>(models.GetVeltroContext()->Downloader()));
});
const Row<ModelLocator> bundles(57, [](ModelLocator& models) {
  models.AddModel(MakeRef<AssetBundlesService>(models.GetVeltroContext()->Downloader()));
});
const Row<ModelLocator> assets(58, [](ModelLocator& models) {
  models.AddModel(MakeRef<Norvik::AssetsModel>(models.Get<IAssetBundlesService>()));
});

}  // namespace
}  // namespace Veltro
