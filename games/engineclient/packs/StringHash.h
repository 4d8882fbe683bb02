/*
 * Turns names into 32-bit numbers, so that packs and the code that reads them compare numbers
 * instead of text. The names known beforehand are hashed at compile time, the others at run time
 * through the UTF-8 overload, and both give the same number for the same name.
 */
#pragma once

#include <cstdint>
#include <string_view>

namespace Veltro {

// The number that stands for a name in packs and in what pages draw.
namespace StringHash {

// Each step adds a unit and multiplies by 33, so the order of the units counts. Unsigned overflow
// wraps, which is part of the result. An empty name gives 177573, and "A" gives (177573 + 65) * 33
// = 5862054.
constexpr std::uint32_t Calculate(std::u16string_view name) {
  std::uint32_t hash = 177'573;
  for (const char16_t unit : name) hash = (hash + unit) * 33;
  return hash;
}
std::uint32_t Calculate(std::string_view name);  // UTF-8

// The spelling and case of each literal decide its number, so a changed literal no longer finds
// its tags.
inline constexpr std::uint32_t Texture = Calculate(u"Texture");
inline constexpr std::uint32_t VideoTexture = Calculate(u"VideoTexture");
inline constexpr std::uint32_t ImageSequence = Calculate(u"ImageSequence");
inline constexpr std::uint32_t AudioClip = Calculate(u"AudioClip");
inline constexpr std::uint32_t Font = Calculate(u"Font");
inline constexpr std::uint32_t File = Calculate(u"File");
inline constexpr std::uint32_t Width = Calculate(u"Width");
inline constexpr std::uint32_t Height = Calculate(u"Height");
inline constexpr std::uint32_t ScaledWidth = Calculate(u"ScaledWidth");
inline constexpr std::uint32_t ScaledHeight = Calculate(u"ScaledHeight");
inline constexpr std::uint32_t SourceWidth = Calculate(u"SourceWidth");
inline constexpr std::uint32_t SourceHeight = Calculate(u"SourceHeight");
inline constexpr std::uint32_t HasAlpha = Calculate(u"HasAlpha");
inline constexpr std::uint32_t IsSubRegion = Calculate(u"IsSubRegion");
inline constexpr std::uint32_t Compression = Calculate(u"Compression");
inline constexpr std::uint32_t Format = Calculate(u"Format");
inline constexpr std::uint32_t Hash = Calculate(u"Hash");
inline constexpr std::uint32_t Waveform = Calculate(u"Waveform");
inline constexpr std::uint32_t Frames = Calculate(u"Frames");
inline constexpr std::uint32_t Sequence = Calculate(u"Sequence");
inline constexpr std::uint32_t SequenceRects = Calculate(u"SequenceRects");
inline constexpr std::uint32_t CompressionFormat = Calculate(u"CompressionFormat");
inline constexpr std::uint32_t ScaledFramerate = Calculate(u"ScaledFramerate");

}  // namespace StringHash

}  // namespace Veltro
