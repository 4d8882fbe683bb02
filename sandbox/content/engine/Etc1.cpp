/*
 * Compresses pixels to ETC1 by trying out what the format offers and keeping what differs least.
 * CompressRow cuts four rows of pixels into blocks, and Compress tries each block split both ways
 * and with both ways of storing its two colours. For each half FitBest proposes base colours, and
 * Fit finds the table and the steps that suit one of them. All errors are weighted sums on one
 * scale, so they can be compared across tables, colours and splits.
 */
#include "sandbox/content/engine/Etc1.h"

#include <algorithm>
#include <array>
#include <cstdint>
#include <limits>

#include "lumen/drawing/Etc1.h"

namespace Veltro::Etc1 {
namespace {

constexpr int Side = 4;

using Colour = std::array<int, 3>;

struct Pixel {
  Colour Parts{};
  int Weight = 0;  // what is transparent may have any colour
};
using Block = std::array<Pixel, Side * Side>;  // down, then across, as the format counts

// Half a block: one colour, and how much lighter or darker each of its pixels is.
struct Half {
  Colour Base{};  // as it is stored
  int Table = 0;
  std::uint32_t Choices = 0;  // in the places of the format
  std::int64_t Error = std::numeric_limits<std::int64_t>::max();
};

// Repeats the high bits in the low ones, so that the ends stay exact: of five bits 31 gives 255
// and 16 gives 132, of four bits 15 gives 255.
int Widen(int part, int bits) { return bits == 5 ? part << 3 | part >> 2 : part * 17; }

// index / Side is the column and index % Side the row. Pixel 6 is in column 1 and row 2: in the
// left half if the block isn't flipped, in the lower one if it is.
bool IsInHalf(int index, int half, bool isFlipped) {
  return (isFlipped ? index % Side : index / Side) / 2 == half;
}

Half Fit(const Block& block, int half, bool isFlipped, const Colour& base, int bits) {
  Half best;
  for (int table = 0; table < 8; ++table) {
    Half fit{base, table, 0, 0};
    // A table is given up once it is no better than the best so far. Its choices are incomplete
    // then, but the comparison after the loop drops it.
    for (int i = 0; i < Side * Side && fit.Error < best.Error; ++i) {
      if (!IsInHalf(i, half, isFlipped)) continue;
      std::int64_t least = std::numeric_limits<std::int64_t>::max();
      std::uint32_t choice = 0;
      for (std::uint32_t option = 0; option < 4; ++option) {
        std::int64_t error = 0;
        for (int part = 0; part < 3; ++part) {
          const int is = std::clamp(Widen(base[part], bits) + Lumen::Etc1Steps[table][option], 0, 255);
          const int off = is - block[i].Parts[part];
          // Green counts most and blue least, as the eye sees them.
          error += static_cast<std::int64_t>(off) * off * (part == 1 ? 5 : part == 0 ? 3 : 2);
        }
        if (error >= least) continue;
        least = error;
        choice = option;
      }
      fit.Error += least * block[i].Weight;
      // The high bit of the choice goes into the upper 16 bits, the low one into the lower: choice
      // 2 for pixel 5 sets only bit 21. Places of the other half stay zero, so Compress can join
      // both halves with "or".
      fit.Choices |= (choice >> 1) << (16 + i) | (choice & 1) << i;
    }
    if (fit.Error < best.Error) best = fit;
  }
  return best;
}

// Around the mean colour, a little lighter and darker, too: a few bright pixels shift what suits the others.
Half FitBest(const Block& block, int half, bool isFlipped, int bits, const Half* neighbour = nullptr) {
  std::array<std::int64_t, 3> sum{};
  std::int64_t weight = 0;
  for (int i = 0; i < Side * Side; ++i) {
    if (!IsInHalf(i, half, isFlipped)) continue;
    for (int part = 0; part < 3; ++part) sum[part] += block[i].Parts[part] * block[i].Weight;
    weight += block[i].Weight;
  }
  const int most = (1 << bits) - 1;
  Half best;
  for (const int shift : {0, -1, 1}) {
    Colour base;
    for (int part = 0; part < 3; ++part) {
      // The mean, rounded to the stored bits: eight pixels of weight 1 and value 128 give (1024 *
      // 31 + 8 * 127) / (8 * 255) = 16 of 31. The weight can't be zero, since each pixel has at
      // least 1.
      const auto mean = static_cast<int>((sum[part] * most + weight * 127) / (weight * 255));
      base[part] = std::clamp(mean + shift, 0, most);
      if (neighbour) {
        // A relative colour is stored as a difference of three bits, from -4 to 3. Beside a
        // neighbour of 30 it may thus be 26 to 31.
        base[part] = std::clamp(base[part], std::max(neighbour->Base[part] - 4, 0),
                                std::min(neighbour->Base[part] + 3, most));
      }
    }
    const Half fit = Fit(block, half, isFlipped, base, bits);
    if (fit.Error < best.Error) best = fit;
  }
  return best;
}

std::string Compress(const Block& block) {
  std::int64_t least = std::numeric_limits<std::int64_t>::max();
  std::uint64_t best = 0;
  for (const bool isFlipped : {false, true}) {
    for (const bool isRelative : {true, false}) {
      const int bits = isRelative ? 5 : 4;
      const Half first = FitBest(block, 0, isFlipped, bits);
      const Half second = FitBest(block, 1, isFlipped, bits, isRelative ? &first : nullptr);
      // Two halves together can exceed 32 bits, hence the wide errors. On a tie the earlier
      // attempt stays.
      if (first.Error + second.Error >= least) continue;
      least = first.Error + second.Error;
      std::uint64_t bytes = 0;
      for (int part = 0; part < 3; ++part) {
        // With 16 and 14 the difference is -2, which is 6 in three bits, so the byte is 16 * 8 + 6
        // = 134. Without the clamping in FitBest the mask would cut off larger differences
        // unnoticed.
        const int colours = isRelative ? first.Base[part] << 3 | ((second.Base[part] - first.Base[part]) & 7)
                                       : first.Base[part] << 4 | second.Base[part];
        bytes = bytes << 8 | static_cast<std::uint64_t>(colours);
      }
      const int tables = first.Table << 5 | second.Table << 2 | isRelative << 1 | static_cast<int>(isFlipped);
      best = (bytes << 8 | static_cast<std::uint64_t>(tables)) << 32 | first.Choices | second.Choices;
    }
  }
  std::string text;
  // The highest byte goes first, whatever the byte order of the machine.
  for (int shift = 56; shift >= 0; shift -= 8) text += static_cast<char>(best >> shift & 0xff);
  return text;
}

}  // namespace

// The row counts blocks, not pixels: row 2 covers the pixel rows 8 to 11.
std::string CompressRow(const Drawing& drawing, int row, bool ofAlpha) {
  std::string blocks;
  for (int left = 0; left < drawing.Width; left += Side) {
    Block block;
    for (int i = 0; i < Side * Side; ++i) {
      // Beyond the edge the last pixel is repeated: at a width of 6 the second block takes the
      // columns 4, 5, 5 and 5.
      const std::uint32_t pixel = drawing.At(std::min(left + i / Side, drawing.Width - 1),
                                             std::min(row * Side + i % Side, drawing.Height - 1));
      const auto part = [&](int shift) { return static_cast<int>(pixel >> shift & 0xff); };
      const int alpha = part(24);
      // The 1 added to the alpha keeps the sum of weights above zero where all is transparent. In
      // the grey picture of the alpha each pixel counts alike.
      block[i] = ofAlpha ? Pixel{{alpha, alpha, alpha}, 1} : Pixel{{part(16), part(8), part(0)}, alpha + 1};
    }
    blocks += Compress(block);
  }
  return blocks;
}

}  // namespace Veltro::Etc1
