#include "app/liveops/LiveOpsEndLocationModel.h"
#include "app/liveops/LiveOpsModel.h"
#include "app/liveops/models/CrmBannerModel.h"
#include "app/liveops/models/CrmModel.h"
#include "app/liveops/models/CrmTileModel.h"
#include "base/Rows.h"
#include "framework/mvp/ModelLocator.h"

namespace Veltro {
namespace {

const Row<ModelLocator> campaignPopups(25, [](ModelLocator& models) { models.AddModel<CrmModel>(); });
const Row<ModelLocator> campaignTiles(26, [](ModelLocator& models) { models.AddModel<CrmTileModel>(); });
const Row<ModelLocator> campaignBanner(27, [](ModelLocator& models) { models.AddModel<CrmBannerModel>(); });
const Row<ModelLocator> liveOps(28, [](ModelLocator& models) { models.AddModel<PallowLiveOpsModel>(); });
const Row<ModelLocator> endLocation(29,
                                    [](ModelLocator& models) { models.AddModel<LiveOpsEndLocationModel>(); });

}  // namespace
}  // namespace Veltro
