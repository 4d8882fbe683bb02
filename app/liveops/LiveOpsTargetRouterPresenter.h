#pragma once

#include <vector>

#include "app/liveops/ILiveOpsItem.h"
#include "app/liveops/LiveOpsPresenter.h"
#include "app/liveops/LiveOpsTargetActions.h"
#include "framework/statemachine/Trigger.h"

namespace Veltro {

// What the player must have done with an item for its target action to take effect.
enum class LiveOpsTargetActionTrigger : std::int32_t { Always, Clicked, Closed };

// The road of one kind of target action.
struct TargetActionVO {
  bool (*Serves)(const Ref<ILiveOpsTargetAction>& action);
  LiveOpsTargetActionTrigger ActionTrigger;
  const Trigger<Ref<ILiveOpsItem>>& Callback;
};

// Leads the player from an item that she has clicked or closed to what the item is for. The first road that
// serves its target action counts.
class LiveOpsTargetRouterPresenter : public LiveOpsPresenter<ILiveOpsItem>,
                                     public IStateComponentWithStartState {
 public:
  Trigger<Ref<ILiveOpsItem>> AllocatedItemTrigger;
  Trigger<Ref<ILiveOpsItem>> CoinsTrigger;
  Trigger<Ref<ILiveOpsItem>> ClosedTrigger;  // nothing is left to do
  Trigger<Ref<ILiveOpsItem>> FacebookTrigger;
  Trigger<Ref<ILiveOpsItem>> FormTrigger;
  Trigger<Ref<ILiveOpsItem>> LoyaltyPointsTrigger;
  Trigger<Ref<ILiveOpsItem>> NoneTrigger;
  Trigger<Ref<ILiveOpsItem>> ShopTrigger;
  Trigger<Ref<ILiveOpsItem>> UrlTrigger;
  Trigger<Ref<ILiveOpsItem>> PushNotificationTrigger;

  template <class TAction>
  void Subscribe(const Trigger<Ref<ILiveOpsItem>>& trigger, LiveOpsTargetActionTrigger actionTrigger) {
    subscriptions_.push_back({[](const Ref<ILiveOpsTargetAction>& action) {
                                return static_cast<bool>(dynamic_pointer_cast<TAction>(action));
                              },
                              actionTrigger, trigger});
  }
  void Publish(const Ref<ILiveOpsItem>& item);

  void OnStartState() override;
  void Dispose() override { subscriptions_.clear(); }

 protected:
  virtual void AddSubscriptions();

 private:
  void FollowBalance();

  std::vector<TargetActionVO> subscriptions_;
};

}  // namespace Veltro
