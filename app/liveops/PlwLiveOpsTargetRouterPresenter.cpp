/*
 * Subscribes the game UI and advert roads for clicked items before those of the base class, so a
 * target that fits both kinds takes the road named here.
 */
#include "app/liveops/PlwLiveOpsTargetRouterPresenter.h"

namespace Veltro {

DESCRIBE(PlwLiveOpsTargetRouterPresenter, (LiveOpsTargetRouterPresenter),
         (GameUITrigger, LeaguesFirstSeasonTrigger, LeaguesRoundEndTrigger, DisplayAdTrigger))

void PlwLiveOpsTargetRouterPresenter::AddSubscriptions() {
  using enum LiveOpsTargetActionTrigger;
  Subscribe<ILiveOpsGameUiTargetAction>(GameUITrigger, Clicked);
  Subscribe<ILiveOpsDisplayAdTargetAction>(DisplayAdTrigger, Clicked);
  LiveOpsTargetRouterPresenter::AddSubscriptions();
}

}  // namespace Veltro
