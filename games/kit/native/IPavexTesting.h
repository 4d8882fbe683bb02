#pragma once

#include <cstdint>
#include <string>
#include <string_view>

namespace Veltro {

// What only tests ask of an engine.
class IPavexTesting {
 public:
  virtual ~IPavexTesting() = default;

  virtual std::string PavexVersion() = 0;
  virtual std::string GetDeviceName() = 0;
  virtual std::string GetDevicePlatform() = 0;
  virtual std::string GetSystemInfo() = 0;
  // The program is JSON: where the reels of the next rounds stop.
  virtual void SetRandomNumbers(std::string_view program, bool clearPrevious) = 0;
  virtual void SetSeed(double seedOne, double seedTwo, double seedThree) = 0;
  virtual std::uint32_t GetBetIndex() = 0;  // 0 if the answer is no such number
};

}  // namespace Veltro
