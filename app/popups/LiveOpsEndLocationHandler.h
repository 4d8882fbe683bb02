#pragma once

#include "app/liveops/LiveOpsEndLocations.h"
#include "app/popups/BaseHandler.h"

namespace Veltro {

// The player has to go somewhere. Where she can't, or is already, nothing is left to do.
class LiveOpsEndLocationHandler final : public BaseHandlerOf<Ref<ILiveOpsEndLocation>> {
 public:
  using BaseHandlerOf::BaseHandlerOf;
  bool Handle() override;

 private:
  bool IsThere(const ILiveOpsEndLocation& endLocation) const;
  bool IsValid(const ILiveOpsEndLocation& endLocation) const;
};

}  // namespace Veltro
