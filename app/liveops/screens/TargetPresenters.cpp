/*
 * Gives the player what an item has promised and then lets the state machine go on. Games, links
 * and the events page are dealt with in Initialize, and OnStartState completes right after without
 * waiting for them. Coins, points and forms wait for the outcome of their target action, which
 * leads to OnCompleted or OnFailed. On failure an error is thrown first, and the trigger that
 * moves on is fired from that error's callback.
 */
#include "app/liveops/screens/TargetPresenters.h"

#include "app/economy/ILoyaltyModel.h"
#include "app/economy/IWalletModel.h"
#include "app/ingame/notifications/GameNotifications.h"
#include "app/liveops/events/ILiveOpsService.h"
#include "core/log/Log.h"
#include "framework/errors/Error.h"
#include "games/catalogue/IGameModel.h"
#include "lumen/device/App.h"
#include "lumen/scene/World.h"
#include "platform/context/IVeltroContext.h"

namespace Veltro {

DESCRIBE(LiveOpsTargetActionPresenter, (LiveOpsTargetActionPresenterOf<ILiveOpsItem>), ())
DESCRIBE(LiveOpsAllocatedItemTargetActionPresenter, (LiveOpsTargetActionPresenterOf<ILiveOpsItem>), ())
DESCRIBE(LiveOpsUrlTargetActionPresenter, (LiveOpsTargetActionPresenterOf<ILiveOpsItem>), ())
DESCRIBE(LiveOpsShowEventsProgressActionPresenter, (LiveOpsTargetActionPresenterOf<ILiveOpsItem>), ())
DESCRIBE(LiveOpsCoinsTargetActionPresenter, (LiveOpsPromiseTargetActionPresenter<ILiveOpsCoinsTargetAction>),
         ())
DESCRIBE(LiveOpsLoyaltyPointsTargetActionPresenter,
         (LiveOpsPromiseTargetActionPresenter<ILiveOpsLoyaltyPointsTargetAction>), (CompletedWithLevelUp))
DESCRIBE(LiveOpsFormTargetActionPresenter, (LiveOpsPromiseTargetActionPresenter<ILiveOpsFormTargetAction>),
         (Failed))

namespace {

// The presenter has gone by the time that the page closes. It is always the same listener, so the service can
// forget it before it gets it again.
const Listener<>& CoinsListener() {
  static const Listener<> listener([] {
    // Looked up when the listener runs instead of being captured, because it is static and can
    // outlive the models. If there is no locator by then, nothing happens.
    if (const auto models = Lumen::World::Find<IModelLocator>()) {
      models->Get<IWalletModel>()->ShowNewCoins();
    }
  });
  return listener;
}

}  // namespace

// ---- At once

void LiveOpsAllocatedItemTargetActionPresenter::Initialize() {
  const auto action = dynamic_pointer_cast<ILiveOpsAllocatedItemTargetAction>(Item()->TargetAction());
  for (const auto& game : *action->Games) Get<IGameModel>()->UnlockGame(game);
}

void LiveOpsUrlTargetActionPresenter::Initialize() {
  const auto action = dynamic_pointer_cast<ILiveOpsUrlTargetAction>(Item()->TargetAction());
  // A missing Url is passed on as an empty string.
  Lumen::App::OpenUrl(action->Url.value_or(""));
}

void LiveOpsShowEventsProgressActionPresenter::Initialize() {
  const auto events = GetVeltroContext()->LiveOps();
  // Without the service no page opens, but OnStartState still completes, so the player isn't held
  // up.
  if (!events) return;
  // Removing first keeps a single subscription: after two openings, one update calls ShowNewCoins
  // once and not twice.
  events->OnUserUpdated.Remove(CoinsListener());
  events->OnUserUpdated.Add(CoinsListener());
  // The same listener also runs when the promise of the page is fulfilled, so the balance catches
  // up even if no update was raised meanwhile.
  events->ShowEventsProgress()->Then(CoinsListener())->Fail([](const Failure& why) {
    Log::Warn("Live events", "Their page can't be shown: {0}", why->what());
  });
}

// ---- When the backend has answered the click

void LiveOpsCoinsTargetActionPresenter::ShowCoins() {
  // An award of 0 queues no notification, yet the wallet is still told to show its coins.
  if (CoinsAwarded() > 0) {
    Get<INotificationsModel>()->Queue(MakeRef<const CoinsAwardedNotification>(CoinsAwarded()));
  }
  Get<IWalletModel>()->ShowNewCoins(CoinsAwarded());
}

void LiveOpsCoinsTargetActionPresenter::OnCompleted() {
  ShowCoins();
  TriggerCompleted();
}

void LiveOpsCoinsTargetActionPresenter::OnFailed(const Failure&) {
  ThrowError(Error::UnableToAwardCoins, {this, &LiveOpsCoinsTargetActionPresenter::TriggerCompleted});
}

namespace Norvik {

DESCRIBE(LiveOpsCoinsTargetActionPresenter, (Veltro::LiveOpsCoinsTargetActionPresenter), ())

void LiveOpsCoinsTargetActionPresenter::OnCompleted() {
  ShowCoins();
  // Raised in place of TriggerCompleted, so a listener has to call that itself; without one this
  // state would never complete.
  Success.Raise();
}

}  // namespace Norvik

void LiveOpsLoyaltyPointsTargetActionPresenter::OnCompleted() {
  if (PointsAwarded() > 0) {
    Get<INotificationsModel>()->Queue(MakeRef<const LoyaltyPointsAwardedNotification>(PointsAwarded()));
  }
  // Fires one trigger or the other, never both, since each leads on from this state.
  if (Get<ILoyaltyModel>()->IsPendingLevelUp()) {
    CompletedWithLevelUp.Fire(Item());
  } else {
    TriggerCompleted();
  }
}

void LiveOpsLoyaltyPointsTargetActionPresenter::OnFailed(const Failure&) {
  ThrowError(Error::UnableToAwardLoyaltyPoints,
             {this, &LiveOpsLoyaltyPointsTargetActionPresenter::TriggerCompleted});
}

// An item that has refused what the player entered is still open, and all others would wait for it.
void LiveOpsFormTargetActionPresenter::OnFailed(const Failure&) {
  ThrowError(Error::UnableToSubmitDetails, {this, [this] { Failed.Fire(Item()); }});
  // Not put off until the error's callback, so the other items needn't wait for the player to
  // dismiss it.
  Item()->Closed(CrmAction::Primary);
}

}  // namespace Veltro
