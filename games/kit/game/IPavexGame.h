#pragma once

#include <cstdint>

namespace Veltro {

// One slot game that runs in the kit.
class IPavexGame {
 public:
  virtual ~IPavexGame() = default;

  virtual void ChangeMinimumBetLevel(std::int32_t level) = 0;
  virtual void ChangeMaximumBetLevel(std::int32_t level) = 0;
};

}  // namespace Veltro
