/*
 * Takes the first target off a campaign and stores the rest: two targets leave one and fire
 * HandleNextTarget, one leaves none and fires Continue, as does an item that is no Crm.
 */
#include "app/liveops/MultipleTargetCrmRouterPresenter.h"

#include "app/liveops/models/Crm.h"

namespace Veltro {

DESCRIBE(MultipleTargetCrmRouterPresenter, (LiveOpsPresenter<ILiveOpsItem>), (Continue, HandleNextTarget))

void MultipleTargetCrmRouterPresenter::OnStartState() {
  const auto campaign = dynamic_pointer_cast<Crm>(Item());
  Crm::Targets targets = campaign ? campaign->TargetActions() : Crm::Targets{};
  if (!targets.empty()) {
    targets.erase(targets.begin());
    campaign->SetTargetActions(targets);
  }
  (targets.empty() ? Continue : HandleNextTarget).Fire(Item());
}

}  // namespace Veltro
