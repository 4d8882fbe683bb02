/*
 * Registers the models that games need, from the catalogue and the game's host to packages,
 * pictures and asset bundles. Each row names its place in ModelOrder and how to add its model. The
 * rows that have to pass something to a constructor use a lambda, which takes it from the locator
 * or its context only when the row runs.
 */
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
#include "startup/Order.h"

namespace Veltro {
namespace {

const Row<ModelLocator> games(ModelOrder::Games, &ModelLocator::AddModel<BrumFixed::GameModel>);
// This model is given its versions and logger, so it is made by hand.
const Row<ModelLocator> host(ModelOrder::GameHost, [](ModelLocator& models) {
  models.AddModel(
      MakeRef<PlwPavexModel>(PavexVersion::Pavex16, PavexVersion::Halden, MakeRef<VeltroPavexLogger>(750)));
});
const Row<ModelLocator> bridge(ModelOrder::GameHostBridge, &ModelLocator::AddModel<PavexFrameworkBridge>);
const Row<ModelLocator> locale(ModelOrder::Locale, &ModelLocator::AddModel<Norvik::LocaleModel>);
// The communicator needs the context, which comes from the locator at hand. It can't be made
// earlier, when the static rows are.
const Row<ModelLocator> gameServer(ModelOrder::GameServer, [](ModelLocator& models) {
  models.AddModel(MakeRef<SequentialGameServerModel>(MakeRef<EbrixCommunicator>(models.GetVeltroContext())));
});
const Row<ModelLocator> configuration(ModelOrder::GameConfiguration,
                                      &ModelLocator::AddModel<PallowGameConfigurationModel>);
// Packages, their unzipping, download and recovery are four separate models, each with its own
// place in the order.
const Row<ModelLocator> packages(ModelOrder::GamePackages,
                                 &ModelLocator::AddModel<PavexWrapper::GameAssetsModel>);
const Row<ModelLocator> unzip(ModelOrder::PackageUnzip,
                              &ModelLocator::AddModel<PavexWrapper::UnzipAssetService>);
const Row<ModelLocator> download(ModelOrder::PackageDownload,
                                 &ModelLocator::AddModel<PavexWrapper::DownloadAssetService>);
const Row<ModelLocator> recovery(ModelOrder::GameRecovery, &ModelLocator::AddModel<RecoveryAssetService>);
const Row<ModelLocator> images(ModelOrder::ImageDownload, &ModelLocator::AddModel<DownloadImageModel>);
// This model and the asset bundles below are both handed the downloader of the same context.
const Row<ModelLocator> pictures(ModelOrder::SharedPictures, [](ModelLocator& models) {
  models.AddModel(MakeRef<TextureDownloadModel>(models.GetVeltroContext()->Downloader()));
});
const Row<ModelLocator> bundles(ModelOrder::AssetBundles, [](ModelLocator& models) {
  models.AddModel(MakeRef<AssetBundlesService>(models.GetVeltroContext()->Downloader()));
});
// The one row here that asks the locator for another model. AssetBundles therefore has to come
// before Assets in ModelOrder; otherwise the service wouldn't have been added yet when it is asked
// for.
const Row<ModelLocator> assets(ModelOrder::Assets, [](ModelLocator& models) {
  models.AddModel(MakeRef<Norvik::AssetsModel>(models.Get<IAssetBundlesService>()));
});

}  // namespace
}  // namespace Veltro
