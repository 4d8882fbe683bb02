#pragma once

#include "contracts/pushes/Updates.h"
#include "contracts/thermometer/PrizeCollectResponse.h"
#include "contracts/thermometer/ThermometerConfig.h"
#include "core/promises/Promise.h"
#include "framework/mvp/BindableProperty.h"
#include "framework/mvp/IModelLocator.h"

namespace Veltro {

// The bar that play heats up, and the prizes that it gives.
class IThermometerModel : public virtual IModel {
 public:
  Event<Ref<IThermometerPrizeUpdate>> OnThermometerPrizeUpdated;
  Event<std::int32_t> OnThermometerUpdated;  // with its value

  virtual IBindableProperty<bool>& IsActivated() = 0;  // its configuration is complete
  virtual Ref<Promise<>> InitThermometer() = 0;
  virtual Ref<IThermometerConfig> Thermometer() const = 0;  // may be none
  virtual Ref<Promise<Ref<IPrizeCollectResponse>>> Collect(std::int64_t collectId) = 0;
};

}  // namespace Veltro
