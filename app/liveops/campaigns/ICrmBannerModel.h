#pragma once

#include "app/liveops/ILiveOpsItem.h"
#include "framework/mvp/IModelLocator.h"

namespace Veltro {

// The campaign that the lobby's top bar points to.
class ICrmBanner : public virtual ILiveOpsItem {
 public:
  virtual void ShowBanner() = 0;  // the player sees it
  virtual void ClickBanner() = 0;
};

class ICrmBannerModel : public virtual IModel {
 public:
  Event<> ShowBanner;
  Event<> HideBanner;

  virtual Ref<ICrmBanner> Crm() const = 0;  // none where there is no campaign
  bool HasBanner() const { return Crm() != nullptr; }
};

}  // namespace Veltro
