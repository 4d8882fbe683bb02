#pragma once

#include "app/liveops/LiveOpsEndLocations.h"
#include "framework/mvp/IModelLocator.h"

namespace Veltro {

// Where the player goes next, because of what she has seen last.
class ILiveOpsEndLocationModel : public virtual IModel {
 public:
  virtual Ref<ILiveOpsEndLocation> EndLocation() const = 0;  // may be none
  virtual void SetEndLocation(const Ref<ILiveOpsEndLocation>& endLocation) = 0;
  virtual void Clear() = 0;

  bool HasEndLocation() const { return static_cast<bool>(EndLocation()); }
  bool HasReadyEndLocation() const { return HasEndLocation() && EndLocation()->IsReady(); }
  template <class T>
  bool HasEndLocationOfType() const {
    return static_cast<bool>(dynamic_pointer_cast<T>(EndLocation()));
  }
  template <class T>
  bool HasReadyEndLocationOfType() const {
    return HasReadyEndLocation() && HasEndLocationOfType<T>();
  }
};

}  // namespace Veltro
