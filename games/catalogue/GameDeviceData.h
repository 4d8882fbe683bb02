#pragma once

#include <cstdint>

namespace Veltro {

enum class HaldenClientType : std::int32_t;
enum class HaldenEngineType : std::int32_t;

// What the engine of web-hosted games is told of the device.
struct GameDeviceData {
  Veltro::HaldenClientType HaldenClientType{};
  Veltro::HaldenEngineType HaldenEngineType{};
};

}  // namespace Veltro
