/*
 * On entering its start state, runs three refreshes one after the other: the game update, the
 * leaderboard and the club info. Each finished step moves the progress on, which reaches the view
 * through the presenter's property, and the end of the chain, good or bad, fires Completed.
 * Everyone who listens to the chain is attached before it is started.
 */
#include "app/lobby/start/LobbyPreloader.h"

#include "app/clubs/IClubsModel.h"
#include "app/competitions/ILeaguesModel.h"
#include "app/economy/IWalletModel.h"
#include "backend/api/IEbrixService.h"
#include "backend/api/RequestRecords.h"
#include "core/promises/Follow.h"
#include "core/promises/PromiseOf.h"
#include "framework/app/IOrientationModel.h"
#include "platform/context/IVeltroContext.h"

namespace Veltro {

DESCRIBE(Prefabs::Views::LobbyPreloaderProperties, (Prefabs::Views::PreloaderProperties), ())
DESCRIBE(LobbyPreloaderPresenter, (PreloaderPresenter), (Completed))
DESCRIBE(LobbyPreloaderView, (LobbyPreloaderView::Base), ())

void LobbyPreloaderPresenter::OnStartState() {
  Get<IOrientationModel>()->SetOrientationPortrait(false);
  const auto refresh = PromiseSequenceWithAutoProgressReporting::Make();
  // Not wrapped in WaitPatiently, so its answer is awaited however long it takes; the two steps
  // below share a limited patience.
  refresh->Chain(this, [this] { return PromiseOf([this] { return PerformGameUpdate(); }); });
  const PromiseStep steps[] = {[this] { return Get<ILeaguesModel>()->UpdateLeaderboard(); },
                               [this] { return Get<IClubsModel>()->UpdateClubInfo(); }};
  for (const auto& step : steps) {
    // The step is copied into the closure, since the array is gone once this method returns, while
    // the chain may still be running.
    refresh->Chain(this, [this, step] { return WaitPatiently(PromiseOf(step)); });
  }
  refresh->Progress(this, &LobbyPreloaderPresenter::ReportDownloadProgress)
      ->Finally(this, &LobbyPreloaderPresenter::OnPreloadComplete);
  refresh->Do();
}

Ref<Promise<>> LobbyPreloaderPresenter::PerformGameUpdate() {
  const auto request = MakeRef<GameUpdateRequest>();
  request->User = request->Bonuses = request->Jackpots = request->GameCategories = true;
  return OutcomeOf(GetVeltroContext()->Ebrix()->GameUpdateCall(request));
}

// Also after a failure: else the first lobby would open with an empty purse.
void LobbyPreloaderPresenter::OnPreloadComplete() {
  // Comes before Completed, so that whoever listens there finds the balance already asked to
  // synchronise.
  Get<IWalletModel>()->SynchronizeDisplayBalance();
  Completed.Fire();
}

void LobbyPreloaderView::Initialize() {
  Base::Initialize();
  Presenter()->Translate(*Prefab()->GameLogo, true);
}

}  // namespace Veltro
