#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "games/engineclient/packs/IMaterial.h"
#include "games/engineclient/packs/TovianDeserializer.h"
#include "lumen/drawing/Texture.h"

namespace Veltro {

class TextureMaterial final : public IMaterial {
 public:
  // None for a node without a file.
  static Ref<TextureMaterial> Create(const DeserializerNode& node, BufferedFileStream& stream);

  std::uint32_t Hash = 0;
  std::uint32_t Width = 0;
  std::uint32_t Height = 0;
  std::uint32_t ScaledWidth = 0;
  std::uint32_t ScaledHeight = 0;
  std::uint32_t SourceWidth = 0;
  std::uint32_t SourceHeight = 0;
  std::uint32_t CompressionFormat = 0;
  std::uint32_t TextureSize = 0;  // in bytes
  bool Compressed = false;
  bool HasAlpha = false;
  bool IsSubRegion = false;
  std::vector<std::string> LoadingErrors;

  // None without data. A large one is transparent until it has been decoded.
  const Ref<Lumen::Texture>& MyMaterial() const { return texture_; }
  bool IsReady() const { return static_cast<bool>(texture_); }
  void Dispose() override;

 private:
  void Load(BufferedFileStream& stream, std::uint32_t offset, Lumen::TextureFormat format);

  Ref<Lumen::Texture> texture_;
};

}  // namespace Veltro
