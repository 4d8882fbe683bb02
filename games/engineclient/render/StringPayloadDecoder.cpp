/*
 * Turns comma-separated text into numbers, written straight into the caller's buffer. Both list
 * functions share ConvertAll and differ only in how one value is converted. The position passes
 * from call to call and stops on a comma, which the caller must step over before reading the next
 * list.
 */
#include "games/engineclient/render/StringPayloadDecoder.h"

#include <algorithm>

namespace Veltro {
namespace {

constexpr char Separator = ',';

bool IsDigit(char c) { return c >= '0' && c <= '9'; }

template <class Number>
std::span<Number> ConvertAll(Number (*convert)(std::string_view), std::string_view text, std::size_t count,
                             std::size_t& position, std::span<Number> destination) {
  // A count of 0 still reads one value, while an empty destination gives an empty result.
  const std::span<Number> values =
      destination.first(std::min(std::max<std::size_t>(count, 1), destination.size()));
  // A position behind the end, such as npos, would make substr throw. Moved to the end, it reads
  // one empty value, which is 0.
  position = std::min(position, text.size());
  for (std::size_t read = 0; read < values.size(); ++read) {
    std::size_t end = position;
    while (end < text.size() && text[end] != Separator) ++end;
    values[read] = convert(text.substr(position, end - position));
    position = end;
    // The value at the end counts even if it is empty: "1," gives 1 and 0.
    if (end == text.size()) return values.first(read + 1);
    if (read + 1 < values.size()) ++position;
  }
  return values;
}

}  // namespace

std::span<std::uint32_t> StringPayloadDecoder::ConvertToUInts(std::string_view text, std::size_t count,
                                                              std::size_t& position,
                                                              std::span<std::uint32_t> destination) {
  return ConvertAll(StringToUInt, text, count, position, destination);
}

std::span<float> StringPayloadDecoder::ConvertToFloats(std::string_view text, std::size_t count,
                                                       std::size_t& position, std::span<float> destination) {
  return ConvertAll(StringToFloat, text, count, position, destination);
}

std::uint32_t StringPayloadDecoder::StringToUInt(std::string_view digits) {
  std::uint32_t value = 0;
  for (const char digit : digits) value = value * 10 + static_cast<std::uint32_t>(digit - '0');
  return value;
}

float StringPayloadDecoder::StringToFloat(std::string_view number) {
  const bool negative = number.starts_with('-');
  if (negative) number.remove_prefix(1);
  float value = 0;
  float place = 1;
  bool fraction = false;
  for (const char c : number) {
    if (c == '.') {
      fraction = true;
    } else if (!IsDigit(c)) {
      return 0;
    } else if (fraction) {
      // For "12.5" the whole part gives 12, then place falls to .1 and adds .5. A second point
      // changes nothing, so "1.2.3" reads 1.23.
      place /= 10;
      value += place * static_cast<float>(c - '0');
    } else {
      value = value * 10 + static_cast<float>(c - '0');
    }
  }
  return negative ? -value : value;
}

}  // namespace Veltro
