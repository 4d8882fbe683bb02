/*
 * Offers a thermometer without prizes: its start succeeds at once, and collecting fails.
 */
#pragma once

#include "app/economy/IThermometerModel.h"
#include "core/promises/PromiseFactory.h"
#include "framework/mvp/Model.h"

namespace Veltro {

// It stays cold yet.
class ThermometerModel final : public Model, public virtual IThermometerModel {
 public:
  Ref<Promise<>> InitThermometer() override { return PromiseFactory::CreateFulfilledPromise(); }
  // The failure comes through the promise and not as an exception, whatever number is given.
  Ref<Promise<Ref<IPrizeCollectResponse>>> Collect(std::int64_t) override {
    return PromiseFactory::CreateFailedPromise<Ref<IPrizeCollectResponse>>("There is no prize");
  }
};

}  // namespace Veltro
