/*
 * Shows the coins that a watched advert has paid and the balance they lead to. The transactions
 * have to arrive through SetPayload() before the view's Initialize(), which reads sum and balance
 * once and writes them into the labels. The button, tied on entering the state, leads to
 * TriggerCompleted().
 */
#include "app/accounts/screens/IronSourceRewardComplete.h"

#include <algorithm>
#include <cmath>

#include "app/economy/IWalletModel.h"
#include "base/Classes.h"
#include "framework/ui/text/GroupedText.h"
#include "games/locale/TranslationKeys.h"

namespace Veltro {

DESCRIBE(Prefabs::Lobby::IronSourceRewardCompleteProperties, (PrefabBehaviour),
         (Heading, Subheading, CoinsAwardedTitle, CoinsAwardedAmount, NewBalanceTitle, NewBalanceAmount,
          LoyaltyPoints, ButtonText, Button))
DESCRIBE(IronSourceRewardCompletePresenter, (PresenterBehaviour), (Completed))
DESCRIBE(IronSourceRewardCompleteView, (IronSourceRewardCompleteView::Base), ())

std::int64_t IronSourceRewardCompletePresenter::AwardedCoins() const {
  constexpr double Most = 1e18;  // that surely fits
  double coins = 0;
  // Each amount loses its fraction before it is added: 250.7 and 100.9 give 250 + 100 = 350, where
  // cutting the sum of 351.6 would give 351. An empty list gives 0.
  for (const auto& transaction : *Transactions) coins += std::trunc(transaction->Amount);
  // Casting a double beyond the range of std::int64_t, about 9.22e18, is undefined. The clamp
  // turns a sum of 1e300 into 1e18 first.
  return static_cast<std::int64_t>(std::clamp(coins, -Most, Most));
}

std::int64_t IronSourceRewardCompletePresenter::BalanceAfterAward() {
  // The award isn't added here, as the server's figure is taken to contain it already.
  return Get<IWalletModel>()->ServerBalance().Value();
}

void IronSourceRewardCompletePresenter::TriggerCompleted() {
  // The wallet is told before Completed leads away from the screen.
  Get<IWalletModel>()->ShowNewCoins();
  Completed.Fire();
}

void IronSourceRewardCompleteView::Initialize() {
  using Key = TranslationKeys;
  const auto prefab = Prefab();
  const std::string awarded = GroupedText(Presenter()->AwardedCoins());
  const std::string balance = GroupedText(Presenter()->BalanceAfterAward());
  prefab->Heading->SetText(Translate(Key::POPUP_REWARD_AD_COMPLETE_HEADING));
  prefab->Subheading->SetText(Translate(Key::POPUP_REWARD_AD_COMPLETE_SUBHEADING));
  prefab->CoinsAwardedTitle->SetText(Translate(Key::POPUP_REWARD_AD_COMPLETE_COINS_PURCHASED_TITLE));
  prefab->CoinsAwardedAmount->SetText(
      Translate(Key::POPUP_REWARD_AD_COMPLETE_COINS_PURCHASED_AMOUNT, awarded));
  prefab->NewBalanceTitle->SetText(Translate(Key::POPUP_REWARD_AD_COMPLETE_NEW_BALANCE_TITLE));
  prefab->NewBalanceAmount->SetText(Translate(Key::POPUP_REWARD_AD_COMPLETE_NEW_BALANCE_AMOUNT, balance));
  prefab->ButtonText->SetText(Translate(Key::POPUP_REWARD_AD_COMPLETE_BUTTON));
}

void IronSourceRewardCompleteView::OnEnterState() {
  Prefab()->Button->Clicked.Add(Entered(), Presenter().Get(),
                                &IronSourceRewardCompletePresenter::TriggerCompleted);
}

}  // namespace Veltro
