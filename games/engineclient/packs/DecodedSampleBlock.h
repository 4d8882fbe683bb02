#pragma once

#include <array>
#include <cstdint>
#include <span>

#include "games/engineclient/packs/NativeEntryPoints.h"

namespace Veltro {

// A decoded piece of a sound, with its place in it. Places count the values of all channels in turn.
class DecodedSampleBlock {
 public:
  static constexpr std::int32_t MAX_SAMPLES = 2048;

  // Decodes the piece with that sample, which moves the decoder to the piece's end. False when there is none
  // before the maximum.
  bool DecodeAt(NativeEntryPoints::Audio* decoder, std::int32_t& decoderPos, std::int32_t samplePos,
                std::int32_t max);
  bool Contains(std::int32_t sample) const { return start_ <= sample && sample < start_ + size_; }
  // Copies what it has from that sample on, and tells how much.
  std::size_t FillInSampleRange(std::int32_t start, std::span<float> target) const;

 private:
  std::array<float, MAX_SAMPLES> samples_;
  std::int32_t start_ = -1;
  std::int32_t size_ = -1;
};

}  // namespace Veltro
