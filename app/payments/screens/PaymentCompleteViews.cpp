/*
 * Writes the texts of the popups that follow a purchase, taking the numbers from the presenter and
 * the words from the translator. ShowPurchase fills the labels that the popups share, and the
 * upsale view then replaces one of them. The presenter must have its payload by then, or the
 * amounts are still 0.
 */
#include "app/payments/screens/PaymentCompleteViews.h"

#include "framework/ui/text/GroupedText.h"
#include "games/locale/TranslationKeys.h"
#include "lumen/ui/Label.h"

namespace Veltro {

using CompleteText = TranslationKeys;

DESCRIBE(PaymentCompleteRegularView, (PaymentCompleteRegularView::Base), ())
DESCRIBE(PaymentCompleteCrmView, (PaymentCompleteCrmView::Base), ())
DESCRIBE(PaymentCompleteUpsaleView, (PaymentCompleteUpsaleView::Base), ())

void ShowPurchase(PaymentCompletePresenter& presenter,
                  const Prefabs::Payments::Regular::PaymentCompleteRegularProperties& prefab) {
  const ITranslator& texts = presenter.Translator();
  const auto coins = GroupedText(presenter.PurchasedCoins);
  // Built on the displayed balance, so it is right only while the new coins are held back: 10,000
  // shown and 5,000 bought give 15,000.
  const auto balance = GroupedText(presenter.BalanceAfterPurchase());
  prefab.Heading->SetText(texts.Translate(CompleteText::POPUP_PAYMENT_COMPLETE_HEADING));
  prefab.Subheading->SetText(texts.Translate(CompleteText::POPUP_PAYMENT_COMPLETE_SUBHEADING));
  prefab.CoinsPurchasedTitle->SetText(
      texts.Translate(CompleteText::POPUP_PAYMENT_COMPLETE_COINS_PURCHASED_TITLE));
  prefab.CoinsPurchasedAmount->SetText(
      texts.Translate(CompleteText::POPUP_PAYMENT_COMPLETE_COINS_PURCHASED_AMOUNT, coins));
  prefab.NewBalanceTitle->SetText(texts.Translate(CompleteText::POPUP_PAYMENT_COMPLETE_NEW_BALANCE_TITLE));
  prefab.NewBalanceAmount->SetText(
      texts.Translate(CompleteText::POPUP_PAYMENT_COMPLETE_NEW_BALANCE_AMOUNT, balance));
  prefab.ButtonText->SetText(texts.Translate(CompleteText::POPUP_PAYMENT_COMPLETE_BUTTON));
}

void PaymentCompleteUpsaleView::Initialize() {
  // The base fills in the plain amount first. In the reverse order it would overwrite the text
  // with the multiplier below.
  Base::Initialize();
  Prefab()->CoinsPurchasedAmount->SetText(
      Translate(CompleteText::POPUP_PAYMENT_UPSALE_COMPLETE_COINS_PURCHASED_AMOUNT,
                GroupedText(Presenter()->UnMultipliedPurchasedCoins), GroupedText(Presenter()->Multiplier)));
}

}  // namespace Veltro
