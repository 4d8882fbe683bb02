/*
 * Runs the decoder forward to the piece with a wanted sample and keeps that piece for reading.
 */
#include "games/engineclient/packs/DecodedSampleBlock.h"

#include <algorithm>
#include <utility>

namespace Veltro {

bool DecodedSampleBlock::DecodeAt(NativeEntryPoints::Audio* decoder, std::int32_t& decoderPos,
                                  std::int32_t samplePos, std::int32_t max) {
  if (samplePos >= max) {
    // The decoder itself stays put; with this position, a later sample below the same max leads to
    // a restart.
    decoderPos = max;
    return false;
  }
  if (samplePos < decoderPos) {
    NativeEntryPoints::audio_seekStart(decoder);
    decoderPos = 0;
  }
  while (true) {
    const std::int32_t count = NativeEntryPoints::audio_decodeNextFrame(decoder);
    // A larger piece would overrun samples_ or max.
    if (count <= 0 || count > std::min(MAX_SAMPLES, max - decoderPos)) return false;
    const std::int32_t begin = std::exchange(decoderPos, decoderPos + count);
    if (samplePos >= decoderPos) continue;
    std::copy_n(NativeEntryPoints::audio_getDecodedSamples(decoder, count), count, samples_.begin());
    start_ = begin;
    size_ = count;
    return true;
  }
}

std::size_t DecodedSampleBlock::FillInSampleRange(std::int32_t start, std::span<float> target) const {
  // The start has to be one that Contains accepts: behind the end the difference is negative and
  // turns into a huge unsigned count.
  const auto count = std::min<std::size_t>(start_ + size_ - start, target.size());
  std::copy_n(samples_.begin() + (start - start_), count, target.begin());
  return count;
}

}  // namespace Veltro
