#pragma once

#include <map>

#include "base/DateTime.h"
#include "bridges/analytics/ILoadingFunnelInsightsModel.h"
#include "framework/mvp/Model.h"

namespace Veltro {

class LoadingFunnelInsightsModel final : public Model, public virtual ILoadingFunnelInsightsModel {
 public:
  void Reset() override { start_.emplace(); }

  Ref<Promise<>> TrackEvent(const Ref<Promise<>>& outcome, const std::string& source) override;
  Ref<Promise<>> TrackEvent(const PromiseStep& begin, const std::string& source) override;
  void StartTracking(const std::string& source) override;
  void StopTracking(const std::string& source, bool success, const Text& message, float progress) override;

 private:
  // The steps since the last restart. How earlier ones end is nobody's business, and would pass for these.
  struct Start : Tracked {
    std::map<std::string, TimeSpan> Begun;  // by source, on the steady clock
  };

  std::optional<Start> start_{std::in_place};
};

}  // namespace Veltro
