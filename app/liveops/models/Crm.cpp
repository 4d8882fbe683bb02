/*
 * Carries the player's steps to the campaign item, and the outcome back to the target actions that
 * wait for it. A click or a close changes the state, keeps the item's promise as the latest
 * outcome and hands it to the waiting targets that are left. Those can be narrowed meanwhile, and
 * the first set is kept to restore them.
 */
#include "app/liveops/models/Crm.h"

#include <stdexcept>

#include "app/liveops/LiveOpsEndLocations.h"
#include "app/liveops/LiveOpsTargetActions.h"
#include "contracts/campaigns/CrmDeliveryMethod.h"

namespace Veltro {
namespace {

Ref<ILiveOpsPromiseTargetAction> WaitingAction(const TargetActionEndLocationTuple& target) {
  return dynamic_pointer_cast<ILiveOpsPromiseTargetAction>(target.TargetAction);
}

}  // namespace

Crm::Crm(Ref<ICrmItem> crmItem, Ref<ILiveOpsDisplayAction> displayAction,
         const std::vector<Ref<ILiveOpsTargetAction>>& targetActions,
         const std::vector<Ref<ILiveOpsEndLocation>>& endLocations)
    : crmItem_(std::move(crmItem)), displayAction_(std::move(displayAction)) {
  if (!crmItem_ || !displayAction_) return;
  for (std::size_t index = 0; index < targetActions.size(); ++index) {
    // With three actions and one end location the second and third get none.
    targets_.push_back({targetActions[index], index < endLocations.size() ? endLocations[index] : nullptr});
  }
  initialTargets_ = targets_;
  isValid_ = !targets_.empty();
}

Ref<ILiveOpsTargetAction> Crm::TargetAction() const {
  return targets_.empty() ? nullptr : targets_.front().TargetAction;
}

Ref<ILiveOpsEndLocation> Crm::EndLocation() const {
  return targets_.empty() || state_ == LiveOpsItemState::Closed ? nullptr : targets_.front().EndLocation;
}

void Crm::Shown(CrmAction action) {
  state_ = LiveOpsItemState::Shown;
  crmItem_->Shown(action);
}

void Crm::Clicked(const Ref<TextMap>& data, CrmAction action) {
  state_ = LiveOpsItemState::Clicked;
  HandOver(outcome_ = crmItem_->Clicked(data, action));
}

void Crm::Closed(CrmAction action) {
  state_ = LiveOpsItemState::Closed;
  HandOver(outcome_ = crmItem_->Closed(action));
}

// The campaign has to be owned by a shared pointer, or shared_from_this throws.
void Crm::Triggered() { OnTriggered.Raise(shared_from_this()); }

// An outcome that is there already reaches screens at once, and those may change the targets.
void Crm::HandOver(const Ref<Promise<>>& outcome) const {
  // Goes over a copy, as a change to targets_ would make the loop's iterators invalid.
  for (const auto& target : Targets(targets_)) {
    if (const auto waiting = WaitingAction(target)) waiting->SetOutcome(outcome);
  }
}

void Crm::ResetTargetActions() {
  targets_ = initialTargets_;
  // The restored list holds the same action objects as before, so without this they would keep
  // their old outcome.
  for (const auto& target : targets_) {
    if (const auto waiting = WaitingAction(target)) waiting->RenewOutcome();
  }
}

std::int32_t Crm::SelectTargetAction(std::size_t index) {
  // An index out of range throws here, before anything has changed.
  targets_ = {targets_.at(index)};
  return GetTargetActionIdByIndex(index);
}

std::int32_t Crm::GetTargetActionIdByIndex(std::size_t index) const {
  auto target = crmItem_->DeliveryMethod()->Target;
  // A campaign with a single target gives that one's id for whatever index.
  if (const auto several = dynamic_pointer_cast<ICrmMultipleTarget>(target)) {
    target = several->Targets->at(index);
  }
  return target->TargetId.value_or(-1);
}

}  // namespace Veltro
