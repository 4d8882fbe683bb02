#pragma once

#include <array>
#include <cstdint>
#include <mutex>
#include <span>
#include <string>

#include "games/engineclient/packs/DecodedSampleBlock.h"
#include "games/engineclient/packs/DeserializerNode.h"
#include "games/engineclient/packs/IMaterial.h"

namespace Veltro {

// A sound that is decoded while it plays. Positions count the values of all channels in turn.
class AudioClipMaterial final : public IMaterial {
 public:
  explicit AudioClipMaterial(const DeserializerNode& node);

  std::uint32_t Hash() const { return hash_; }
  std::uint32_t Format() const { return format_; }
  // All 0 when nothing can decode it.
  std::int32_t SampleRate() const { return sampleRate_; }
  std::int32_t Channels() const { return channels_; }
  std::int32_t Cells() const { return cells_; }  // values a channel

  // Fills all of the output; what isn't there is silence. On any thread.
  void decodeSampleRange(std::int32_t position, std::span<float> output);
  void Dispose() override;

 private:
  const DecodedSampleBlock* BlockWith(std::int32_t position);

  const std::uint32_t hash_;
  const std::uint32_t format_;
  std::int32_t sampleRate_ = 0;
  std::int32_t channels_ = 0;
  std::int32_t cells_ = 0;

  std::mutex mutex_;  // for all below: it may be disposed of while it plays
  std::string waveData_;
  NativeAudio decoder_;
  std::int32_t decoderPos_ = 0;
  std::array<DecodedSampleBlock, 5> sampleCollection_;
  std::size_t sampleCollectionPointer_ = 0;  // the one to decode into next
};

}  // namespace Veltro
