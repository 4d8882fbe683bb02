#pragma once

#include "app/payments/store/IAppStoreNativeCallbacks.h"
#include "core/toolkit/VirtualLumen.h"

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
  void OnMainThread(Listener<> action) const;
  Ref<IAppStoreError> ReadError(const Text& json) const;

  const Ref<IAppStoreObjectFactory> factory_;
  const Ref<VirtualLumen::Lumen> lumen_;
};

}  // namespace Veltro
