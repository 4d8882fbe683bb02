/*
 * Registers the services for payments and for the loyalty programme. Payments are registered in
 * any case and differ only in their intents API, while loyalty is left out if its feature is off.
 */
#include "app/economy/loyalty/LoyaltyService.h"
#include "app/economy/rest/LoyaltyApi.h"
#include "app/payments/service/PaymentsServiceFactory.h"
#include "base/Rows.h"
#include "platform/context/VeltroContext.h"
#include "platform/context/VeltroFeatures.h"
#include "platform/files/FileManagerFactory.h"
#include "startup/Order.h"

namespace Veltro {
namespace {

const Row<VeltroContext> payments(ServiceOrder::Payments, [](VeltroContext& context) {
  // The stub is replaced only if the feature is on, so the factory gets an API object either way.
  Ref<IIntentsApi> intents = MakeRef<IntentsApiStub>();
  if (VeltroFeatures::Instance().PaymentsIntent) intents = MakeRef<IntentsApi>(context.RestRequestFactory());
  context.Register<IPaymentsService>(ServiceType::Public,
                                     PaymentsServiceFactory::Create(context, intents, AppStoreFactory()));
});

const Row<VeltroContext> loyaltyService(ServiceOrder::Loyalty, [](VeltroContext& context) {
  if (!VeltroFeatures::Instance().Loyalty) return;
  const auto api = MakeRef<LoyaltyApi>(MakeRef<Networking::LumenRequestExecutor>());
  api->Host = context.HostUrl();
  api->OverrideBasePath = "/api";
  // Opened under the name with which the persistent store is created below; the two names have to
  // stay alike.
  FileManagement::FileManagerFactory::OpenSettingStore("loyalty");
  context.Register<ILoyaltyService>(
      ServiceType::Public,
      MakeRef<LoyaltyService>(FileManagement::FileManagerFactory::CreatePersistentStore("loyalty"),
                              context.User(), context.Router(), api, context.App()));
});

}  // namespace
}  // namespace Veltro
