/*
 * Shows what the jackpots have won and the balance, and consumes the wins when the player presses
 * the button. Both amounts are read once: the win by the presenter and the balance by the view as
 * it fills its labels. The presenter has to be initialized first, or the view would show a win of
 * 0.
 */
#include "app/ingame/wins/JackpotBalanceScreen.h"

#include "app/economy/IWalletModel.h"
#include "app/ingame/jackpots/IJackpotsModel.h"
#include "base/Classes.h"
#include "framework/ui/text/GroupedText.h"
#include "games/locale/TranslationKeys.h"

namespace Veltro {

DESCRIBE(Prefabs::Popups::JackpotBalanceChangedProperties, (PrefabBehaviour),
         (Heading, Subheading, CoinsPurchasedTitle, CoinsPurchasedAmount, NewBalanceTitle, NewBalanceAmount,
          ButtonText, Button))
DESCRIBE(JackpotWinBalanceChangedPresenter, (PresenterBehaviour), (Completed))
DESCRIBE(JackpotWinBalanceChangedView, (JackpotWinBalanceChangedView::Base), ())

void JackpotWinBalanceChangedPresenter::Initialize() {
  // Taken while the wins are still in the model, as Consume() uses them up.
  BonusAmount = Get<IJackpotsModel>()->GetJackpotWinsTotal<IJackpotSingleWin>();
}

std::int64_t JackpotWinBalanceChangedPresenter::BalanceAfterWin() {
  return Get<IWalletModel>()->DisplayBalance().Value();
}

void JackpotWinBalanceChangedPresenter::Consume() {
  // Consumed before Completed fires, so that whoever goes on from there doesn't meet them again.
  Get<IJackpotsModel>()->ConsumeJackpotWins<IJackpotSingleWin>();
  Completed.Fire();
}

void JackpotWinBalanceChangedView::Initialize() {
  using Key = TranslationKeys;
  const auto prefab = Prefab();
  // Both amounts become text here, since the translations below take them as arguments.
  const std::string won = GroupedText(Presenter()->BonusAmount);
  const std::string balance = GroupedText(Presenter()->BalanceAfterWin());
  prefab->Heading->SetText(Translate(Key::POPUP_JACKPOT_WIN_BALANCE_CHANGED_HEADING));
  prefab->Subheading->SetText(Translate(Key::POPUP_JACKPOT_WIN_BALANCE_CHANGED_SUBHEADING));
  prefab->CoinsPurchasedTitle->SetText(Translate(Key::POPUP_JACKPOT_WIN_BALANCE_CHANGED_WIN_TITLE));
  prefab->CoinsPurchasedAmount->SetText(Translate(Key::POPUP_JACKPOT_WIN_BALANCE_CHANGED_WIN_AMOUNT, won));
  prefab->NewBalanceTitle->SetText(Translate(Key::POPUP_JACKPOT_WIN_BALANCE_CHANGED_NEW_BALANCE_TITLE));
  prefab->NewBalanceAmount->SetText(
      Translate(Key::POPUP_JACKPOT_WIN_BALANCE_CHANGED_NEW_BALANCE_AMOUNT, balance));
  prefab->ButtonText->SetText(Translate(Key::POPUP_JACKPOT_WIN_BALANCE_CHANGED_BUTTON));
}

void JackpotWinBalanceChangedView::OnEnterState() {
  // Bound to the entered state, so the button does nothing before it.
  Prefab()->Button->Clicked.Add(Entered(), Presenter().Get(), &JackpotWinBalanceChangedPresenter::Consume);
}

}  // namespace Veltro
