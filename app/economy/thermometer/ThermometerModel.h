/*
 * Keeps a thermometer's configuration and an activation flag next to a REST client, and passes
 * prize updates on to whoever listens to the model.
 */
#pragma once

#include "app/economy/IThermometerModel.h"
#include "app/rest/ServiceClients.h"
#include "framework/app/ModelClient.h"

namespace Veltro {

class ThermometerModel final : public Model, public virtual IThermometerModel {
 public:
  void Initialize() override;

  IBindableProperty<bool>& IsActivated() override { return isActivated_; }
  Ref<Promise<>> InitThermometer() override;
  Ref<IThermometerConfig> Thermometer() const override { return thermometer_; }
  Ref<Promise<Ref<IPrizeCollectResponse>>> Collect(std::int64_t collectId) override;

 private:
  void OnUpdate(const Ref<IThermometerUpdate>& update);
  // A prize goes straight on to the listeners, and this model stores nothing of it.
  void OnPrize(const Ref<IThermometerPrizeUpdate>& prize) { OnThermometerPrizeUpdated.Raise(prize); }
  void Apply(const Ref<IThermometerConfig>& config);

  ModelClient<ThermometerApi> api_;
  MutableBindableProperty<bool> isActivated_;
  Ref<IThermometerConfig> thermometer_;
};

}  // namespace Veltro
