/*
 * Leads a player into the shop and draws it. Once the wallet is initialized, the presenter chooses
 * one of three ways: an unfinished purchase, the product of a campaign, or the catalogue. For the
 * catalogue it raises ShopItemsLoading, fills ShopItems and raises ShopItemsLoaded, and the view
 * follows these events with its own state, which decides what can be pressed. Failures show an
 * error whose dismissal closes the shop.
 */
#include "app/payments/screens/ShopScreen.h"

#include <algorithm>

#include "app/economy/IWalletModel.h"
#include "app/liveops/ILiveOpsEndLocationModel.h"
#include "app/payments/screens/FireAfterSounds.h"
#include "base/Classes.h"
#include "bridges/analytics/IAnalyticsModel.h"
#include "core/promises/Follow.h"
#include "core/threads/IDeferredCall.h"
#include "framework/app/IApplicationModel.h"
#include "framework/errors/PaymentError.h"
#include "framework/statemachine/PrefabObject.h"
#include "framework/ui/text/GroupedText.h"
#include "games/locale/ILocaleModel.h"
#include "games/locale/TranslationKeys.h"

namespace Veltro {

DESCRIBE(Prefabs::Payments::ShopProperties, (Prefabs::Popups::GenericProperties),
         (ShopItemPrefab, LoadingMessageContainer, Container, Title, CoinsTitle, PointsTitle, PriceTitle,
          LoadingMessage, CoinHeaderImage))
DESCRIBE(Prefabs::Popups::ShopItemProperties, (PrefabBehaviour),
         (Background, Label, CoinIcon, Coins, ButtonText, Button, GoldParticles, BlueParticles))

namespace {

// Holds for one call. Initializing and loading the catalogue are timed separately, so together
// they may take up to 60 seconds.
constexpr TimeSpan Patience = TimeSpan::FromSeconds(30);

// Calls outlast an outage, and meanwhile nobody can leave the shop.
Ref<Promise<>> InTime(const Ref<Promise<>>& call) {
  // The time limit fails this separate promise and not the call itself, which goes on. An answer
  // after 29 seconds still counts, silence after 30 is a failure.
  const auto outcome = OutcomeOf(call);
  GenericDeferredCall::Execute(
      Patience, [outcome] { outcome->ReportFail(MakeFailure<Exception>("The backend doesn't answer")); });
  return outcome;
}

}  // namespace

namespace Framework {

DESCRIBE(ShopPresenter, (PresenterBehaviour),
         (Closed, PaymentResumptionRequired, PurchaseProduct, PurchaseCrmProduct))

void ShopPresenter::Initialize() { Get<IApplicationModel>()->DisableRestart(); }

void ShopPresenter::Dispose() {
  const auto application = Get<IApplicationModel>();
  // A restart that was asked for while the shop was open goes ahead here, so this belongs to the
  // end of the presenter and not to TriggerClosed, after which popups may still be open.
  if (!application->IsRestartEnabled()) application->EnableRestart(false);
}

void ShopPresenter::OnStartState() {
  const auto wallet = Get<IWalletModel>();
  // An initialization that still runs is not joined or started again. The player gets an error and
  // can leave.
  if (wallet->IsInitializing()) {
    Log::Warn(this, "Warning: Payments are stuck in an initializing state");
    return GiveUp(PaymentError::ShopNotInitialized);
  }
  InTime(wallet->InitializeWallet())
      ->Then(this, &ShopPresenter::OnPaymentsInitialized)
      ->Fail(this, &ShopPresenter::OnPaymentsInitializedFailed);
}

void ShopPresenter::OnPaymentsInitialized() {
  const auto wallet = Get<IWalletModel>();
  const auto endLocations = Get<ILiveOpsEndLocationModel>();
  if (wallet->IsResumptionRequired()) {
    // The same if the old purchase can't be finished: a campaign's product waits for one attempt.
    if (wallet->ResumptionHasBeenAttemptedRecently()) endLocations->Clear();
    // Set only after it has been read above. On the first visit the flag is false and the campaign
    // is kept; on a second one with the purchase still open it is true and the campaign is
    // dropped. Set earlier, it would drop the campaign at once.
    wallet->SetResumptionHasBeenAttemptedRecently(true);
    return PaymentResumptionRequired.Fire();
  }
  if (endLocations->HasReadyEndLocationOfType<ILiveOpsProductEndLocation>()) {
    const auto endLocation = dynamic_pointer_cast<ILiveOpsProductEndLocation>(endLocations->EndLocation());
    // Uses the campaign up before the trigger fires, so that the next visit to the shop reaches
    // the catalogue. The local reference keeps the location for the trigger's receiver.
    endLocation->Execute();
    return PurchaseCrmProduct.Fire(endLocation);
  }
  LoadCatalogs();
}

void ShopPresenter::OnPaymentsInitializedFailed(const Failure& why) {
  Log::Warn(this, "Error: Payments failed to initialize with exception: {0}", why->what());
  GiveUp(PaymentError::ShopNotAvaliable);
}

// Whatever has led here would do so again, and keep the player from the lobby.
void ShopPresenter::GiveUp(const Ref<const Error>& error) {
  Get<ILiveOpsEndLocationModel>()->Clear();
  const auto wallet = Get<IWalletModel>();
  if (wallet->IsResumptionRequired()) wallet->SetResumptionHasBeenAttemptedRecently(true);
  // Closed is fired by the error's button, not here, so the shop's state lasts until the player
  // has seen the message.
  ThrowError(error, {this, &ShopPresenter::TriggerClosed});
}

void ShopPresenter::LoadCatalogs() {
  // Raised before the call, because a reload that has ended already could otherwise report its
  // result before the view shows that it is loading.
  ShopItemsLoading.Raise();
  InTime(Get<IWalletModel>()->ReloadCatalog(CatalogType()))
      ->Then(this, &ShopPresenter::OnCatalogsLoadSuccess)
      ->Fail(this, &ShopPresenter::OnCatalogsLoadFailed);
}

void ShopPresenter::OnCatalogsLoadSuccess() {
  // The view reads ShopItems when ShopItemsLoaded is raised, so they must be complete by then.
  CreateShopItems(Get<IWalletModel>()->GetCatalogProducts(CatalogType()));
  Get<Analytics::IAnalyticsModel>()->LogCatalogOpened(CatalogTypeExtensions::AsString(CatalogType()));
  ShopItemsLoaded.Raise();
}

void ShopPresenter::OnCatalogsLoadFailed(const Failure& why) {
  Log::Warn(this, "Warning: LoadCatalogs failed with exception: {0}", why->what());
  // GiveUp isn't needed: the catalogue is loaded only when no purchase is to be resumed and no
  // campaign's product is ready, so neither can lead back here.
  ThrowError(PaymentError::LoadCatalog, {this, &ShopPresenter::TriggerClosed});
}

// The close button and the dismissed errors both end here, so either way out is logged.
void ShopPresenter::TriggerClosed() {
  Get<Analytics::IAnalyticsModel>()->LogCatalogClosed(CatalogTypeExtensions::AsString(CatalogType()));
  Closed.Fire();
}

}  // namespace Framework

namespace Norvik {

DESCRIBE(ShopPresenter, (Veltro::Framework::ShopPresenter), ())

void ShopPresenter::TriggerPurchaseProduct(const Ref<IStoreProduct>& product) {
  // The trigger may fire a good while after the tap, when the button's sound is over. The view has
  // locked its buttons by then.
  FireAfterSounds(*this, PurchaseProduct, product);
}

void ShopPresenter::CreateShopItems(std::vector<Ref<IStoreProduct>> catalog) {
  // A product without a price counts as 0 and comes first. Equal prices keep the order of the
  // catalogue: 4.99, 0.99, 1.99 (A), 1.99 (B) becomes 0.99, A, B, 4.99.
  std::ranges::stable_sort(catalog, {},
                           [](const auto& product) { return product->Price ? product->Price->Amount : 0; });
  std::int32_t index = 0;
  for (const auto& product : catalog) ShopItems.push_back({product, index++});
}

Ref<Lumen::Sprite> ShopPresenter::Translate(const Ref<Lumen::Sprite>& sprite, bool embedded) {
  return Get<ILocaleModel>()->Translate(sprite, embedded);
}
void ShopPresenter::Translate(Lumen::Image& image, bool embedded) {
  Get<ILocaleModel>()->Translate(image, embedded);
}

}  // namespace Norvik

DESCRIBE(ShopView, (ShopView::Base), ())

void ShopView::Initialize() {
  Presenter()->ShopItemsLoading.Add(this, &ShopView::OnShopItemsLoading);
  Presenter()->ShopItemsLoaded.Add(this, &ShopView::OnShopItemsLoaded);
  Prefab()->CloseButton->Clicked.Add(Presenter().Get(), &Norvik::ShopPresenter::TriggerClosed);
  Presenter()->Translate(*Prefab()->CoinHeaderImage, false);
  Prefab()->LoadingMessage->SetText(Translate(TranslationKeys::POPUP_PAYMENT_SHOP_LOADING_MESSAGE));
  // Stays hidden until a catalogue is loading, so a resumed purchase or a campaign goes ahead
  // without a glimpse of the shop.
  ChangeShopState(ShopState::Hidden);
}

void ShopView::OnEnterState() {
  // Unlocks the shop after a purchase. While it is hidden or loading, entering the state changes
  // nothing.
  if (state_ == ShopState::BuyingProduct) ChangeShopState(ShopState::Idle);
}

// A popup may lie over the shop now, and the back key would press through it.
void ShopView::OnExitState() {
  // Borrows the state of a purchase as a lock, though nothing may have been bought. OnEnterState
  // releases it.
  if (state_ == ShopState::Idle) ChangeShopState(ShopState::BuyingProduct);
}

void ShopView::ChangeShopState(ShopState state) {
  state_ = state;
  Prefab()->Owner().SetActive(state != ShopState::Hidden);
  if (state == ShopState::Hidden) return;
  Prefab()->CloseButton->SetInteractable(state == ShopState::Idle);
  // The rows don't exist yet in this state, as it is entered once, before the first of them is
  // made.
  if (state == ShopState::LoadingProducts) return;
  for (const auto& button : buttons_) button->SetInteractable(state == ShopState::Idle);
}

void ShopView::OnShopItemsLoading() {
  // Heard once only. A later load must not bring back the loading state, whose message is
  // destroyed below.
  Presenter()->ShopItemsLoading.Remove(this, &ShopView::OnShopItemsLoading);
  ChangeShopState(ShopState::LoadingProducts);
}

void ShopView::OnShopItemsLoaded() {
  Presenter()->ShopItemsLoaded.Remove(this, &ShopView::OnShopItemsLoaded);
  Prefab()->LoadingMessageContainer->Destroy();
  for (const ShopItem& item : Presenter()->ShopItems) AddItem(item);
  ChangeShopState(ShopState::Idle);
}

void ShopView::AddItem(const ShopItem& item) {
  const IStoreProduct& product = *item.Product;
  const auto row = PrefabObject::Instantiate<Prefabs::Popups::ShopItemProperties>(
      Prefab()->ShopItemPrefab, &Prefab()->Container->Owner());
  // Rows 0, 2, 4 and so on get the other background.
  row->Background->OverrideDefault(item.Index % 2 == 0);
  row->CoinIcon->SetCurrentVariant(item.Index);
  row->Coins->SetText(Translate(TranslationKeys::NOT_LOCALISED, GroupedText(product.GameAmount)));
  row->ButtonText->SetText(Translate(TranslationKeys::NOT_LOCALISED, product.LocalizedPriceString));

  if (product.IsBestValue || product.IsMostPopular) {
    // Translated before a variant is chosen, so that the chosen ribbon shows the translated
    // sprite. A product with both marks counts as the best value.
    for (auto& ribbon : row->Label->Variants) ribbon.Sprite = Presenter()->Translate(ribbon.Sprite, false);
    row->Label->SetCurrentVariant(product.IsBestValue ? "BestValue" : "MostPopular");
    (product.IsBestValue ? row->GoldParticles : row->BlueParticles)->SetActive(true);
    (product.IsBestValue ? row->BlueParticles : row->GoldParticles)->Destroy();
  } else {
    row->Label->Destroy();
    row->GoldParticles->Destroy();
    row->BlueParticles->Destroy();
  }

  // The handler keeps its own reference to the product, since the item lies in a vector that a
  // later load may move.
  row->Button->Clicked.Add(this, [this, bought = item.Product] { OnBuyButtonPressed(bought); });
  buttons_.push_back(row->Button);
}

void ShopView::OnBuyButtonPressed(const Ref<IStoreProduct>& product) {
  // Locks all buttons before the presenter waits for the sound, or a second tap in that time would
  // buy again.
  ChangeShopState(ShopState::BuyingProduct);
  Presenter()->TriggerPurchaseProduct(product);
}

}  // namespace Veltro
