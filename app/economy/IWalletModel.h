#pragma once

#include "core/promises/Promise.h"
#include "framework/mvp/BindableProperty.h"
#include "framework/mvp/IModelLocator.h"

namespace Veltro {

// The player's coins, and how they are bought. What is shown goes ahead of the server: a round takes its
// wager when it starts, and pays when the player has seen how it ended.
class IWalletModel : public virtual IModel {
 public:
  virtual IBindableProperty<std::int64_t>& ServerBalance() = 0;
  virtual IBindableProperty<std::int64_t>& DisplayBalance() = 0;
  virtual void SynchronizeDisplayBalance() = 0;  // with what the server says
  virtual void DecrementDisplayBalance(std::int64_t amount) = 0;
  virtual void IncrementDisplayBalance(std::int64_t amount) = 0;

  virtual Ref<Promise<>> InitializeWallet() = 0;
  virtual bool IsResumptionRequired() const = 0;  // purchases wait to be finished
  virtual bool ResumptionHasBeenAttemptedRecently() const = 0;
  virtual void SetResumptionHasBeenAttemptedRecently(bool attempted) = 0;
  virtual bool IsPurchasing() const = 0;
};

}  // namespace Veltro
