/*
 * Runs the upsale wheel in two rounds over one presenter and one view. The first payload fills the
 * segments and remembers their ids; the view then offers a turn, and pressing the button sends the
 * product off to be bought. The second payload looks up the paid multiplier among those ids and
 * sets the landing position and the sums, which the view shows after the spin. HasPurchasedUpsale
 * tells the rounds apart, for the display as well as for what both buttons do.
 */
#include "app/payments/screens/UpsaleScreen.h"

#include <algorithm>

#include "app/economy/IWalletModel.h"
#include "app/payments/screens/FireAfterSounds.h"
#include "base/Classes.h"
#include "bridges/analytics/IAnalyticsModel.h"
#include "framework/ui/text/GroupedText.h"
#include "games/locale/ILocaleModel.h"
#include "games/locale/TranslationKeys.h"

namespace Veltro {

using WheelText = TranslationKeys;

DESCRIBE(Prefabs::Payments::Upsale::UpsalePrePurchaseProperties, (PrefabBehaviour),
         (Container, MultiplierTitle, MultiplierValue, MultiplierSubtext))
DESCRIBE(Prefabs::Payments::Upsale::UpsalePostPurchaseProperties, (PrefabBehaviour),
         (Container, OriginalCoinsValue, MultiplierSymbol, MultiplierValue, EqualsSymbol, FinalCoinsValue))
DESCRIBE(Prefabs::Payments::UpsaleProperties, (Prefabs::Popups::GenericProperties),
         (WheelSegmentLibrary, Wheel, TitleImage, Heading, SubHeading, SpinButtonText, PrePurchase,
          PostPurchase, SpinButton, WheelAudio, CelebrationSound, TickingSound))
DESCRIBE(UpsalePresenter, (PresenterBehaviour), (Completed, PurchaseUpsale, Closed))
DESCRIBE(UpsaleView, (UpsaleView::Base), ())

void UpsalePresenter::SetPayload(const Ref<IStoreProduct>& product) {
  // Starts a new offer, so whatever an earlier one left in the segments and ids has to go first.
  HasPurchasedUpsale = false;
  product_ = product;
  ProductPrice = product->LocalizedPriceString;
  HighestPrizeSegment = 0;
  Segments.clear();
  segmentIds_.clear();
  const auto multipliers = Get<IWalletModel>()->UpsaleWheelMultipliers();
  // Without multipliers the wheel stays empty and the highest prize 0. A later payment then finds
  // no segment and takes the way without a spin.
  if (!multipliers) return;
  for (const auto& one : *multipliers) {
    const auto position = static_cast<std::int32_t>(Segments.size());
    Segments.push_back({WheelSegmentType::Multiplier, one->Multiplier, position});
    // Pushed together with the segment, so that an index in segmentIds_ is also the position on
    // the wheel. The landing position relies on it.
    segmentIds_.push_back(one->Id);
    HighestPrizeSegment = std::max<std::int64_t>(HighestPrizeSegment, one->Multiplier);
  }
}

void UpsalePresenter::SetPayload(const Ref<Data::PaymentTransaction>& transaction) {
  // Segments and segmentIds_ are left as the offer made them, since the wheel on the screen was
  // built from them.
  HasPurchasedUpsale = true;
  transaction_ = transaction;
  const auto won = transaction->FindMultiplier(*Get<IWalletModel>());
  // Compared by id and not by reference, as the wallet may hold other objects by now. With the ids
  // 11, 12 and 13, a won 12 gives position 1.
  const auto segment = won ? std::ranges::find(segmentIds_, won->Id) : segmentIds_.end();
  const bool isOnWheel = segment != segmentIds_.end();
  WheelLandingPosition = isOnWheel ? static_cast<std::int32_t>(segment - segmentIds_.begin()) : -1;
  // A multiplier that the wallet knows but the wheel doesn't show counts as 1, so that the sum
  // never names a factor the player can't see.
  Multiplier = isOnWheel ? won->Multiplier : 1;
  // With a segment the sum starts from the product's own amount: 20,000 times 5 gives 100,000.
  // Without one the paid balance stands as it is, times 1.
  OriginalCoinsAmount = isOnWheel ? product_->GameAmount : transaction->Balance;
  FinalCoinsAmount = OriginalCoinsAmount * Multiplier;
}

void UpsalePresenter::TriggerPurchaseUpsale() {
  Get<Analytics::IAnalyticsModel>()->LogUpsellTriggered();
  // The trigger can come well after the press, once the sounds are over. The view has to lock its
  // buttons before it calls this.
  FireAfterSounds(*this, PurchaseUpsale, product_);
}

void UpsalePresenter::Translate(Lumen::Image& image, bool embedded) {
  Get<Norvik::ILocaleModel>()->Translate(image, embedded);
}

// Builds the wheel from the presenter's segments, so the product's payload must have been set
// before.
void UpsaleView::Initialize() {
  const auto prefab = Prefab();
  if (prefab->TitleImage) Presenter()->Translate(*prefab->TitleImage, false);
  prefab->Heading->SetText(Translate(WheelText::POPUP_PAYMENT_UPSALE_HEADING));
  prefab->SubHeading->SetText(Translate(WheelText::POPUP_PAYMENT_UPSALE_SUBHEADING));
  prefab->Wheel->Empty();
  for (const WheelSegment& segment : Presenter()->Segments) {
    AddWheelSegment(segment, *prefab->WheelSegmentLibrary, *prefab->Wheel->ContainerSegments, Translator());
  }
  AddWheelSounds(*prefab->Wheel, *prefab->TickingSound, *prefab->WheelAudio);
}

void UpsaleView::OnEnterState() {
  const bool isPaid = Presenter()->HasPurchasedUpsale;
  Prefab()->PrePurchase->Container->SetActive(!isPaid);
  Prefab()->PostPurchase->Container->SetActive(isPaid);
  Prefab()->SpinButton->Clicked.Add(Entered(), this, &UpsaleView::PressSpin);
  Prefab()->CloseButton->Clicked.Add(Entered(), this, &UpsaleView::PressClose);
  // Both ways set the buttons themselves: the offer frees them at once, the paid turn only when
  // the result stands.
  isPaid ? ShowPurchase() : ShowOffer();
}

void UpsaleView::OnExitState() { EnableButtons(false); }

// ---- The offer

void UpsaleView::ShowOffer() {
  const auto offer = Prefab()->PrePurchase;
  offer->MultiplierTitle->SetText(Translate(WheelText::POPUP_PAYMENT_UPSALE_PREPURCHASE_MULTIPLIER_TITLE));
  offer->MultiplierValue->SetText(Translate(WheelText::POPUP_PAYMENT_UPSALE_PREPURCHASE_MULTIPLIER_VALUE,
                                            Presenter()->HighestPrizeSegment));
  offer->MultiplierSubtext->SetText(
      Translate(WheelText::POPUP_PAYMENT_UPSALE_PREPURCHASE_MULTIPLIER_SUBTEXT, Presenter()->ProductPrice));
  Prefab()->SpinButtonText->SetText(Translate(WheelText::POPUP_PAYMENT_UPSALE_BUTTON_SPIN));
  EnableButtons(true);
}

void UpsaleView::PressSpin() {
  // One button serves both rounds: it buys the turn, and collects the coins afterwards.
  if (Presenter()->HasPurchasedUpsale) return Collect();
  EnableButtons(false);
  Prefab()->SpinButtonText->SetText(Translate(WheelText::POPUP_PAYMENT_UPSALE_BUTTON_WAIT));
  Presenter()->TriggerPurchaseUpsale();
}

// After the payment, closing collects too, so that the transaction still reaches whoever listens
// to Completed.
void UpsaleView::PressClose() { Presenter()->HasPurchasedUpsale ? Collect() : Presenter()->Closed.Fire(); }

// ---- The paid turn

void UpsaleView::ShowPurchase() {
  const auto result = Prefab()->PostPurchase;
  result->OriginalCoinsValue->SetText(
      Translate(WheelText::POPUP_PAYMENT_UPSALE_POSTPURCHASE_ORIGINAL_COIN_AMOUNT,
                GroupedText(Presenter()->OriginalCoinsAmount)));
  result->MultiplierSymbol->SetText(
      Translate(WheelText::POPUP_PAYMENT_UPSALE_POSTPURCHASE_MULTIPLIER_SYMBOL));
  // Multiplier and final sum stay blank, as they would give away the result before the wheel
  // stops.
  result->MultiplierValue->SetText(Translate(WheelText::NOT_LOCALISED, ""));
  result->EqualsSymbol->SetText(Translate(WheelText::NOT_LOCALISED, "="));
  result->FinalCoinsValue->UpdateText("");
  EnableButtons(false);
  // At -1 there is nowhere to land, so the result appears without a spin or a count.
  if (Presenter()->WheelLandingPosition >= 0) return Spin();
  ShowMultiplier();
  result->FinalCoinsValue->UpdateText(Presenter()->FinalCoinsAmount);
  InviteToCollect();
}

void UpsaleView::Spin() {
  const auto wheel = Prefab()->Wheel;
  // Added before the spin starts, so that the landing can't be missed.
  wheel->OnWheelLanded.Add(Entered(), this, &UpsaleView::OnLanded);
  wheel->Spin(Presenter()->WheelLandingPosition);
}

void UpsaleView::OnLanded() {
  Prefab()->CelebrationSound->Play();
  ShowMultiplier();
  const auto count = Prefab()->PostPurchase->FinalCoinsValue->Tween(0, Presenter()->FinalCoinsAmount);
  if (!count->Running()) return InviteToCollect();  // its design lets it last no time
  // The buttons stay locked until the sum is counted up.
  count->Then(this, &UpsaleView::InviteToCollect);
}

void UpsaleView::ShowMultiplier() {
  Prefab()->PostPurchase->MultiplierValue->SetText(
      Translate(WheelText::POPUP_PAYMENT_UPSALE_POSTPURCHASE_MULTIPLIER_VALUE, Presenter()->Multiplier));
}

void UpsaleView::InviteToCollect() {
  Prefab()->SpinButtonText->SetText(Translate(WheelText::POPUP_PAYMENT_UPSALE_BUTTON_COLLECT));
  EnableButtons(true);
}

void UpsaleView::Collect() {
  // Locked before the trigger fires, so that a second tap on either button can't complete the
  // transaction twice.
  EnableButtons(false);
  Presenter()->TriggerCompleted();
}

void UpsaleView::EnableButtons(bool enabled) {
  Prefab()->SpinButton->SetInteractable(enabled);
  Prefab()->CloseButton->SetInteractable(enabled);
}

}  // namespace Veltro
