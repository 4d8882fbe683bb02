/*
 * Decides what the player meets on coming to the lobby. On entry the base class has
 * RegisterHandlers fill its list, and OnStartState then asks the handlers in that order. The first
 * to take the turn ends the round; if none does, buttons and notifications are turned on.
 * OnExitState turns both off and lets the base dispose of the handlers. Initialize has to run
 * first, as it fetches the two models that the other steps use.
 */
#include "app/lobby/widgets/LobbyHandlersPresenter.h"

#include "app/ingame/INotificationsModel.h"
#include "app/liveops/LiveOpsEndLocations.h"
#include "app/popups/LiveOpsEndLocationHandler.h"
#include "app/popups/PopupHandlers.h"
#include "framework/app/IApplicationModel.h"
#include "games/catalogue/IGameModel.h"

namespace Veltro {

DESCRIBE(LobbyHandlersPresenter, (HandlersPresenter),
         (DailyWheelBonuses, SocialConnectBonus, SwitchCategory, PaymentsResumption, ManualBonus, Tutorial,
          LeagueRewards, TournamentRewards, UserRemovedFromClub, LiveOpsItem, AdRewards))

void LobbyHandlersPresenter::Initialize() {
  applicationModel_ = Get<IPallowApplicationModel>();
  notificationsModel_ = Get<INotificationsModel>();
  applicationModel_->DisableUI();  // a transition may show the lobby first, and other screens leave it on
}

void LobbyHandlersPresenter::OnStartState() {
  // Nothing may follow a taken turn: a fired trigger can leave the lobby within this call, and the
  // buttons would then come on after OnExitState had turned them off.
  if (ProcessHandlers()) return;
  applicationModel_->EnableUI();
  notificationsModel_->SetIsEnabled(true);
}

void LobbyHandlersPresenter::OnExitState() {
  applicationModel_->DisableUI();
  notificationsModel_->SetIsEnabled(false);
  HandlersPresenter::OnExitState();
}

void LobbyHandlersPresenter::RegisterHandlers() {
  // Among the handlers given this flag, those for ad rewards and for removal from the club also
  // fire when their news comes while the lobby already stands open.
  constexpr bool alwaysActive = true;

  // The order of these calls is the order of precedence: what an earlier handler shows keeps the
  // later ones waiting for another visit.
  AddHandler(MakeRef<DailyWheelBonusesHandler>(Fire(DailyWheelBonuses)));
  // Does its work and lets the round go on. Standing second, it starts the music only on a visit
  // where no daily wheel is waiting.
  AddHandler(MakeRef<ActionHandler>(Listener<>(this, &LobbyHandlersPresenter::PlayLobbyMusic)));
  AddHandler(MakeRef<SocialConnectBonusHandler>(Fire(SocialConnectBonus)));
  AddHandler(MakeRef<LiveOpsEndLocationHandler>(
      Listener<Ref<ILiveOpsEndLocation>>(this, &LobbyHandlersPresenter::ShowLiveOpsEndLocation)));
  AddHandler(MakeRef<PaymentsResumptionHandler>(Fire(PaymentsResumption)));
  AddHandler(MakeRef<ManualBonusHandler>(Fire(ManualBonus), alwaysActive));
  AddHandler(MakeRef<TutorialHandler>(Fire(Tutorial)));
  AddHandler(MakeRef<LeagueRewardsHandler>(Fire(LeagueRewards), alwaysActive));
  AddHandler(MakeRef<TournamentRewardsHandler>(Fire(TournamentRewards), alwaysActive));
  AddHandler(MakeRef<UserRemovedFromClubHandler>(Fire(UserRemovedFromClub), alwaysActive));
  AddHandler(MakeRef<LiveOpsHandler>(Fire(LiveOpsItem)));
  AddHandler(MakeRef<AdRewardsHandler>(Fire(AdRewards), alwaysActive));
}

void LobbyHandlersPresenter::PlayLobbyMusic() { applicationModel_->SetBackgroundMusicStatus(true); }

void LobbyHandlersPresenter::ShowLiveOpsEndLocation(const Ref<ILiveOpsEndLocation>& endLocation) {
  if (const auto toGame = dynamic_pointer_cast<ILiveOpsGameEndLocation>(endLocation)) {
    const auto games = Get<IGameModel>();
    if (games->CurrentCategoryContainsGame(toGame->Game)) return;  // the strip of games opens it
    // The place is not executed here, unlike a category, because changing the category brings the
    // player only near the game.
    SwitchCategory.Fire(games->FindGameInAnyCategory(toGame->Game));
  } else if (const auto toCategory = dynamic_pointer_cast<ILiveOpsCategoryEndLocation>(endLocation)) {
    // Executed before the trigger fires, since firing can leave the lobby at once. The switch
    // itself is all that this place asks for.
    toCategory->Execute();
    SwitchCategory.Fire(toCategory->Category);
  } else if (dynamic_pointer_cast<ILiveOpsProductEndLocation>(endLocation)) {
    // The same trigger that PaymentsResumptionHandler fires, so its listeners cannot tell the two
    // reasons apart.
    PaymentsResumption.Fire();  // leads to the shop, which finds the product
  }
}

}  // namespace Veltro
