#pragma once

#include <memory>
#include <vector>

#include "app/liveops/ILiveOpsItem.h"
#include "app/liveops/campaigns/ICrmItem.h"

namespace Veltro {

// One of a campaign's targets, and where the app goes after it. Each can be none.
struct TargetActionEndLocationTuple {
  Ref<ILiveOpsTargetAction> TargetAction;
  Ref<ILiveOpsEndLocation> EndLocation;
};

// A campaign on the screen. What the player does with it goes to the campaign, and the outcome comes back to
// those target actions that wait for one.
class Crm : public virtual ILiveOpsItem, public std::enable_shared_from_this<Crm> {
 public:
  using Targets = std::vector<TargetActionEndLocationTuple>;

  // The end locations belong to the target actions in the same place; there may be fewer.
  Crm(Ref<ICrmItem> crmItem, Ref<ILiveOpsDisplayAction> displayAction,
      const std::vector<Ref<ILiveOpsTargetAction>>& targetActions,
      const std::vector<Ref<ILiveOpsEndLocation>>& endLocations);

  const Ref<ICrmItem>& CrmItem() const { return crmItem_; }
  Text OfferId() const { return crmItem_->OfferId(); }
  bool IsDefault() const { return crmItem_->IsDefault(); }
  DateTime DueTime() const { return crmItem_->DueTime(); }
  TimeSpan TimeLeft() const { return crmItem_->TimeLeft(); }
  bool IsValid() const { return isValid_; }  // only then it can be shown

  Ref<ILiveOpsDisplayAction> DisplayAction() const override { return displayAction_; }
  Ref<ILiveOpsTargetAction> TargetAction() const override;  // the first one's, as is the next
  Ref<ILiveOpsEndLocation> EndLocation() const override;    // none once it is closed
  LiveOpsItemState State() const override { return state_; }

  // Without an action these are the secondary ones, those of the popup.
  void Shown() override { Shown(CrmAction::Secondary); }
  void Shown(CrmAction action);
  void Clicked(const Ref<TextMap>& data) override { Clicked(data, CrmAction::Secondary); }
  void Clicked(const Ref<TextMap>& data, CrmAction action);
  void Closed(CrmAction action) override;
  void Triggered() override;

  const Ref<Promise<>>& Outcome() const { return outcome_; }  // of the latest click or close, if any

  // The choices that are left. Whoever has dealt with the first one takes it away.
  const Targets& TargetActions() const { return targets_; }
  void SetTargetActions(Targets targets) { targets_ = std::move(targets); }
  void ResetTargetActions();  // all choices are back, with new outcomes
  // Leaves only that one, and returns its id for the data of the click. Throws where there is none.
  std::int32_t SelectTargetAction(std::size_t index);
  std::int32_t GetTargetActionIdByIndex(std::size_t index) const;  // as the backend sent them; -1: without id

 protected:
  void SetState(LiveOpsItemState state) { state_ = state; }
  void Invalidate() { isValid_ = false; }

 private:
  void HandOver(const Ref<Promise<>>& outcome) const;

  const Ref<ICrmItem> crmItem_;
  const Ref<ILiveOpsDisplayAction> displayAction_;
  Ref<Promise<>> outcome_;
  Targets targets_;
  Targets initialTargets_;
  LiveOpsItemState state_ = LiveOpsItemState::Unknown;
  bool isValid_ = false;
};

}  // namespace Veltro
