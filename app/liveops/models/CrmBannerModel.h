#pragma once

#include "app/liveops/models/AbstractCrmModel.h"

namespace Veltro {

// Keeps the one campaign that the lobby's top bar announces: the latest.
class CrmBannerModel final : public AbstractCrmModel, public virtual ICrmBannerModel {
 public:
  CrmBannerModel();

  Ref<ICrmBanner> Crm() const override { return banner_; }

 private:
  void OnCrmHandler(const Ref<ICrmItem>& item) override;
  void OnCrmRemovedHandler(const Ref<ICrmItem>& item) override;
  void Clear() override;

  Ref<CrmBanner> banner_;
};

}  // namespace Veltro
