#pragma once

#include <cstddef>
#include <cstdint>
#include <span>

namespace Veltro {

// What the page introduces in its load messages.
class MaterialData {
 public:
  enum class EAssetType : std::uint32_t {
    Texture = 4096,
    Font,
    VideoTexture,
    ImageSequence,
    MaskMaterial,
    AudioClip
  };

  static bool IsType(std::span<const std::uint32_t> data, std::size_t offset, EAssetType type) {
    return offset < data.size() && data[offset] == static_cast<std::uint32_t>(type);
  }
};

}  // namespace Veltro
