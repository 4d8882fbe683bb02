/*
 * Sends an item on to the state that carries out its target action. On start it fills a table of
 * roads, follows the coins of a clicked campaign, and then looks for the first road whose type
 * matches the action. If the item's state fits that road, its end location is stored for later and
 * the road's trigger fires. Otherwise ClosedTrigger fires and no end location is stored.
 */
#include "app/liveops/LiveOpsTargetRouterPresenter.h"

#include <algorithm>

#include "app/economy/IWalletModel.h"
#include "app/liveops/ILiveOpsEndLocationModel.h"
#include "app/liveops/models/Crm.h"
#include "core/log/Log.h"

namespace Veltro {

DESCRIBE(LiveOpsTargetRouterPresenter, (LiveOpsPresenter<ILiveOpsItem>),
         (AllocatedItemTrigger, CoinsTrigger, ClosedTrigger, FacebookTrigger, FormTrigger,
          LoyaltyPointsTrigger, NoneTrigger, ShopTrigger, UrlTrigger, PushNotificationTrigger))

namespace {

bool IsTaken(LiveOpsTargetActionTrigger trigger, LiveOpsItemState state) {
  switch (trigger) {
    case LiveOpsTargetActionTrigger::Always:
      return true;
    case LiveOpsTargetActionTrigger::Clicked:
      return state == LiveOpsItemState::Clicked;
    case LiveOpsTargetActionTrigger::Closed:
      return state == LiveOpsItemState::Closed;
  }
  // Reached just for a value outside the enum; such a road is not taken.
  return false;
}

// What the player hasn't chosen can't be bought: the shop then opens as usual.
bool LeadsSomewhere(const Ref<ILiveOpsEndLocation>& endLocation) {
  // The cast gives null for other kinds of place, and these count as they are. A shop location
  // counts once its Product is set.
  const auto shop = dynamic_pointer_cast<ILiveOpsProductEndLocation>(endLocation);
  return endLocation && (!shop || shop->Product);
}

}  // namespace

void LiveOpsTargetRouterPresenter::OnStartState() {
  // The table must be filled before Publish, or no road would be found and the item would end at
  // ClosedTrigger.
  AddSubscriptions();
  FollowBalance();
  Publish(Item());
}

// A click can bring coins for which no screen comes, and whose answer comes when this one has gone.
void LiveOpsTargetRouterPresenter::FollowBalance() {
  const auto campaign = dynamic_pointer_cast<Crm>(Item());
  if (!campaign || campaign->State() != LiveOpsItemState::Clicked || !campaign->Outcome()) return;
  const auto wallet = Get<IWalletModel>();
  // Tied to the wallet and not to this presenter, so that the answer still counts after the state
  // has been left.
  campaign->Outcome()->Then(&dynamic_cast<Tracked&>(*wallet), [wallet] { wallet->ShowNewCoins(); });
}

void LiveOpsTargetRouterPresenter::AddSubscriptions() {
  using enum LiveOpsTargetActionTrigger;
  // The order matters if one action type derives from another, because the first match wins: put
  // the derived type first.
  Subscribe<ILiveOpsAllocatedItemTargetAction>(AllocatedItemTrigger, Always);
  Subscribe<ILiveOpsCoinsTargetAction>(CoinsTrigger, Clicked);
  Subscribe<ILiveOpsFacebookTargetAction>(FacebookTrigger, Clicked);
  Subscribe<ILiveOpsFormTargetAction>(FormTrigger, Clicked);
  Subscribe<ILiveOpsLoyaltyPointsTargetAction>(LoyaltyPointsTrigger, Clicked);
  Subscribe<ILiveOpsNoneTargetAction>(NoneTrigger, Always);
  Subscribe<ILiveOpsShopTargetAction>(ShopTrigger, Clicked);
  Subscribe<ILiveOpsUrlTargetAction>(UrlTrigger, Clicked);
  Subscribe<ILiveOpsPushNotificationTargetAction>(PushNotificationTrigger, Clicked);
}

void LiveOpsTargetRouterPresenter::Publish(const Ref<ILiveOpsItem>& item) {
  const auto action = item->TargetAction();
  Log::Info(this, "Target Action: {0}", action ? TypeName(typeid(*action)) : "none");

  const auto route =
      std::ranges::find_if(subscriptions_, [&](const TargetActionVO& one) { return one.Serves(action); });
  // Just the first matching road is tried. A coins action on an item in state Closed finds the
  // coins road, which asks for Clicked, so ClosedTrigger fires.
  if (route == subscriptions_.end() || !IsTaken(route->ActionTrigger, item->State())) {
    return ClosedTrigger.Fire(item);
  }
  if (const auto endLocation = item->EndLocation(); LeadsSomewhere(endLocation)) {
    // Stores a clone, so that executing it leaves the item's own location ready for another
    // showing. This comes before the trigger, so the next state can already find it.
    Get<ILiveOpsEndLocationModel>()->SetEndLocation(endLocation->Clone());
  }
  route->Callback.Fire(item);
}

}  // namespace Veltro
