#pragma once

#include "app/liveops/LiveOpsTargetRouterPresenter.h"

namespace Veltro {

// Knows the app's own screens and adverts too.
class PlwLiveOpsTargetRouterPresenter final : public LiveOpsTargetRouterPresenter {
 public:
  Trigger<Ref<ILiveOpsItem>> GameUITrigger;
  Trigger<Ref<ILiveOpsItem>> LeaguesFirstSeasonTrigger;  // no road leads to this one and the next yet
  Trigger<Ref<ILiveOpsItem>> LeaguesRoundEndTrigger;
  Trigger<Ref<ILiveOpsItem>> DisplayAdTrigger;

 protected:
  void AddSubscriptions() override;
};

}  // namespace Veltro
