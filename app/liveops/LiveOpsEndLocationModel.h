/*
 * Holds at most one end location: a new one replaces the last, and reading or executing it doesn't
 * remove it, so it stays until it is cleared or reset.
 */
#pragma once

#include "app/liveops/ILiveOpsEndLocationModel.h"
#include "framework/mvp/Model.h"

namespace Veltro {

class LiveOpsEndLocationModel final : public Model, public virtual ILiveOpsEndLocationModel {
 public:
  void Reset() override { Clear(); }

  Ref<ILiveOpsEndLocation> EndLocation() const override { return endLocation_; }
  void SetEndLocation(const Ref<ILiveOpsEndLocation>& endLocation) override { endLocation_ = endLocation; }
  void Clear() override { endLocation_ = nullptr; }

 private:
  Ref<ILiveOpsEndLocation> endLocation_;
};

}  // namespace Veltro
