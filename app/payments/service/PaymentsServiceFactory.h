#pragma once

#include "app/payments/service/IntentsApi.h"
#include "app/payments/service/PaymentsService.h"
#include "app/payments/store/AppStoreFactory.h"
#include "lumen/scene/Component.h"

namespace Veltro {

class IVeltroContext;

// Makes the payments service out of those that the context has, and keeps it connected: it hears of the
// backend's address and the player's token, and the analytics hear of every purchase.
class PaymentsServiceFactory {
 public:
  static Ref<PaymentsService> Create(const IVeltroContext& context, const Ref<IIntentsApi>& intents,
                                     const IAppStoreFactory& stores);
};

// Where a platform tells which of its transactions are unfinished, as JSON. None does so yet.
class TransactionReporter : public Lumen::Component {
 public:
  Event<Text> UnfinishedTransactions;

  void StartReporting() {}
  void StopReporting() {}
};

}  // namespace Veltro
