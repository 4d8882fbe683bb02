#pragma once

#include <cstdint>

#include "lumen/scene/Component.h"

namespace Veltro {

// How to count, time and sample: put one of these into a scene, or run the scene "Measuring".

class CounterServiceDemo : public Lumen::Component {
  void WhenStarted() override;
  void EachFrame() override;

  std::int32_t callsLeft_ = 20;
};

class StopwatchServiceDemo : public Lumen::Component {
  void WhenStarted() override;
  void EachFrame() override;

  std::int32_t frame_ = 0;
};

class TimestampServiceDemo : public Lumen::Component {
  void EachFrame() override;

  std::int32_t frame_ = 0;
};

class FileOutputServiceDemo : public Lumen::Component {
  void EachFrame() override;

  std::int32_t recordings_ = 0;
};

class FpsServiceDemo : public Lumen::Component {
  void WhenStarted() override;
};

class MemoryServiceDemo : public Lumen::Component {
  void WhenStarted() override;
};

class BatteryServiceDemo : public Lumen::Component {
  void WhenStarted() override;
};

class GarbageCollectionServiceDemo : public Lumen::Component {
  void WhenStarted() override;
};

// The log server is asked from its own panel alone.
class ServerOutputServiceDemo : public Lumen::Component {};

}  // namespace Veltro
