#pragma once

#include "app/economy/IWalletModel.h"
#include "app/economy/VersionGate.h"
#include "framework/mvp/Model.h"

namespace Veltro {

// Without money yet: nothing can be bought, so nothing waits to be finished.
class WalletModel final : public Model, public virtual IWalletModel {
 public:
  void Initialize() override;
  void Reset() override { resumptionHasBeenAttemptedRecently_ = false; }
  void Dispose() override;

  IBindableProperty<std::int64_t>& ServerBalance() override { return serverBalance_; }
  IBindableProperty<std::int64_t>& DisplayBalance() override { return displayBalance_; }
  void SynchronizeDisplayBalance() override { displayBalance_.SetValue(serverBalance_.Value()); }
  void DecrementDisplayBalance(std::int64_t amount) override { IncrementDisplayBalance(-amount); }
  void IncrementDisplayBalance(std::int64_t amount) override {
    displayBalance_.SetValue(displayBalance_.Value() + amount);
  }

  Ref<Promise<>> InitializeWallet() override;
  bool IsResumptionRequired() const override { return false; }
  bool ResumptionHasBeenAttemptedRecently() const override { return resumptionHasBeenAttemptedRecently_; }
  void SetResumptionHasBeenAttemptedRecently(bool attempted) override {
    resumptionHasBeenAttemptedRecently_ = attempted;
  }
  bool IsPurchasing() const override { return false; }

 private:
  void OnPlayer(const Ref<IPlayer>& player);
  void OnUserChanged(const Ref<IPlayer>&) { serverBalanceGate_.Reset(); }

  MutableBindableProperty<std::int64_t> serverBalance_;
  MutableBindableProperty<std::int64_t> displayBalance_;
  VersionGate serverBalanceGate_{-1};
  bool resumptionHasBeenAttemptedRecently_ = false;
};

}  // namespace Veltro
