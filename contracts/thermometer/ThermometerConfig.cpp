/*
 * Reads and writes the thermometer settings; an absent or null member stays unset and is left out
 * on writing, so it remains distinct from 0.
 */
#include "contracts/thermometer/ThermometerConfig.h"

namespace Veltro {

void ThermometerConfig::Read(const JsonValue& json) {
  NonNull(json, "max_value", MaxValue);
  NonNull(json, "threshold_value", ThresholdValue);
  NonNull(json, "decrement_interval", DecrementInterval);
  NonNull(json, "decrement_value", DecrementValue);
}

void ThermometerConfig::Write(JsonWriter& json) const {
  WriteOptional(json, "max_value", MaxValue);
  WriteOptional(json, "threshold_value", ThresholdValue);
  WriteOptional(json, "decrement_interval", DecrementInterval);
  WriteOptional(json, "decrement_value", DecrementValue);
}

void ThermometerData::Read(const JsonValue& json) {
  // With null the reference stays null and no empty config is created.
  Nested<Veltro::ThermometerConfig>(json, "thermometer_config", ThermometerConfig, Absent::AlsoNull);
}

}  // namespace Veltro
