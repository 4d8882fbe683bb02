#pragma once

#include "app/payments/store/IAppStoreNativeCallbacks.h"
#include "core/toolkit/NativeRelay.h"

namespace Veltro {

// Brings a plug-in's answers to the main thread and reads them there. An answer that can't be read ends its
// operation with that error.
class AppStoreNativeCallbacks final : public IAppStoreNativeCallbacks,
                                      public IAppStoreEventNotifier,
                                      public Tracked {
 public:
  explicit AppStoreNativeCallbacks(Ref<IAppStoreObjectFactory> factory);

  void InitComplete(const Text& jsonError) override;
  void FetchComplete(const Text& jsonProducts, const Text& jsonError) override;
  void PurchaseComplete(const Text& jsonPayment, const Text& jsonError) override;
  void FinishComplete(const Text& jsonError) override;
  void ResyncComplete(const Text& jsonPayments, const Text& jsonError) override;

 private:
  const Ref<IAppStoreObjectFactory> factory_;
  const NativeRelay relay_;
};

}  // namespace Veltro
