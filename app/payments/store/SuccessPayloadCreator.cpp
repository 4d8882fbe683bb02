/*
 * Makes up products for a scripted store: each id becomes a stub with the same fixed price, and
 * the payload lists them in the order of the ids.
 */
#include "app/payments/store/SuccessPayloadCreator.h"

namespace Veltro {

AppStoreProductStub::AppStoreProductStub(std::string productId, Text originalJson) {
  LocalizedDescription = "Description for product: " + productId;
  LocalizedPriceString = "£808";
  LocalizedCurrencyCode = "Kvn";
  LocalizedPrice = 808;
  // Moved only now, since the description above still needs the id.
  ProductId = std::move(productId);
  OriginalJson = std::move(originalJson);
}

Ref<ScriptedAsyncPayload<SuccessPayloadCreator::Products>> SuccessPayloadCreator::Create(
    const std::vector<std::string>& productIds) {
  std::vector<Ref<IAppStoreProduct>> products;
  for (const std::string& id : productIds) products.push_back(MakeRef<AppStoreProductStub>(id));
  return MakeRef<ScriptedAsyncPayload<Products>>(MakeList(std::move(products)), "Payments");
}

}  // namespace Veltro
