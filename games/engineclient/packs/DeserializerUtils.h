/*
 * Copies numbers out of and onto strings of bytes, as wide as their type and in the memory's
 * order.
 */
#pragma once

#include <bit>
#include <cstdint>
#include <cstring>
#include <string>
#include <string_view>

#include "base/Exception.h"

namespace Veltro {

// Numbers as packs hold them.
namespace DeserializerUtils {

static_assert(std::endian::native == std::endian::little,
              "Packs are read and written as the memory has them");

// Throws a FormatException where the bytes end before the number does.
template <class Number>
Number Read(std::string_view bytes, std::size_t at = 0) {
  // Comparing at first keeps the subtraction from wrapping around. With 6 bytes and at = 4, a
  // 4-byte number meets the 2 that are left and throws.
  if (at > bytes.size() || sizeof(Number) > bytes.size() - at)
    throw FormatException("The value is too short");
  Number number;
  // A number can start at an odd address, where reading through a cast pointer would be undefined.
  std::memcpy(&number, bytes.data() + at, sizeof number);
  return number;
}
inline std::uint32_t ReadUint32(std::string_view bytes, std::size_t at = 0) {
  return Read<std::uint32_t>(bytes, at);
}
inline std::int32_t ReadInt32(std::string_view bytes, std::size_t at = 0) {
  return Read<std::int32_t>(bytes, at);
}
inline std::uint16_t ReadUint16(std::string_view bytes, std::size_t at = 0) {
  return Read<std::uint16_t>(bytes, at);
}
inline float ReadFloat(std::string_view bytes, std::size_t at = 0) { return Read<float>(bytes, at); }

template <class Number>
void Append(std::string& bytes, Number number) {
  // The argument's type sets the width.
  bytes.append(reinterpret_cast<const char*>(&number), sizeof number);
}

}  // namespace DeserializerUtils

}  // namespace Veltro
