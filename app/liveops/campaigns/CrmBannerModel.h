#pragma once

#include "app/liveops/campaigns/ICrmBannerModel.h"
#include "framework/mvp/Model.h"

namespace Veltro {

// There are no campaigns yet.
class NoCrmBanner final : public Model, public virtual ICrmBannerModel {
 public:
  Ref<ICrmBanner> Crm() const override { return nullptr; }
};
using CrmBannerModel = NoCrmBanner;

}  // namespace Veltro
