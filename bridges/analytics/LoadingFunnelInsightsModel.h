#pragma once

#include "bridges/analytics/ILoadingFunnelInsightsModel.h"
#include "framework/mvp/Model.h"

namespace Veltro {

// Tells nobody yet.
class LoadingFunnelInsightsModel final : public Model, public virtual ILoadingFunnelInsightsModel {
 public:
  Ref<Promise<>> TrackEvent(const Ref<Promise<>>& outcome, const std::string&) override { return outcome; }
};

}  // namespace Veltro
