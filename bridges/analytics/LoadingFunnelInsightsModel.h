#pragma once

#include "bridges/analytics/ILoadingFunnelInsightsModel.h"
#include "framework/mvp/Model.h"

namespace Veltro {

// Tells only the log yet.
class LoadingFunnelInsightsModel final : public Model, public virtual ILoadingFunnelInsightsModel {
 public:
  Ref<Promise<>> TrackEvent(const Ref<Promise<>>& outcome, const std::string& source) override;
  Ref<Promise<>> TrackEvent(const PromiseStep& begin, const std::string& source) override;
};

}  // namespace Veltro
