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

DESCRIBE(LobbyPreloaderPresenter, (PreloaderPresenter), (Completed))
DESCRIBE(LobbyPreloaderView, (LobbyPreloaderView::Base), ())

void LobbyPreloaderPresenter::OnStartState() {
  Get<IOrientationModel>()->SetOrientationPortrait(false);
  const PromiseStep steps[] = {[this] { return PerformGameUpdate(); },
                               [this] { return Get<ILeaguesModel>()->UpdateLeaderboard(); },
                               [this] { return Get<IClubsModel>()->UpdateClubInfo(); }};
  const auto refresh = PromiseSequenceWithAutoProgressReporting::Make();
  for (const PromiseStep& step : steps) refresh->Chain(this, [step] { return PromiseOf(step); });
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
  Get<IWalletModel>()->SynchronizeDisplayBalance();
  Completed.Fire();
}

void LobbyPreloaderView::Initialize() {
  Base::Initialize();
  Presenter()->Translate(*Prefab()->GameLogo, true);
}

}  // namespace Veltro
