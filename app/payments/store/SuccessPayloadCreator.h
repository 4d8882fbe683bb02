#pragma once

#include <string>
#include <vector>

#include "app/payments/store/StoreRecords.h"
#include "core/promises/PromiseResultDriver.h"

namespace Veltro {

// What a scripted store sells.
struct AppStoreProductStub final : AppStoreProduct {
  explicit AppStoreProductStub(std::string productId, Text originalJson = {});
};

// Answers an AppStoreFake that is asked for its products.
class SuccessPayloadCreator {
 public:
  using Products = List<Ref<IAppStoreProduct>>;

  static Ref<ScriptedAsyncPayload<Products>> Create(const std::vector<std::string>& productIds);
};

}  // namespace Veltro
