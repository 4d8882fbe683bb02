/*
 * Runs the popups that give the player coins: for a new level, a social connection, a manual bonus
 * and club participation. The first three ask the backend for the coins as soon as the presenter
 * is initialised, while the view shows the amount. A tap, or a timer in the level-up popup, calls
 * CollectOrWait, and the popup completes once both the player and the backend are done. Consume
 * then shows the new coins and reports completion. The club popup has nothing to collect, so its
 * press goes straight to Consume.
 */
#include "app/economy/bonuses/CoinPopups.h"

#include "app/economy/IBonusModel.h"
#include "app/economy/IUserModel.h"
#include "app/economy/IWalletModel.h"
#include "base/Classes.h"
#include "framework/statemachine/PrefabObject.h"
#include "framework/ui/text/GroupedText.h"

namespace Veltro {

using Prefabs::Components::Bonuses::BetUnlockedRewardProperties;
using Prefabs::Components::Bonuses::CoinsRewardProperties;
using BonusText = TranslationKeys;

DESCRIBE(Prefabs::Popups::Bonuses::BonusProperties, (PrefabBehaviour),
         (CoinsPrefab, BetUnlockedPrefab, TopHeaderText, MiddleHeaderText, BottomHeaderText,
          CollectButtonText, RewardSocket, CollectButton))
DESCRIBE(Prefabs::Popups::Bonuses::LevelUpBonusProperties, (Prefabs::Popups::Bonuses::BonusProperties),
         (Animation, AutoCollectWaitTime))
DESCRIBE(Prefabs::Popups::Bonuses::SocialConnectBonusProperties, (Prefabs::Popups::Bonuses::BonusProperties),
         ())
DESCRIBE(Prefabs::Popups::ManualBonusProperties, (PrefabBehaviour),
         (HeaderText, CoinsValue, CoinsText, CollectButtonText, CollectButton, Animation))
DESCRIBE(Prefabs::Popups::ClubParticipationBonusProperties, (PrefabBehaviour),
         (HeaderText, CoinsAmountText, CollectButtonText, CollectButton, Animation))
DESCRIBE(Prefabs::Components::Bonuses::CoinsRewardProperties, (PrefabBehaviour), (AmountText, CoinsText))
DESCRIBE(Prefabs::Components::Bonuses::BetUnlockedRewardProperties, (PrefabBehaviour),
         (BetUnlockedHeader, AmountText))
DESCRIBE(HeldBonusPresenter, (CoinsRewardPresenter), ())
DESCRIBE(LevelUpBonusPresenter, (HeldBonusPresenter), ())
DESCRIBE(LevelUpBonusView, (LevelUpBonusView::Base), ())
DESCRIBE(SocialConnectBonusPresenter, (HeldBonusPresenter), ())
DESCRIBE(SocialConnectBonusView, (SocialConnectBonusView::Base), ())
DESCRIBE(ManualBonusPresenter, (HeldBonusPresenter), ())
DESCRIBE(ManualBonusView, (ManualBonusView::Base), ())
DESCRIBE(ClubParticipationBonusPresenter, (PresenterBehaviour), (Completed))
DESCRIBE(ClubParticipationBonusView, (ClubParticipationBonusView::Base), ())

void HeldBonusPresenter::SetBonus(const IBonus& bonus) {
  // Collect sends this type, so a presenter that gets its bonus as a payload must have it before
  // Initialize.
  type_ = bonus.Type;
  BonusAmount = bonus.Amount;
}

void HeldBonusPresenter::Collect() {
  Get<IBonusModel>()
      ->Collect(type_)
      ->Then(this, &HeldBonusPresenter::OnCollectionSuccess)
      ->Fail(this, &HeldBonusPresenter::OnCollectionFailed);
}

void HeldBonusPresenter::Consume() {
  // BonusAmount must be final by now. SetBonus has set it, or LevelUpBonusPresenter::Consume just
  // before this call.
  Get<IWalletModel>()->ShowNewCoins(BonusAmount);
  TriggerCompleted();
}

// ---- For reaching a level

void LevelUpBonusPresenter::Consume() {
  // No SetBonus is called for a level-up, so the amount comes from the reward, read before the
  // model is told that it is collected.
  BonusAmount = Reward().Coins;
  Get<ILevelUpModel>()->Collect();
  HeldBonusPresenter::Consume();
}

// The next session collects it.
void LevelUpBonusPresenter::OnCollectionFailed(const Failure& why) {
  Get<ILevelUpModel>()->Collect();
  HeldBonusPresenter::OnCollectionFailed(why);
}

CumulativeLevelUpReward LevelUpBonusPresenter::Reward() { return Get<ILevelUpModel>()->Reward(); }

std::int32_t LevelUpBonusPresenter::Level() { return Get<IUserModel>()->UserExperience().Value()->Level; }

using PopupMoment = LevelUpPopupAnimationState;

void LevelUpBonusView::Initialize() {
  // The base reads whether the backend has already paid and listens for the answer, which
  // CollectOrWait relies on.
  Base::Initialize();
  const auto prefab = Prefab();
  // Until the popup has come in, nothing handles a tap. OnShown adds the handler and turns the
  // button on.
  prefab->CollectButton->SetInteractable(false);
  prefab->TopHeaderText->SetText(Translate(BonusText::POPUP_LEVEL_UP_BONUS_HEADER, Presenter()->Level()));
  prefab->MiddleHeaderText->SetText(Translate(BonusText::POPUP_LEVEL_UP_BONUS_SUBHEADER_CONGRATS));
  prefab->BottomHeaderText->SetText(Translate(BonusText::POPUP_BONUS_TAP_ANYWHERE_TO_COLLECT));
  ShowReward();
  prefab->Animation->AddListener(PopupMoment::LevelUpIn, this, &LevelUpBonusView::OnShown);
}

void LevelUpBonusView::ShowReward() {
  const CumulativeLevelUpReward reward = Presenter()->Reward();
  const std::string coins = GroupedText(reward.Coins);
  Lumen::Object* const socket = &Prefab()->RewardSocket->Owner();
  // Exactly one panel goes into the socket. Either shows the coins, so an unlocked bet doesn't
  // hide them.
  if (reward.HasUnlockedBet) {
    const auto panel =
        PrefabObject::Instantiate<BetUnlockedRewardProperties>(Prefab()->BetUnlockedPrefab, socket);
    panel->BetUnlockedHeader->SetText(Translate(BonusText::POPUP_LEVEL_UP_BONUS_BET_UNLOCKED_HEADER));
    panel->AmountText->SetText(Translate(BonusText::POPUP_LEVEL_UP_BONUS_BET_UNLOCKED_COINS, coins));
  } else {
    const auto panel = PrefabObject::Instantiate<CoinsRewardProperties>(Prefab()->CoinsPrefab, socket);
    panel->AmountText->SetText(Translate(BonusText::POPUP_LEVEL_UP_BONUS_COINS_AMOUNT, coins));
    panel->CoinsText->SetText(Translate(BonusText::POPUP_LEVEL_UP_BONUS_COINS_HEADER));
  }
}

void LevelUpBonusView::OnShown() {
  // Without this, another LevelUpIn would add a second handler and a second timer.
  Prefab()->Animation->RemoveListener(PopupMoment::LevelUpIn);
  Prefab()->CollectButton->Clicked.Add(this, &LevelUpBonusView::EndWaiting);
  // The timer starts only now, so the time to come in doesn't shorten the player's wait.
  wait_ = ViewTimerExtension::SetTimeout(
      this, [this] { EndWaiting(); }, Prefab()->AutoCollectWaitTime);
  Prefab()->CollectButton->SetInteractable(true);
}

// Reached by the tap or by the timer, whichever is first. It ends both, so CollectOrWait runs
// once: after a tap at half the time, the timer no longer fires.
void LevelUpBonusView::EndWaiting() {
  wait_->Destroy();
  Prefab()->CollectButton->Clicked.Remove(this, &LevelUpBonusView::EndWaiting);
  // This popup asks for the tap in its bottom header, so the waiting text replaces that and not a
  // button label.
  CollectOrWait(*Prefab()->CollectButton, *Prefab()->BottomHeaderText);
}

// Called when both the player and the backend are done, but the coins must wait until the popup
// has gone out: OnHidden calls the base, which consumes.
void LevelUpBonusView::OnComplete() {
  Prefab()->Animation->AddListener(PopupMoment::LevelUpOut, this, &LevelUpBonusView::OnHidden);
  Prefab()->Animation->PlayAnimation(PopupMoment::LevelUpOut);
}

// ---- For a bonus that the player has

void SocialConnectBonusView::OnEnterState() {
  Prefab()->CollectButton->Clicked.Add(Entered(), this, &SocialConnectBonusView::Press);
}

void SocialConnectBonusView::OnStartState() {
  const auto prefab = Prefab();
  prefab->TopHeaderText->SetText(Translate(BonusText::POPUP_SOCIAL_CONNECT_BONUS_HEADER));
  prefab->MiddleHeaderText->SetText(Translate(BonusText::POPUP_SOCIAL_CONNECT_BONUS_SUBHEADER_CONGRATS));
  prefab->BottomHeaderText->SetText(Translate(BonusText::POPUP_SOCIAL_CONNECT_BONUS_SUBHEADER_REWARDS));
  prefab->CollectButtonText->SetText(Translate(BonusText::POPUP_BONUS_COLLECT_BUTTON));
  const auto panel =
      PrefabObject::Instantiate<CoinsRewardProperties>(prefab->CoinsPrefab, &prefab->RewardSocket->Owner());
  panel->AmountText->SetText(Translate(BonusText::NOT_LOCALISED, GroupedText(Presenter()->BonusAmount)));
  panel->CoinsText->SetText(Translate(BonusText::POPUP_SOCIAL_CONNECT_BONUS_COINS_HEADER));
}

// CollectOrWait turns the button off, so a second press can't come while the backend is awaited.
void SocialConnectBonusView::Press() {
  CollectOrWait(*Prefab()->CollectButton, *Prefab()->CollectButtonText);
}

void ManualBonusView::Initialize() {
  Base::Initialize();
  const auto prefab = Prefab();
  const std::string coins = GroupedText(Presenter()->BonusAmount);
  // The presenter's ManualBonus is dereferenced, so the payload must have come by now.
  prefab->HeaderText->SetText(
      Translate(BonusText::POPUP_MANUAL_BONUS_HEADING, Presenter()->ManualBonus->NotificationText));
  prefab->CoinsText->SetText(Translate(BonusText::POPUP_MANUAL_BONUS_COINS));
  prefab->CoinsValue->SetText(Translate(BonusText::POPUP_MANUAL_BONUS_COIN_AMOUNT, coins));
  prefab->CollectButtonText->SetText(Translate(BonusText::POPUP_BONUS_COLLECT_BUTTON));
}

void ManualBonusView::OnEnterState() {
  Prefab()->CollectButton->Clicked.Add(Entered(), this, &ManualBonusView::Press);
}

void ManualBonusView::Press() { CollectOrWait(*Prefab()->CollectButton, *Prefab()->CollectButtonText); }

void ManualBonusView::OnComplete() {
  // What is played and what is awaited differ: ManualBonusOut starts the animation, and
  // ManualBonusOutComplete leads to OnHidden, where the coins are consumed.
  Prefab()->Animation->AddListener(ManualBonusAnimationState::ManualBonusOutComplete, this,
                                   &ManualBonusView::OnHidden);
  Prefab()->Animation->PlayAnimation(ManualBonusAnimationState::ManualBonusOut);
}

// ---- For taking part in a club

void ClubParticipationBonusPresenter::Initialize() { Get<IBonusModel>()->RefreshBonusStatus(); }

void ClubParticipationBonusPresenter::Consume() {
  // There is no amount to hand over as in HeldBonusPresenter: the wallet only brings the displayed
  // balance up to date before completion is reported.
  Get<IWalletModel>()->SynchronizeDisplayBalance();
  Completed.Fire();
}

void ClubParticipationBonusView::Initialize() {
  const auto prefab = Prefab();
  const std::string coins = GroupedText(Presenter()->BonusAmount);
  prefab->HeaderText->SetText(Translate(BonusText::CLUBS_PARTICIPATION_BONUS));
  prefab->CoinsAmountText->SetText(Translate(BonusText::POPUP_MANUAL_BONUS_COIN_AMOUNT, coins));
  prefab->CollectButtonText->SetText(Translate(BonusText::POPUP_BONUS_COLLECT_BUTTON));
}

void ClubParticipationBonusView::OnEnterState() {
  Prefab()->CollectButton->Clicked.Add(Entered(), this, &ClubParticipationBonusView::Press);
  Prefab()->Animation->PlayAnimation(ClubParticipationBonusAnimationState::ClubParticipationBonusIn);
}

void ClubParticipationBonusView::Press() {
  Prefab()->Animation->PlayAnimation(ClubParticipationBonusAnimationState::ClubParticipationBonusOut);
  // With no answer to await, completion follows in the same call and doesn't wait for the
  // animation.
  Presenter()->Consume();
}

}  // namespace Veltro
