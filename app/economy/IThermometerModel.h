#pragma once

#include "contracts/thermometer/PrizeCollectResponse.h"
#include "core/promises/Promise.h"
#include "framework/mvp/IModelLocator.h"

namespace Veltro {

// The bar that play heats up, and the prizes that it gives.
class IThermometerModel : public virtual IModel {
 public:
  virtual Ref<Promise<>> InitThermometer() = 0;
  virtual Ref<Promise<Ref<IPrizeCollectResponse>>> Collect(std::int64_t collectId) = 0;
};

}  // namespace Veltro
