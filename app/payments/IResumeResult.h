#pragma once

#include "contracts/store/Payments.h"

namespace Veltro {

// What came of purchases that were paid, but not credited.
class IResumeResult {
 public:
  virtual ~IResumeResult() = default;

  virtual List<Ref<ITransaction>> DeliveredReceipts() const = 0;
  virtual std::int32_t NumberOfClosedUndeliveredReceipts() const = 0;
  virtual bool ArePurchasesPending() const = 0;  // some still wait
};

}  // namespace Veltro
