#pragma once

#include <cstddef>
#include <cstdint>
#include <span>

#include "base/Exception.h"

namespace Veltro {

// The numbers of one message. The page says how many belong to what, so whoever reads beyond them gets a
// FormatException.
class RenderStream {
 public:
  RenderStream(std::span<const std::uint32_t> payload, std::span<const float> vertices)
      : payload_(payload), vertices_(vertices) {}

  std::uint32_t Next() { return Next(1).front(); }
  std::span<const std::uint32_t> Next(std::size_t count) {
    const auto next = Part(payload_, 0, count);
    payload_ = payload_.subspan(count);
    return next;
  }
  std::span<const float> Floats(std::size_t offset, std::size_t count) const {
    return Part(vertices_, offset, count);
  }

 private:
  template <class Number>
  static std::span<const Number> Part(std::span<const Number> numbers, std::size_t offset,
                                      std::size_t count) {
    if (offset > numbers.size() || count > numbers.size() - offset) {
      throw FormatException("A command reads beyond its message");
    }
    return numbers.subspan(offset, count);
  }

  std::span<const std::uint32_t> payload_;
  std::span<const float> vertices_;
};

}  // namespace Veltro
