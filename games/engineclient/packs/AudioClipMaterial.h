#pragma once

#include <cstdint>
#include <span>

#include "games/engineclient/packs/DeserializerNode.h"
#include "games/engineclient/packs/IMaterial.h"

namespace Veltro {

// A sound that is decoded while it plays. Positions count the values of all channels in turn.
class AudioClipMaterial final : public IMaterial {
 public:
  explicit AudioClipMaterial(const DeserializerNode& node);
  ~AudioClipMaterial() override;

  std::uint32_t Hash() const;
  std::uint32_t Format() const;
  // All 0 when nothing can decode it.
  std::int32_t SampleRate() const;
  std::int32_t Channels() const;
  std::int32_t Cells() const;  // values a channel

  // Fills all of the output; what isn't there is silence. On any thread.
  void decodeSampleRange(std::int32_t position, std::span<float> output);
  void Dispose() override;
};

}  // namespace Veltro
