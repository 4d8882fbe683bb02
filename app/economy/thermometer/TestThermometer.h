/*
 * A thermometer model for tests, which set its activation and config, read the ids it was asked to
 * collect and settle the promise it gave out.
 */
#pragma once

#include "app/economy/IThermometerModel.h"
#include "framework/mvp/Model.h"

namespace Veltro {

// As warm as the test says.
struct TestThermometer final : Model, virtual IThermometerModel {
  MutableBindableProperty<bool> Activated;
  Ref<ThermometerConfig> Config;
  std::vector<std::int64_t> Asked;
  Ref<Promise<Ref<IPrizeCollectResponse>>> Answer;

  IBindableProperty<bool>& IsActivated() override { return Activated; }
  Ref<IThermometerConfig> Thermometer() const override { return Config; }
  Ref<Promise<>> InitThermometer() override { return {}; }
  Ref<Promise<Ref<IPrizeCollectResponse>>> Collect(std::int64_t collectId) override {
    Asked.push_back(collectId);
    // Each call replaces Answer, so it belongs to the latest one.
    return Answer = MakeRef<Promise<Ref<IPrizeCollectResponse>>>();
  }
};

}  // namespace Veltro
