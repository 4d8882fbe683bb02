#pragma once

#include "app/economy/IWalletModel.h"
#include "framework/mvp/Model.h"

namespace Veltro {

// Without money yet: nothing can be bought, so nothing waits to be finished.
class WalletModel final : public Model, public IWalletModel {
 public:
  void Reset() override { resumptionHasBeenAttemptedRecently_ = false; }

  void SynchronizeDisplayBalance() override {}
  Ref<Promise<>> InitializeWallet() override;
  bool IsResumptionRequired() const override { return false; }
  bool ResumptionHasBeenAttemptedRecently() const override { return resumptionHasBeenAttemptedRecently_; }
  void SetResumptionHasBeenAttemptedRecently(bool attempted) override {
    resumptionHasBeenAttemptedRecently_ = attempted;
  }
  bool IsPurchasing() const override { return false; }

 private:
  bool resumptionHasBeenAttemptedRecently_ = false;
};

}  // namespace Veltro
