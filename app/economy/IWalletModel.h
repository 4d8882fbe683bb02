#pragma once

#include "core/promises/Promise.h"
#include "framework/mvp/IModelLocator.h"

namespace Veltro {

// The player's coins, and how they are bought.
class IWalletModel : public virtual IModel {
 public:
  virtual void SynchronizeDisplayBalance() = 0;  // with what the server says
  virtual Ref<Promise<>> InitializeWallet() = 0;
  virtual bool IsResumptionRequired() const = 0;  // purchases wait to be finished
  virtual bool ResumptionHasBeenAttemptedRecently() const = 0;
  virtual void SetResumptionHasBeenAttemptedRecently(bool attempted) = 0;
  virtual bool IsPurchasing() const = 0;
};

}  // namespace Veltro
