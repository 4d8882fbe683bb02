#pragma once

#include "app/economy/WalletModel.h"

namespace Veltro {

// What a purchase is answered with that nobody has paid.
struct PaymentTransaction final : DataContracts::PaymentTransaction {
  PaymentTransaction(const IStoreProduct& product, IUpsaleWheelMultiplier& multiplier);
};

class NotImplementedException final : public Exception {
 public:
  using Exception::Exception;
};

// Sells without a store: ten seconds later the player has bought something, and no balance has changed.
class FakeWalletModel final : public WalletModel {
 public:
  using WalletModel::WalletModel;

  void Initialize() override;

  using WalletModel::ReloadCatalog;
  Ref<Promise<>> ReloadCatalog();  // of each kind

  // Fails before the first multipliers have come.
  Ref<Promise<Ref<IPaymentTransaction>>> Purchase(const Ref<IStoreProduct>& product) override;

  // All others fail with a NotImplementedException.
  Ref<Promise<Ref<IPaymentTransaction>>> Purchase(const Ref<IProduct>& product,
                                                  const Ref<ICatalog>& generalCatalog,
                                                  const Ref<ICatalog>& upsaleCatalog,
                                                  const Text& offerId) override;
  Ref<Promise<Ref<IPaymentTransaction>>> Purchase(const Text& productId);
  Ref<Promise<Ref<IResumeResult>>> Resume() override;

  bool IsResumptionRequired() const override { return false; }
};

}  // namespace Veltro
