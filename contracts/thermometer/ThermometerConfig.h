#pragma once

#include "contracts/registry/Writing.h"

namespace Veltro {

// How the bar that play heats up fills and cools down.
struct ThermometerConfig : WritableRecord {
  std::optional<std::int32_t> MaxValue;
  std::optional<std::int32_t> ThresholdValue;     // hot from here on
  std::optional<std::int32_t> DecrementInterval;  // seconds in which the bar loses DecrementValue
  std::optional<std::int32_t> DecrementValue;

  void Read(const JsonValue& json) override;
  void Write(JsonWriter& json) const override;
};
using IThermometerConfig = const ThermometerConfig;

struct ThermometerData : IJsonReadable {
  Ref<IThermometerConfig> ThermometerConfig;
  void Read(const JsonValue& json) override;
};
using IThermometerData = const ThermometerData;

}  // namespace Veltro
