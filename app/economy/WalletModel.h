/*
 * Keeps a player's coins twice, as the server last told them and as the screen shows them, so that
 * a round can be played out before its result appears. New records reach the server's balance
 * through a gate that holds back older versions. The displayed balance moves by amounts during a
 * round and is synchronised with the server's at its end. Purchases under way are followed through
 * weak references to their promises.
 */
#pragma once

#include <memory>

#include "app/economy/IWalletModel.h"
#include "app/economy/VersionGate.h"
#include "framework/mvp/EnvironmentFlags.h"
#include "framework/mvp/Model.h"
#include "platform/device/links/DeepLinkingService.h"

namespace Veltro {

class IPaymentsService;

class WalletModel : public Model, public virtual IWalletModel {
 public:
  explicit WalletModel(Ref<const IEnvironmentFlags> flags = MakeRef<EnvironmentFlags>())
      : flags_(std::move(flags)) {}

  void Initialize() override;
  // Purchases and balances stay as they are, so a purchase under way still counts as one after a
  // reset.
  void Reset() override { resumptionHasBeenAttemptedRecently_ = isInRound_ = false; }

  IBindableProperty<std::int64_t>& ServerBalance() override { return serverBalance_; }
  IBindableProperty<std::int64_t>& DisplayBalance() override { return displayBalance_; }
  void SynchronizeDisplayBalance() override;
  void DecrementDisplayBalance(std::int64_t amount) override;
  void IncrementDisplayBalance(std::int64_t amount) override {
    displayBalance_.SetValue(displayBalance_.Value() + amount);
  }
  // In a round the server's balance may already hold what the reels will win, so just the amount
  // is added: 1400 and 500 show 1900. Outside a round the amount is ignored, for the server's
  // balance includes it.
  void ShowNewCoins(std::int64_t amount = 0) override {
    isInRound_ ? IncrementDisplayBalance(amount) : SynchronizeDisplayBalance();
  }

  Ref<Promise<>> InitializeWallet() override;
  bool IsInitializing() const override;

  Ref<Promise<>> LoadCatalog(const Ref<ICatalogData>& catalog, const Text& specialProductId) override;
  Ref<Promise<>> ReloadCatalog(CatalogType catalogType) override { return ReloadCatalogs({catalogType}); }
  Ref<Promise<>> ReloadCatalogs(const std::vector<CatalogType>& catalogTypes) override;
  std::vector<Ref<IStoreProduct>> GetCatalogProducts(CatalogType catalogType) const override;
  bool TryGetProduct(const Text& productId, const Text& catalogId,
                     Ref<IStoreProduct>& product) const override;
  bool TryGetUpsaleProduct(const Text& productId, Ref<IStoreProduct>& product) const override;

  Ref<Promise<Ref<IPaymentTransaction>>> Purchase(const Ref<IStoreProduct>& product) override;
  Ref<Promise<Ref<IPaymentTransaction>>> Purchase(const Ref<IProduct>& product,
                                                  const Ref<ICatalog>& generalCatalog,
                                                  const Ref<ICatalog>& upsaleCatalog,
                                                  const Text& offerId) override;
  bool IsPurchasing() const override;

  Ref<Promise<Ref<IResumeResult>>> Resume() override;
  bool IsResumptionRequired() const override;
  bool ResumptionHasBeenAttemptedRecently() const override { return resumptionHasBeenAttemptedRecently_; }
  void SetResumptionHasBeenAttemptedRecently(bool attempted) override {
    resumptionHasBeenAttemptedRecently_ = attempted;
  }

  List<Ref<IUpsaleWheelMultiplier>> UpsaleWheelMultipliers() const override {
    return upsaleWheelMultipliers_;
  }
  Ref<IUpsaleWheelMultiplier> GetUpsaleWheelMultiplierById(const Text& multiplierId) const override;

 protected:
  Ref<IPaymentsService> Payments() const;
  void FollowPurchase(const Ref<const BasePromise>& purchase);  // until it is settled

 private:
  void OnMultipliers(const List<Ref<IUpsaleWheelMultiplier>>& multipliers);
  void OnPlayer(const Ref<IPlayer>& player);
  // The answer gives no amount here, so during a round the display stays as it is until it is
  // synchronised.
  void OnLinkAnswered(const Ref<const DeepLinkingService::Answered>&) { ShowNewCoins(); }
  // The next player's versions may be lower than the last one's, and without the reset her records
  // would be held back as old.
  void OnUserChanged(const Ref<IPlayer>&) { serverBalanceGate_.Reset(); }
  void OnPushesLost() { hasLostPushes_ = true; }
  void OnPushesReady();
  void AskForBalance();
  void OnShopUpdated();

  // The return type is deduced, so the definition has to come before the first use.
  template <class Call>
  auto WhilePurchasing(Call call);

  const Ref<const IEnvironmentFlags> flags_;
  MutableBindableProperty<std::int64_t> serverBalance_;
  MutableBindableProperty<std::int64_t> displayBalance_;
  // Below 0, so that a first record with version 0 passes.
  VersionGate serverBalanceGate_{-1};
  bool hasLostPushes_ = false;
  bool isInRound_ = false;  // from its wager until the display is synchronised
  // Weak, so that this list keeps no settled promise alive.
  std::vector<std::weak_ptr<const BasePromise>> purchases_;  // the settled ones go with the next
  bool resumptionHasBeenAttemptedRecently_ = false;
  List<Ref<IUpsaleWheelMultiplier>> upsaleWheelMultipliers_;
};

}  // namespace Veltro
