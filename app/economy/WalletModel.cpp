/*
 * Keeps two balances, the one the server last reported and the one on display, and passes shop
 * questions on to the payments service. Player records from the router set the server's balance,
 * while the display moves separately, so that a round can take its bet before the server answers.
 * When pushes were lost or a payment is in doubt, the wallet asks the backend for the player anew.
 * Purchases are followed by their promises, which tell whether one is still open.
 */
#include "app/economy/WalletModel.h"

#include <algorithm>

#include "app/payments/IPaymentsService.h"
#include "app/payments/store/SuccessPayloadCreator.h"
#include "backend/api/IEbrixService.h"
#include "backend/api/RequestRecords.h"
#include "backend/realtime/IFayeService.h"
#include "backend/routing/DataRouterService.h"
#include "backend/routing/IUserService.h"
#include "backend/routing/PaymentInDoubt.h"
#include "platform/context/IVeltroContext.h"

namespace Veltro {
namespace {

// The weak pointer doesn't keep a promise alive. One that no longer exists counts as closed, just
// like one that is settled.
bool IsOpen(const std::weak_ptr<const BasePromise>& purchase) {
  const auto promise = purchase.lock();
  return promise && promise->State() == PromiseState::Pending;
}

}  // namespace

void WalletModel::Initialize() {
  VeltroContext()->Router()->Subscribe<Sequence<IUpsaleWheelMultiplier>>(this, &WalletModel::OnMultipliers);
  VeltroContext()->Router()->Subscribe<IPlayer>(this, &WalletModel::OnPlayer);
  VeltroContext()->Router()->Subscribe<DeepLinkingService::Answered>(this, &WalletModel::OnLinkAnswered);
  VeltroContext()->Router()->Subscribe<PaymentInDoubt>(this, [this](const auto&) { AskForBalance(); });
  VeltroContext()->User()->UserChanged.Add(this, &WalletModel::OnUserChanged);
  // There may be no push service, and then nothing tells of lost pushes.
  if (const auto pushes = VeltroContext()->Faye()) {
    pushes->Disconnected.Add(this, &WalletModel::OnPushesLost);
    pushes->ConnectedAndSubscribed.Add(this, &WalletModel::OnPushesReady);
  }
  if (flags_->LUMEN_EDITOR()) Payments()->StoreReader()->ShopUpdated.Add(this, &WalletModel::OnShopUpdated);
}

void WalletModel::OnMultipliers(const List<Ref<IUpsaleWheelMultiplier>>& multipliers) {
  // A null list keeps the multipliers that came before.
  if (multipliers) upsaleWheelMultipliers_ = multipliers;
}

void WalletModel::OnPlayer(const Ref<IPlayer>& player) {
  // Sets the server's balance alone. The display isn't touched, so a record that arrives in the
  // middle of a round doesn't change what the player sees.
  if (serverBalanceGate_.Pass(*player)) serverBalance_.SetValue(player->Balance);
}

// Those that told of new coins meanwhile are lost. Asked any earlier, the backend could book some in between.
void WalletModel::OnPushesReady() {
  // The flag is read and cleared in one step, so a loss leads to one question. A connection with
  // no loss before it asks nothing.
  if (std::exchange(hasLostPushes_, false)) AskForBalance();
}

void WalletModel::AskForBalance() {
  const auto request = MakeRef<GameUpdateRequest>();
  // Asks for the player's record, which holds the balance. The new coins are shown once the call
  // has been answered.
  request->User = true;
  VeltroContext()->Ebrix()->GameUpdateCall(request)->Then(this, [this](const auto&) { ShowNewCoins(); });
}

// An editor has no store, only a script that plays one. So the next question for products is answered here.
void WalletModel::OnShopUpdated() {
  VeltroContext()->Router()->Publish<ScriptedAsyncPayload<>>(
      SuccessPayloadCreator::Create(Payments()->StoreReader()->StoreProductsIds()));
}

void WalletModel::SynchronizeDisplayBalance() {
  // The round is over, and whatever the display had taken or added by itself gives way to the
  // server's balance.
  isInRound_ = false;
  displayBalance_.SetValue(serverBalance_.Value());
}

void WalletModel::DecrementDisplayBalance(std::int64_t amount) {
  // Marks the round as running until SynchronizeDisplayBalance clears it. The server's balance
  // stays as it is.
  isInRound_ = true;
  IncrementDisplayBalance(-amount);
}

Ref<IPaymentsService> WalletModel::Payments() const { return VeltroContext()->Payments(); }

Ref<Promise<>> WalletModel::InitializeWallet() { return Payments()->Initialize(); }
bool WalletModel::IsInitializing() const { return Payments()->IsInitializing(); }

Ref<Promise<>> WalletModel::LoadCatalog(const Ref<ICatalogData>& catalog, const Text& specialProductId) {
  return Payments()->LoadCatalog(catalog, specialProductId, nullptr);
}

Ref<Promise<>> WalletModel::ReloadCatalogs(const std::vector<CatalogType>& catalogTypes) {
  return Payments()->ReloadCatalogs({}, catalogTypes, nullptr);
}

std::vector<Ref<IStoreProduct>> WalletModel::GetCatalogProducts(CatalogType catalogType) const {
  return Payments()->StoreReader()->GetProductsFromCatalog(catalogType);
}

bool WalletModel::TryGetProduct(const Text& productId, const Text& catalogId,
                                Ref<IStoreProduct>& product) const {
  // The product is handed out even if it isn't available, and then the result is false. Callers
  // must go by the result and not by whether the product is null.
  product = Payments()->StoreReader()->GetProductWithStoreAndCatalogId(productId, catalogId);
  return product && product->IsProductAvailable();
}

bool WalletModel::TryGetUpsaleProduct(const Text& productId, Ref<IStoreProduct>& product) const {
  const auto bought = Payments()->StoreReader()->GetProduct(productId);
  // Leads from the product bought to the one offered after it. An unknown product or one without
  // an offer gives null and false.
  product = bought ? bought->UpsaleProduct() : nullptr;
  return product && product->IsProductAvailable();
}

// Several calls can be open at a time, and their listeners may throw. So the promises themselves are asked.
void WalletModel::FollowPurchase(const Ref<const BasePromise>& purchase) {
  // Closed purchases are dropped whenever a new one is added, which keeps the list from growing.
  std::erase_if(purchases_, [](const auto& earlier) { return !IsOpen(earlier); });
  purchases_.emplace_back(purchase.Shared());
}

// Runs a call to the payments service so that IsPurchasing is true from before the call until its
// promise is settled. The return type is deduced, so this definition has to stand above its
// callers.
template <class Call>
auto WalletModel::WhilePurchasing(Call call) {
  const auto start = MakeRef<Promise<>>();  // open until the call has given its own
  // Without it, a listener that asks during the call would hear that no purchase is open.
  FollowPurchase(start);
  const auto answer = call(*Payments());
  // Followed before start goes out of scope, so there is no gap between the two. If the call
  // throws, start is destroyed and the purchase counts as closed.
  FollowPurchase(answer);
  return answer;
}

Ref<Promise<Ref<IPaymentTransaction>>> WalletModel::Purchase(const Ref<IStoreProduct>& product) {
  return WhilePurchasing([&](IPaymentsService& payments) { return payments.Purchase(product); });
}

Ref<Promise<Ref<IPaymentTransaction>>> WalletModel::Purchase(const Ref<IProduct>& product,
                                                             const Ref<ICatalog>& generalCatalog,
                                                             const Ref<ICatalog>& upsaleCatalog,
                                                             const Text& offerId) {
  return WhilePurchasing([&](IPaymentsService& payments) {
    return payments.Purchase(product, generalCatalog, upsaleCatalog, offerId);
  });
}

Ref<Promise<Ref<IResumeResult>>> WalletModel::Resume() {
  // A resumed payment counts as a purchase too, so IsPurchasing covers it.
  return WhilePurchasing([](IPaymentsService& payments) { return payments.Resume(); });
}

bool WalletModel::IsPurchasing() const { return std::ranges::any_of(purchases_, IsOpen); }
bool WalletModel::IsResumptionRequired() const { return Payments()->IsResumptionRequired(); }

Ref<IUpsaleWheelMultiplier> WalletModel::GetUpsaleWheelMultiplierById(const Text& multiplierId) const {
  const auto id = ParseInteger<std::int32_t>(multiplierId.value_or(""));
  // The id is checked before the list, so text that isn't a number throws even when no multipliers
  // are known. A number that nobody has gives null.
  if (!id) throw FormatException(Format("\"{0}\" is no multiplier's id", multiplierId.value_or("")));
  if (!upsaleWheelMultipliers_) return nullptr;
  const auto found =
      std::ranges::find(*upsaleWheelMultipliers_, *id, [](const auto& multiplier) { return multiplier->Id; });
  return found == upsaleWheelMultipliers_->end() ? nullptr : *found;
}

}  // namespace Veltro
