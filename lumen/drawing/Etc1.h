#pragma once

#include <algorithm>
#include <array>
#include <cstddef>
#include <cstdint>

namespace Lumen {

constexpr std::size_t Etc1BlockSize = 8;  // bytes

// Each half of a block has one of these rows: how much lighter than its colour its four shades are.
constexpr int Etc1Steps[8][4] = {{2, 8, -2, -8},       {5, 17, -5, -17},    {9, 29, -9, -29},
                                 {13, 42, -13, -42},   {18, 60, -18, -60},  {24, 80, -24, -80},
                                 {33, 106, -33, -106}, {47, 183, -47, -183}};

// 4x4 opaque pixels of a picture that is compressed as ETC1, row by row.
inline std::array<std::uint32_t, 16> DecodeEtc1(const char* block) {
  const auto byte = [block](int at) -> int { return static_cast<unsigned char>(block[at]); };
  const int modes = byte(3);
  const bool isRelative = modes & 2;
  const bool isStacked = modes & 1;
  const int* steps[] = {Etc1Steps[modes >> 5], Etc1Steps[modes >> 2 & 7]};
  std::array<std::uint32_t, 8> shades;
  shades.fill(0xff);
  for (int part = 0; part < 3; ++part) {
    const int both = byte(part);
    int halves[] = {(both >> 4) * 17, (both & 15) * 17};
    if (isRelative) {
      const int first = both >> 3;
      const int second = std::clamp(first + (both & 3) - (both & 4), 0, 31);
      halves[0] = first << 3 | first >> 2;
      halves[1] = second << 3 | second >> 2;
    }
    for (int i = 0; i < 8; ++i) {
      shades[i] = shades[i] << 8 | std::clamp(halves[i / 4] + steps[i / 4][i % 4], 0, 255);
    }
  }
  // One bit for each pixel, column by column.
  const int secondHalf = isStacked ? 0xcccc : 0xff00;
  const int high = byte(4) << 8 | byte(5);
  const int low = byte(6) << 8 | byte(7);
  std::array<std::uint32_t, 16> pixels;
  for (int i = 0; i < 16; ++i) {
    const int bit = i % 4 * 4 + i / 4;
    pixels[i] = shades[(secondHalf >> bit & 1) << 2 | (high >> bit & 1) << 1 | (low >> bit & 1)];
  }
  return pixels;
}

}  // namespace Lumen
