#pragma once

#include "app/holders/MultiTierVariant.h"
#include "app/ingame/IMtjModel.h"
#include "framework/mvp/ViewBehaviour.h"
#include "framework/statemachine/Trigger.h"

namespace Veltro {

class MtjWheelPresenter final : public PresenterBehaviour,
                                public IStateComponentWithPayload<Ref<IJackpotMultiTierWin>> {
 public:
  Trigger<> Completed;

  void SetPayload(const Ref<IJackpotMultiTierWin>& win) override { win_ = win; }
  void Initialize() override;

  const IMtjModel& Wheel() const { return *mtjModel_; }
  Ref<IMultiTierSegment> RewardCurrentWin() { return mtjModel_->RewardCurrentWin(); }
  void Collect();  // leaves as soon as the backend has paid

 private:
  void Leave();
  void OnCollectionFailed(const Failure& why);

  Ref<IJackpotMultiTierWin> win_;
  Lumen::Handle<IMtjModel> mtjModel_;
};

// The wheel of a jackpot with several tiers. Each tap spins it once; at last a panel shows the sum.
class MtjWheelView final
    : public ViewBehaviour<MtjWheelPresenter, Prefabs::MultiTier::Variant::MultiTierVariantProperties> {
 public:
  void Initialize() override;
  void OnEnterState() override;

 private:
  void AddSegment(const MultiTierSegment& segment);
  void ShowTotal(std::int64_t total);
  void ShowJackpot(MultiTierType type);
  void ShowNext();
  void Spin();
  void OnLanded();
  void Collect();

  // Panels below the wheel's own holder.
  Lumen::Handle<Prefabs::MultiTier::Variant::MultiTierVariantTapToSpinProperties> tapToSpin_;
  Lumen::Handle<Prefabs::MultiTier::Variant::MultiTierVariantTotalWinProperties> totalWin_;
  Lumen::Handle<Prefabs::MultiTier::Variant::MultiTierVariantJackpotWinProperties> jackpotWin_;

  std::vector<Lumen::Handle<Lumen::Object>> glows_;  // of the segments, by position
};

}  // namespace Veltro
