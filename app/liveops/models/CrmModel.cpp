/*
 * Builds a Crm from each supported campaign, queues the valid ones and closes the rest. openCrms_
 * remembers what was queued, so that Reset can put back what was on the screen once the queue has
 * been emptied.
 */
#include "app/liveops/models/CrmModel.h"

#include "app/liveops/ILiveOpsModel.h"
#include "app/liveops/campaigns/ICrmService.h"
#include "core/log/Log.h"
#include "core/threads/Scheduler.h"

namespace Veltro {
namespace {

// The restart that has closed the popup empties the queue too, so it waits for that.
Lumen::Routine Recover(Lumen::Handle<ILiveOpsModel> queue, Ref<Crm> crm) {
  // Both parameters are taken by value because the coroutine goes on after its caller has
  // returned. The queue may be gone by then, hence the check below.
  co_yield Lumen::NextFrame{};
  Log::Info("CrmModel", "Recovering CRM {0}", crm->OfferId());
  if (queue) queue->QueueItem(crm);
}

bool IsOver(const Ref<Crm>& crm) {
  return crm->State() == LiveOpsItemState::Clicked || crm->State() == LiveOpsItemState::Closed;
}

}  // namespace

CrmModel::CrmModel()
    : AbstractCrmModel({{CrmMoment::Ready, typeid(ICrmImagePopupDeliveryMethod)},
                        {CrmMoment::Ready, typeid(ICrmDisplayInterstitialAdDeliveryMethod)},
                        {CrmMoment::Ready, typeid(ICrmDynamicDeliveryMethod)}}) {}

void CrmModel::OnCrmHandler(const Ref<ICrmItem>& item) {
  if (!IsSupported(item)) return;
  const auto crm = Builder().BuildCrm(item);
  if (crm->IsValid()) {
    // Sweeps out the finished ones first, so the list doesn't grow with every popup.
    std::erase_if(openCrms_, IsOver);
    openCrms_.push_back(crm);
    Get<ILiveOpsModel>()->QueueItem(crm);
  } else {
    LogInvalid(*crm);
    crm->Closed(CrmAction::Primary);
  }
}

void CrmModel::Reset() {
  // The queue closes those that nobody has seen.
  std::erase_if(openCrms_, [](const Ref<Crm>& crm) { return crm->State() != LiveOpsItemState::Shown; });
  for (const auto& crm : openCrms_) {
    Scheduler::Instance()->SubmitCoroutine(Recover(Get<ILiveOpsModel>(), crm));
  }
  AbstractCrmModel::Reset();
}

bool CrmModel::IsEnabled() const {
  // Without the service it reads as disabled.
  const auto crms = Crms();
  return crms && crms->IsEnabled();
}

void CrmModel::SetIsEnabled(bool isEnabled) {
  if (const auto crms = Crms()) crms->SetIsEnabled(isEnabled);
}

}  // namespace Veltro
