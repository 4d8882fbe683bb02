/*
 * Decides when a popup or an exit may interrupt a game. The handlers are asked when the state
 * starts, unless a round is being played, and again whenever a round ends. A handler that finds
 * something fires its trigger, and whoever listens then leaves the state. Notifications are
 * enabled just between entry and exit.
 */
#include "app/ingame/GameHandlersPresenter.h"

#include "app/ingame/GameOrientation.h"
#include "app/ingame/INotificationsModel.h"
#include "app/popups/LevelUpHandler.h"
#include "app/popups/LiveOpsEndLocationHandler.h"
#include "app/popups/PopupHandlers.h"
#include "framework/app/IOrientationModel.h"
#include "games/kit/game/IPavexGameState.h"
#include "games/kit/host/IPavexModel.h"
#include "lumen/scene/Frames.h"

namespace Veltro {

DESCRIBE(GameHandlersPresenter, (HandlersPresenter),
         (Close, SingleJackpotWin, MultiTierJackpotWin, LevelUp, FastReload, ManualBonus, TournamentRewards,
          UserRemovedFromClub, LiveOpsItem, AdRewards, LeagueRewards))

void GameHandlersPresenter::Initialize() {
  pavexModel_ = Get<IPavexModel>();
  notificationsModel_ = Get<INotificationsModel>();
  // Added here and not in OnEnterState, which runs again after each popup and could add a further
  // listener every time.
  pavexModel_->PlayEnded.Add(this, &GameHandlersPresenter::OnPlayEnded);
}

void GameHandlersPresenter::OnEnterState() {
  HandlersPresenter::OnEnterState();
  notificationsModel_->SetIsEnabled(true);
}

void GameHandlersPresenter::OnStartState() {
  const auto game = pavexModel_->CurrentGameState();
  // A round under way is left alone, as OnPlayEnded asks when it is over. Without a game state
  // there is nothing to wait for.
  if (!game || !game->IsPlaying()) ProcessHandlers();
}

// Whoever fails here, those who listen behind it still let the player leave the game.
void GameHandlersPresenter::OnPlayEnded() {
  Lumen::Frames::Attempt(this, [this] { ProcessHandlers(); });
}

void GameHandlersPresenter::OnExitState() {
  notificationsModel_->SetIsEnabled(false);
  HandlersPresenter::OnExitState();
}

void GameHandlersPresenter::RegisterHandlers() {
  constexpr bool alwaysActive = false;

  // The order is the priority: what is added first is asked first, so leaving for an end location
  // comes before any jackpot popup.
  AddHandler(MakeRef<MultiTierJackpotPendingBalanceUpdateHandler>());
  AddHandler(MakeRef<LiveOpsEndLocationHandler>(
      Listener<Ref<ILiveOpsEndLocation>>(this, [this](const auto&) { LeaveForEndLocation(); })));
  AddHandler(MakeRef<SingleJackpotWinHandler>(Fire(SingleJackpotWin)));
  AddHandler(MakeRef<MultiTierJackpotWinHandler>(Fire(MultiTierJackpotWin)));
  AddHandler(MakeRef<LevelUpHandler>(Fire(LevelUp)));
  AddHandler(MakeRef<FastReloadHandler>(Fire(FastReload)));
  AddHandler(MakeRef<ManualBonusHandler>(Fire(ManualBonus), alwaysActive));
  AddHandler(MakeRef<TournamentRewardsHandler>(Fire(TournamentRewards)));
  AddHandler(MakeRef<UserRemovedFromClubHandler>(Fire(UserRemovedFromClub), alwaysActive));
  AddHandler(MakeRef<LiveOpsHandler>(Fire(LiveOpsItem)));
  AddHandler(MakeRef<AdRewardsHandler>(Fire(AdRewards), alwaysActive));
  // Checked at each registration. A game of unknown display mode doesn't count as upright.
  if (!IsUpright(pavexModel_->CurrentGameSession())) {  // else these rewards wait for the lobby
    AddHandler(MakeRef<LeagueRewardsHandler>(Fire(LeagueRewards), alwaysActive));
  }
}

// The lobby knows the way there.
void GameHandlersPresenter::LeaveForEndLocation() {
  // This has to precede Close, whose listeners may leave the game at once.
  Get<IOrientationModel>()->SetOrientationPortrait(false);
  Close.Fire();
}

}  // namespace Veltro
