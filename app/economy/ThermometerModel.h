#pragma once

#include "app/economy/IThermometerModel.h"
#include "core/promises/PromiseFactory.h"
#include "framework/mvp/Model.h"

namespace Veltro {

class ThermometerModel final : public Model, public virtual IThermometerModel {
 public:
  Ref<Promise<>> InitThermometer() override { return PromiseFactory::CreateFulfilledPromise(); }
};

}  // namespace Veltro
