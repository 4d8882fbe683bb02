#pragma once

#include <cstdint>

namespace Veltro {

// What the experience bar shows. The older value is asked how it differs from the newer one.
struct UserExperience {
  std::int32_t Level = 0;
  float Percentage = 0;  // of the way to the next level, from 0 to 1

  bool HasLevelChanged(const UserExperience& other) const { return Level != other.Level; }
  bool HasLevelIncreased(const UserExperience& other) const { return Level < other.Level; }
  bool HasLevelDecreased(const UserExperience& other) const { return Level > other.Level; }
  bool HasPercentageChanged(const UserExperience& other) const { return Percentage != other.Percentage; }

  // These compare the percentages alone.
  bool IsGreaterThan(const UserExperience& other) const { return Percentage > other.Percentage; }
  bool IsLessThan(const UserExperience& other) const { return Percentage < other.Percentage; }
};

}  // namespace Veltro
