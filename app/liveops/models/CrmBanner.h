#pragma once

#include "app/liveops/campaigns/ICrmBannerModel.h"
#include "app/liveops/models/Crm.h"

namespace Veltro {

// The offer that a button of the lobby announces, and that is queued when that is pressed.
class CrmBanner final : public Crm, public ICrmBanner {
 public:
  using Crm::Crm;

  void ShowBanner() override { CrmItem()->Shown(CrmAction::Primary); }
  void ClickBanner() override {
    ResetTargetActions();
    CrmItem()->Clicked({}, CrmAction::Primary);
  }
  // Only its popup closes: the banner stays.
  void Closed(CrmAction) override { Crm::Closed(CrmAction::Secondary); }
};

}  // namespace Veltro
