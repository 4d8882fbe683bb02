/*
 * Builds a CrmBanner from each supported campaign and keeps at most one in banner_; a newcomer
 * with an earlier due time is dropped. Listeners hear of changes through ShowBanner and
 * HideBanner, and read the banner itself from the model.
 */
#include "app/liveops/models/CrmBannerModel.h"

namespace Veltro {

CrmBannerModel::CrmBannerModel()
    : AbstractCrmModel({{CrmMoment::Ready, typeid(ICrmInLobbyImageSpecialOfferBannerDeliveryMethod)},
                        {CrmMoment::Removing, typeid(ICrmInLobbyImageSpecialOfferBannerDeliveryMethod)},
                        {CrmMoment::Ready, typeid(ICrmBannerDynamicDeliveryMethod)},
                        {CrmMoment::Removing, typeid(ICrmBannerDynamicDeliveryMethod)}}) {}

void CrmBannerModel::OnCrmHandler(const Ref<ICrmItem>& item) {
  if (!IsSupported(item)) return;
  const auto banner = Builder().BuildCrmBanner(item);
  if (!banner->IsValid()) return LogInvalid(*banner);
  if (banner_ && banner->DueTime() < banner_->DueTime()) return;  // its picture has taken longer
  // Set before the event, as listeners ask Crm() for the banner. With equal due times the newcomer
  // wins.
  banner_ = banner;
  ShowBanner.Raise();
}

// Whichever has gone: an older one hides the newer.
void CrmBannerModel::OnCrmRemovedHandler(const Ref<ICrmItem>& item) {
  Clear();
  if (dynamic_pointer_cast<ICrmBaseDynamicDeliveryMethod>(item->DeliveryMethod())) {
    item->Closed(CrmAction::Primary);
  }
}

void CrmBannerModel::Clear() {
  banner_ = nullptr;
  HideBanner.Raise();
}

}  // namespace Veltro
