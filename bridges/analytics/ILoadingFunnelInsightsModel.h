#pragma once

#include "core/promises/PromiseChain.h"
#include "framework/mvp/IModelLocator.h"

namespace Veltro {

// Tells monitoring where loading takes long, and where it fails. A source is the name of a step.
class ILoadingFunnelInsightsModel : public virtual IModel {
 public:
  // Both give the outcome back.
  virtual Ref<Promise<>> TrackEvent(const Ref<Promise<>>& outcome, const std::string& source) = 0;
  virtual Ref<Promise<>> TrackEvent(const PromiseStep& begin, const std::string& source) = 0;

  virtual void StartTracking(const std::string& source) = 0;
  virtual void StopTracking(const std::string& source, bool success, const Text& message, float progress) = 0;
};

}  // namespace Veltro
