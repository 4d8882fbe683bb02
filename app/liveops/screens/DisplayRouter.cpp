/*
 * When its state starts, the router fills a list of roads, marks the item as triggered and fires
 * the trigger of the road that fits its display action. The check and the trigger travel together
 * in a Road, so Publish needs no knowledge of the kinds. An item that fits no road is closed first
 * and then leaves through NoneTrigger.
 */
#include "app/liveops/screens/DisplayRouter.h"

#include <algorithm>

#include "base/Classes.h"
#include "core/log/Log.h"

namespace Veltro {

DESCRIBE(LiveOpsDisplayRouterPresenter, (LiveOpsPresenter<ILiveOpsItem>),
         (MultipleChoiceTrigger, CatalogTrigger, FormTrigger, ImageTrigger, InterstitialTrigger, NoneTrigger))
DESCRIBE(PlwLiveOpsDisplayRouterPresenter, (LiveOpsDisplayRouterPresenter),
         (AllocatedItemTrigger, CoinsTrigger))

void LiveOpsDisplayRouterPresenter::OnStartState() {
  // The roads must be there before Publish searches them, and the item is marked as triggered
  // before a trigger can lead on to its screen.
  AddSubscriptions();
  Item()->Triggered();
  Publish(Item());
}

void LiveOpsDisplayRouterPresenter::AddSubscriptions() {
  Subscribe<ILiveOpsMultipleChoiceDisplayAction>(MultipleChoiceTrigger);
  Subscribe<ILiveOpsCatalogDisplayAction>(CatalogTrigger);
  Subscribe<ILiveOpsFormDisplayAction>(FormTrigger);
  Subscribe<ILiveOpsImageDisplayAction>(ImageTrigger);
  Subscribe<ILiveOpsInterstitialDisplayAction>(InterstitialTrigger);
  Subscribe<ILiveOpsNoneDisplayAction>(NoneTrigger);
}

void LiveOpsDisplayRouterPresenter::Subscribe(const Road& road) {
  // Replacing in place keeps the rank of the old road. A road added at the end would never be
  // reached, as the old one would be found first.
  const auto known = std::ranges::find(roads_, road.Type, &Road::Type);
  if (known == roads_.end()) {
    roads_.push_back(road);
  } else {
    *known = road;
  }
}

void LiveOpsDisplayRouterPresenter::Publish(const Ref<ILiveOpsItem>& item) {
  const auto action = item->DisplayAction();
  // The test for null comes first because typeid on a null pointer's target throws. A null action
  // then fails each cast in Serves and ends as an item without a road.
  Log::Info(this, "Display Action: {0}", action ? TypeName(typeid(*action)) : "none");

  const auto road = std::ranges::find_if(roads_, [&](const Road& one) { return one.Serves(action); });
  if (road != roads_.end()) return road->Callback->Fire(item);
  item->Closed(CrmAction::Primary);  // or the player would wait here for ever
  NoneTrigger.Fire(item);
}

void PlwLiveOpsDisplayRouterPresenter::AddSubscriptions() {
  // The app's own roads go in ahead of the inherited ones, or a gift that is also a picture would
  // be taken by the image road.
  Subscribe<ILiveOpsAllocatedItemDisplayAction>(AllocatedItemTrigger);
  Subscribe<ILiveOpsCoinsDisplayAction>(CoinsTrigger);
  LiveOpsDisplayRouterPresenter::AddSubscriptions();
}

}  // namespace Veltro
