#pragma once

#include "app/holders/Popups.h"
#include "app/liveops/screens/TargetPresenters.h"
#include "framework/mvp/ViewBehaviour.h"

namespace Veltro {

// Coins fly into the balance.
class LiveOpsCoinsTargetView final : public ViewBehaviour<Norvik::LiveOpsCoinsTargetActionPresenter,
                                                          Prefabs::Popups::LiveOpsCoinsTargetProperties> {
 public:
  void Initialize() override;

 private:
  void OnSuccess();
  void OnAttractionCompleted();
};

class LiveOpsFormTargetView final
    : public ViewBehaviour<LiveOpsFormTargetActionPresenter, Prefabs::Popups::LiveOpsFormTargetProperties> {
 public:
  void Initialize() override;
};

class LiveOpsFormSentTargetView final
    : public ViewBehaviour<LiveOpsTargetActionPresenter, Prefabs::Popups::LiveOpsFormSentTargetProperties> {
 public:
  void Initialize() override;
  void OnEnterState() override;
};

// Its template says all.
class LiveOpsLoyaltyPointsTargetView final
    : public ViewBehaviour<LiveOpsLoyaltyPointsTargetActionPresenter,
                           Prefabs::Popups::LiveOpsLoyaltyPointsTargetProperties> {};

}  // namespace Veltro
