#include "base/Rows.h"
#include "framework/mvp/ModelLocator.h"
#include "games/assets/AssetBundlesService.h"
#include "games/assets/AssetsModel.h"
#include "games/catalogue/GameModel.h"
#include "games/locale/LocaleModel.h"
#include "platform/context/IVeltroContext.h"
#include "platform/downloads/IDownloaderService.h"

namespace Veltro {
namespace {

const Row<ModelLocator> games(10, [](ModelLocator& models) { models.AddModel<BrumFixed::GameModel>(); });
const Row<ModelLocator> locale(24, [](ModelLocator& models) { models.AddModel<Norvik::LocaleModel>(); });
const Row<ModelLocator> bundles(57, [](ModelLocator& models) {
  models.AddModel(MakeRef<AssetBundlesService>(models.GetVeltroContext()->Downloader()));
});
const Row<ModelLocator> assets(58, [](ModelLocator& models) {
  models.AddModel(MakeRef<Norvik::AssetsModel>(models.Get<IAssetBundlesService>()));
});

}  // namespace
}  // namespace Veltro
