#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "lumen/assets/Asset.h"

namespace Lumen {

// What many sounds go through together. Its values are in decibels; "Volume" is how loud it is, where it has
// one.
class AudioMixer final : public Asset {
 public:
  static constexpr float Silence = -80;

  struct Exposed {
    std::string Name;
    float Decibels = 0;
  };

  std::vector<std::string> Groups{"Master"};
  std::vector<Exposed> Values;

  std::optional<float> Value(std::string_view name) const;
  bool SetValue(std::string_view name, float decibels);  // false: it has no such value

  float Loudness() const;  // a factor
};

}  // namespace Lumen
