/*
 * Holds the thermometer's config and links the backend's pushes and calls with the model's
 * listeners. Configs from the first answer and from each update go through Apply, which decides
 * whether the thermometer is activated.
 */
#include "app/economy/thermometer/ThermometerModel.h"

#include "backend/realtime/IFayeService.h"
#include "backend/routing/PaymentInDoubt.h"
#include "core/promises/Follow.h"
#include "platform/context/IVeltroContext.h"

namespace Veltro {

void ThermometerModel::Initialize() {
  api_.Connect(*this);
  // Parsers are registered only if there is a push service; the router subscriptions are made
  // either way.
  if (const auto pushes = VeltroContext()->Faye()) {
    pushes->RegisterEventParser<IThermometerUpdate>("thermometer_update", &ToObject<ThermometerUpdate>);
    pushes->RegisterEventParser<IThermometerPrizeUpdate>("thermometer_prize",
                                                         &ToObject<ThermometerPrizeUpdate>);
  }
  VeltroContext()->Router()->Subscribe<IThermometerUpdate>(this, &ThermometerModel::OnUpdate);
  VeltroContext()->Router()->Subscribe<IThermometerPrizeUpdate>(this, &ThermometerModel::OnPrize);
}

Ref<Promise<>> ThermometerModel::InitThermometer() {
  const auto answer = api_->ThermometerGet(api_.Token());
  answer->Then(this, [this](const Ref<IThermometerData>& data) { Apply(data->ThermometerConfig); });
  return OutcomeOf(answer);
}

Ref<Promise<Ref<IPrizeCollectResponse>>> ThermometerModel::Collect(std::int64_t collectId) {
  return Paying(VeltroContext()->Router(),
                api_->ThermometerCollectGet(api_.Token(), std::to_string(collectId)));
}

void ThermometerModel::OnUpdate(const Ref<IThermometerUpdate>& update) {
  // Applied first, because the bar reads the config when it gets the value.
  Apply(update->Config);
  OnThermometerUpdated.Raise(update->CurrentValue);
}

// The bar divides by its maximum and its interval.
void ThermometerModel::Apply(const Ref<IThermometerConfig>& config) {
  thermometer_ = config;
  // Set after the config, so that whoever hears of the change finds the matching one. A maximum of
  // 0 or a missing threshold switches the thermometer off.
  isActivated_.SetValue(config && config->MaxValue.value_or(0) > 0 && config->ThresholdValue &&
                        config->DecrementInterval.value_or(0) > 0 && config->DecrementValue);
}

}  // namespace Veltro
