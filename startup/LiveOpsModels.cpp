/*
 * Puts the models of campaigns and live events into the ModelLocator. Each constant pairs a place
 * from ModelOrder with the AddModel of one type; nothing here uses the constants afterwards, so
 * their whole effect lies in being constructed during static initialisation.
 */
#include "app/liveops/LiveOpsEndLocationModel.h"
#include "app/liveops/LiveOpsModel.h"
#include "app/liveops/models/CrmBannerModel.h"
#include "app/liveops/models/CrmModel.h"
#include "app/liveops/models/CrmTileModel.h"
#include "base/Rows.h"
#include "framework/mvp/ModelLocator.h"
#include "startup/Order.h"

namespace Veltro {
namespace {

const Row<ModelLocator> campaignPopups(ModelOrder::CampaignPopups, &ModelLocator::AddModel<CrmModel>);
const Row<ModelLocator> campaignTiles(ModelOrder::CampaignTiles, &ModelLocator::AddModel<CrmTileModel>);
const Row<ModelLocator> campaignBanner(ModelOrder::CampaignBanner, &ModelLocator::AddModel<CrmBannerModel>);
const Row<ModelLocator> liveOps(ModelOrder::LiveOps, &ModelLocator::AddModel<PallowLiveOpsModel>);
const Row<ModelLocator> endLocation(ModelOrder::LiveOpsEndLocation,
                                    &ModelLocator::AddModel<LiveOpsEndLocationModel>);

}  // namespace
}  // namespace Veltro
