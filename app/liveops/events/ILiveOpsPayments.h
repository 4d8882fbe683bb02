#pragma once

#include "core/promises/Promise.h"

namespace Veltro {

// Sells what the event page offers. The answers are JSON for the page, and failures are always a
// LiveOpsException.
class ILiveOpsPayments {
 public:
  virtual ~ILiveOpsPayments() = default;

  virtual Ref<Promise<std::string>> Purchase(const std::string& catalogId, const std::string& productId,
                                             const std::string& storeProductId) = 0;
  virtual Ref<Promise<std::string>> ReloadCatalog(const List<std::string>& tags) = 0;
};

}  // namespace Veltro
