/*
 * Runs three short messages about a game that recovers or restarts, each shown for at least two
 * seconds. The recovery and reload presenters wait for two things, the timer and the game, and
 * whichever comes last makes LeaveWhenOver fire the trigger; the failed recovery waits for the
 * timer alone. The views only set one text each.
 */
#include "app/lobby/messages/GameMessageScreens.h"

#include "app/economy/IWalletModel.h"
#include "games/kit/game/IPavexGameState.h"
#include "games/locale/TranslationKeys.h"

namespace Veltro {
namespace {

constexpr Lumen::Seconds TimeToRead{2};

}  // namespace

DESCRIBE(Prefabs::Popups::RecoveryEnteredProperties, (PrefabBehaviour), (Message))
DESCRIBE(Prefabs::Popups::RecoveryFailedProperties, (PrefabBehaviour), (Message))
DESCRIBE(Prefabs::Popups::FastReloadProperties, (PrefabBehaviour), (Message))
DESCRIBE(RecoveryEnteredPresenter, (PresenterBehaviour), (Completed, Failed))
DESCRIBE(RecoveryEnteredView, (RecoveryEnteredView::Base), ())
DESCRIBE(RecoveryFailedPresenter, (PresenterBehaviour), (Completed))
DESCRIBE(RecoveryFailedView, (RecoveryFailedView::Base), ())
DESCRIBE(FastReloadPresenter, (PresenterBehaviour), (Closed))
DESCRIBE(FastReloadView, (FastReloadView::Base), ())

bool RecoveryEnteredPresenter::HasCompletedRecovery() {
  // Counts a failed recovery as over too, which relies on RecoveryFailed standing after
  // RecoveryComplete in LoadingStatus.
  return Get<IPavexModel>()->CurrentLoadingStatus().Value() >= LoadingStatus::RecoveryComplete;
}

void RecoveryEnteredPresenter::Initialize() {
  Get<IPavexModel>()->CurrentLoadingStatus().OnChange.Add(this,
                                                          &RecoveryEnteredPresenter::OnLoadingStatusChanged);
  StartRoutine(ExpireMessage());
}

Lumen::Routine RecoveryEnteredPresenter::ExpireMessage() {
  co_yield TimeToRead;
  hasExpired_ = true;
  LeaveWhenOver();
}

void RecoveryEnteredPresenter::LeaveWhenOver() {
  // Reached from the timer and from each status change. If the recovery is over after 0.5 s, this
  // returns until the timer has run out at 2 s.
  if (!hasExpired_ || !HasCompletedRecovery()) return;
  auto& status = Get<IPavexModel>()->CurrentLoadingStatus();
  // Unsubscribes before firing, or a later status change would fire a trigger a second time.
  status.OnChange.Remove(this, &RecoveryEnteredPresenter::OnLoadingStatusChanged);
  Log::Info(this, "OnRecoveryComplete: {0}", status.Value());
  (status.Value() == LoadingStatus::RecoveryComplete ? Completed : Failed).Fire();
}

void RecoveryFailedPresenter::Initialize() { StartRoutine(OnMessageExpired()); }

Lumen::Routine RecoveryFailedPresenter::OnMessageExpired() {
  co_yield TimeToRead;
  Completed.Fire();
}

void FastReloadPresenter::OnEnterState() {
  const auto games = Get<IPavexModel>();
  // Subscribed before RestartGame is called, so an end raised within that call is not missed.
  games->RestartEnded.Add(Entered(), this, &FastReloadPresenter::OnRestartCompleted);
  StartRoutine(OnWaitTimeExpired());
  games->RestartGame();
}

Lumen::Routine FastReloadPresenter::OnWaitTimeExpired() {
  co_yield TimeToRead;
  hasExpired_ = true;
  const auto state = Get<IPavexModel>()->CurrentGameState();
  // Catches a restart that is over without the event having been heard. The event is needed as
  // well, since the state can still say restarting after it was raised.
  if (!state || !state->IsRestarting()) hasRestarted_ = true;
  LeaveWhenOver();
}

void FastReloadPresenter::OnRestartCompleted() {
  hasRestarted_ = true;
  LeaveWhenOver();
}

void FastReloadPresenter::LeaveWhenOver() {
  if (!hasExpired_ || !hasRestarted_) return;
  // Comes before Closed, so the wallet has been told to synchronise by the time a listener acts.
  Get<IWalletModel>()->SynchronizeDisplayBalance();
  Closed.Fire();
}

void RecoveryEnteredView::Initialize() {
  Prefab()->Message->SetText(Translate(TranslationKeys::GAME_RECOVERY_ENTERED));
}

void RecoveryFailedView::Initialize() {
  Prefab()->Message->SetText(Translate(TranslationKeys::GAME_RECOVERY_FAILED));
}

void FastReloadView::Initialize() {
  Prefab()->Message->SetText(Translate(TranslationKeys::GAME_FAST_RELOAD));
}

}  // namespace Veltro
