/*
 * Decides, handler by handler, whether something is due to be shown, and takes the turn with it if
 * so. Handle() asks the models and returns true once the turn is taken; false leaves it to the
 * next handler. Several handlers also subscribe in Initialize(), so that news reaches them between
 * such rounds. What they show is read from the models and services at that moment, so a handler
 * may be asked again and again.
 */
#include "app/popups/PopupHandlers.h"

#include "app/accounts/signin/ISocialSignInModel.h"
#include "app/clubs/IClubsModel.h"
#include "app/clubs/IUserFlagsModel.h"
#include "app/economy/IProfileModel.h"
#include "app/economy/ITutorialModel.h"
#include "app/economy/IWalletModel.h"
#include "app/economy/bonuses/BonusExtensions.h"
#include "app/ingame/IMtjModel.h"
#include "app/ingame/jackpots/IJackpotsModel.h"
#include "app/liveops/ILiveOpsModel.h"
#include "app/payments/IPaymentsService.h"
#include "bridges/ads/IIronSourceService.h"
#include "games/kit/game/IPavexGameState.h"
#include "games/kit/host/IPavexModel.h"
#include "platform/context/IVeltroContext.h"

namespace Veltro {

// Whatever TakeTurn() returns is dropped, so that the handlers behind this one are still asked.
bool ActionHandler::Handle() {
  TakeTurn();
  return false;
}

bool TutorialHandler::Handle() {
  const auto tutorial = Get<ITutorialModel>();
  if (tutorial->HasSeenTutorial()) return false;
  TakeTurn();
  // The callback may have let go of this handler by now, so only the local model is used here, no
  // member.
  tutorial->SetTutorialSeen();
  return true;
}

void PaymentsResumptionHandler::Initialize() {
  const auto payments = GetVeltroContext()->Payments();
  if (!payments) return;
  // The flag that comes with the event is ignored, as Handle() reads the wallet's own state.
  payments->ResumptionRequiredChanged.Add(this, [this](bool) {
    if (!Get<IWalletModel>()->IsPurchasing()) Handle();  // else that purchase's own screens tell of it
  });
}

bool PaymentsResumptionHandler::Handle() {
  const auto wallet = Get<IWalletModel>();
  if (!wallet->IsResumptionRequired() || wallet->ResumptionHasBeenAttemptedRecently()) return false;
  if (!wallet->IsInitializing()) return TakeTurn();
  // The first call gets the old value false and starts the wait; a second one during it gets true
  // and leaves, so one continuation is attached, not two.
  if (std::exchange(waitsForShop_, true)) return false;
  wallet->InitializeWallet()->Then(this, [this] {
    // Cleared before Handle(), which checks everything afresh and may have to wait once more.
    waitsForShop_ = false;
    Handle();
  });
  return false;
}

bool FastReloadHandler::Handle() {
  const auto game = Get<IPavexModel>()->CurrentGameState();
  return game && game->IsPendingRestart() && TakeTurn();
}

bool DailyWheelBonusesHandler::Handle() {
  const auto model = Get<IBonusModel>();
  const auto wheel = model->TryGetBonus<ISpinWheelBonus>();
  // Only the spin wheel's own bonus decides. The others come along with it but can't open the
  // wheel themselves.
  if (!wheel || !ScheduledBonusExtensions::GetIsReady(*wheel) || model->IsRefused(wheel->Type)) return false;
  const auto bonuses = MakeRef<DailyWheelBonuses>();
  // The order is that of DailyWheelBonusTypes, not of the model, and a type without a bonus is
  // left out.
  for (const BonusType type : DailyWheelBonusTypes) {
    if (const auto bonus = model->TryGetBonus(type)) bonuses->Bonuses.push_back(bonus);
  }
  return TakeTurn(bonuses);
}

bool SocialConnectBonusHandler::Handle() {
  const auto model = Get<IBonusModel>();
  const auto bonus = model->TryGetBonus<ISocialConnectBonus>();
  return bonus && !bonus->IsCollected && bonus->Amount > 0 && !model->IsRefused(bonus->Type) &&
         Get<ISocialSignInModel>()->IsAnyAccountConnected() && TakeTurn(bonus);
}

void ManualBonusHandler::Initialize() {
  const auto bonuses = Get<IBonusModel>();
  bonuses->SubscribeToBonus<IManualOtherBonus>(this, &ManualBonusHandler::WhenReceived);
  bonuses->SubscribeToBonus<IManualVipWeeklyBonus>(this, &ManualBonusHandler::WhenReceived);
  bonuses->SubscribeToBonus<IManualVipDiscretionaryBonus>(this, &ManualBonusHandler::WhenReceived);
}

// Autoplay holds back even an always active handler here, unlike in WhenReceived(). The chain ends
// at the first bonus that is taken: with the first one collected and a weekly one open, the weekly
// one is shown.
bool ManualBonusHandler::Handle() {
  if (IsAutoPlaying()) return false;
  const auto bonuses = Get<IBonusModel>();
  return Offer(bonuses->TryGetBonus<IManualOtherBonus>()) ||
         Offer(bonuses->TryGetBonus<IManualVipWeeklyBonus>()) ||
         Offer(bonuses->TryGetBonus<IManualVipDiscretionaryBonus>());
}

void ManualBonusHandler::WhenReceived(const Ref<IManualBonus>& bonus) {
  if (IsAlwaysActive() || !IsAutoPlaying()) Offer(bonus);
}

// Null stands for no bonus of that kind, so callers pass on what TryGetBonus() gives them
// unchecked.
bool ManualBonusHandler::Offer(const Ref<IManualBonus>& bonus) const {
  return bonus && bonus->IsReady() && !bonus->IsCollected && !Get<IBonusModel>()->IsRefused(bonus->Type) &&
         TakeTurn(bonus);
}

void LeagueRewardsHandler::Initialize() {
  // Going through Handle() keeps the check for autoplay, even for news that arrives by itself.
  if (IsAlwaysActive()) Get<ILeaguesModel>()->LeagueDataUpdated.Add(this, [this](const auto&) { Handle(); });
}

bool LeagueRewardsHandler::Handle() {
  if (IsAutoPlaying()) return false;
  const auto rewards = Get<ILeaguesModel>()->TryGetLeagueUncollectedRewards();
  // Tests whether there is a list, not whether it holds anything: an empty one still takes the
  // turn.
  return rewards && TakeTurn(rewards);
}

void UserRemovedFromClubHandler::Initialize() {
  if (!IsAlwaysActive()) return;
  Get<IClubsModel>()->UserRemovedFromClubNotified.Add(this, &UserRemovedFromClubHandler::WhenNotified);
}

// Who is in another club by now needn't hear of it.
bool UserRemovedFromClubHandler::Handle() {
  // The order matters where asking uses up the answer: CheckKickedOut() isn't called during
  // autoplay or while the player is in a club.
  return !IsAutoPlaying() && !Get<IClubsModel>()->IsInClub() &&
         (Get<IClubsModel>()->CheckKickedOut() || Get<IUserFlagsModel>()->UserRemovedFromClub()) &&
         TakeTurn();
}

// The turn waits for the fresh profile, and the conditions of Handle() aren't checked on this
// path.
void UserRemovedFromClubHandler::WhenNotified() {
  Get<IClubsModel>()->ResetClubInfo();
  Get<IProfileModel>()->RetrieveProfile()->Then(this, [this](const auto&) { TakeTurn(); });
}

void AdRewardsHandler::Initialize() {
  adverts_ = GetVeltroContext()->IronSource();
  if (adverts_ && IsAlwaysActive()) {
    adverts_->CompletedAdReward.Add(this, [this](const auto& transactions) { TakeTurn(transactions); });
  }
}

bool AdRewardsHandler::Handle() {
  // Taking the rewards removes them from the service, so this comes right before the turn that
  // shows them. Without a service, or before Initialize(), there are none.
  const auto transactions = adverts_ ? adverts_->TakeAdRewards() : nullptr;
  return transactions && TakeTurn(transactions);
}

void TournamentRewardsHandler::Initialize() {
  if (IsAlwaysActive()) Get<ILeaguesModel>()->LeagueDataUpdated.Add(this, [this](const auto&) { Handle(); });
}

bool TournamentRewardsHandler::Handle() {
  if (IsAutoPlaying()) return false;
  const auto rewards = Get<ILeaguesModel>()->TryGetIntraTournamentUncollectedRewards();
  return rewards && TakeTurn(rewards);
}

void LiveOpsHandler::Initialize() {
  Get<ILiveOpsModel>()->PendingItem.Add(this, &LiveOpsHandler::WhenPending);
}

bool LiveOpsHandler::Handle() {
  const auto liveOps = Get<ILiveOpsModel>();
  return liveOps->HasPendingItem() && TakeTurn(liveOps->GetPendingItem());
}

// The check for a round in play belongs to the event alone; Handle() shows the item whenever it is
// asked.
void LiveOpsHandler::WhenPending() {
  if (!IsPlaying()) Handle();
}

bool SingleJackpotWinHandler::Handle() {
  if (!Get<IJackpotsModel>()->HasJackpotWins<IJackpotSingleWin>()) return false;
  // Stopped before the turn, so that no further spin starts by itself behind the popup.
  Get<IPavexModel>()->StopAutospins();
  return TakeTurn();
}

bool MultiTierJackpotWinHandler::Handle() {
  const auto wins = Get<IJackpotsModel>()->GetJackpotWins<IJackpotMultiTierWin>();
  if (wins.empty()) return false;
  Get<IMtjModel>()->SaveCurrentGameSession();
  // One win for each turn: with wins 4 and 9, this shows 4.
  return TakeTurn(wins.front());
}

bool MultiTierJackpotPendingBalanceUpdateHandler::Handle() {
  const auto jackpots = Get<IMtjModel>();
  if (jackpots->PendingBalanceUpdate()) {
    // The balance is brought up to date before the model is told that this is done.
    Get<IWalletModel>()->SynchronizeDisplayBalance();
    jackpots->PendingBalanceUpdated();
  }
  return false;
}

}  // namespace Veltro
