#pragma once

#include <algorithm>
#include <concepts>
#include <cstdint>
#include <random>
#include <vector>

namespace Lumen {

// The only source of chance. Tests seed it.
class Random {
 public:
  static void Seed(std::uint32_t seed) { Source().seed(seed); }

  // The upper end is never reached; without a range it is the lower one.
  template <std::integral Number>
  static Number Between(Number from, Number end) {
    return from < end ? std::uniform_int_distribution<Number>(from, end - 1)(Source()) : from;
  }
  static float Between(float from, float end) {
    return from < end ? std::uniform_real_distribution<float>(from, end)(Source()) : from;
  }

  template <class Item>
  static void Shuffle(std::vector<Item>& items) {
    std::ranges::shuffle(items, Source());
  }

 private:
  static std::mt19937& Source();
};

}  // namespace Lumen
