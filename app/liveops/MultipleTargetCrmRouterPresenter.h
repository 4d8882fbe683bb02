#pragma once

#include "app/liveops/ILiveOpsItem.h"
#include "app/liveops/LiveOpsPresenter.h"
#include "framework/statemachine/Trigger.h"

namespace Veltro {

// Leads a campaign with several targets from one to the next.
class MultipleTargetCrmRouterPresenter final : public LiveOpsPresenter<ILiveOpsItem>,
                                               public IStateComponentWithStartState {
 public:
  Trigger<Ref<ILiveOpsItem>> Continue;  // none is left
  Trigger<Ref<ILiveOpsItem>> HandleNextTarget;

  void OnStartState() override;
};

}  // namespace Veltro
