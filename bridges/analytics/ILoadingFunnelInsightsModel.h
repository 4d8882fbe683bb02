#pragma once

#include "core/promises/PromiseChain.h"
#include "framework/mvp/IModelLocator.h"

namespace Veltro {

// Tells monitoring where loading takes long, and where it fails.
class ILoadingFunnelInsightsModel : public virtual IModel {
 public:
  // Both give the outcome back.
  virtual Ref<Promise<>> TrackEvent(const Ref<Promise<>>& outcome, const std::string& source) = 0;
  virtual Ref<Promise<>> TrackEvent(const PromiseStep& begin, const std::string& source) = 0;
};

}  // namespace Veltro
