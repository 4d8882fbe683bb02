#pragma once

#include <cstddef>
#include <cstdint>
#include <span>
#include <string_view>
#include <vector>

namespace Veltro {

// Reads the numbers of a page's messages where they stand. Messages come in each frame, so it trusts them:
// what is no number gives a wrong one.
class StringPayloadDecoder {
 public:
  // They read at least one value and at most as many as there is room for, and return those. The position is
  // then that of the comma behind the last one, or the end of the text.
  static std::span<std::uint32_t> ConvertToUInts(std::string_view text, std::size_t count,
                                                 std::size_t& position, std::span<std::uint32_t> destination);
  static std::span<float> ConvertToFloats(std::string_view text, std::size_t count, std::size_t& position,
                                          std::span<float> destination);

  static std::uint32_t StringToUInt(std::string_view digits);
  // Without exponents. What has other characters reads 0.
  static float StringToFloat(std::string_view number);

  // The same for other separators and any function that makes a value of a text. There are fewer when the
  // text ends before, and then the position is npos.
  template <class Convert>
  static auto GetAllValues(std::string_view text, char separator, const Convert& convert, std::size_t count,
                           std::size_t& position) {
    std::vector<decltype(convert(text))> values;
    while (values.size() < count && position <= text.size()) {
      const std::size_t end = text.find(separator, position);
      const std::string_view value = text.substr(position, end - position);
      if (end != std::string_view::npos || !value.empty()) values.push_back(convert(value));
      position = end;
      if (values.size() < count && end != std::string_view::npos) ++position;
    }
    return values;
  }
};

}  // namespace Veltro
