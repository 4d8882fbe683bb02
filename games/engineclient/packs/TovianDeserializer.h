#pragma once

#include <cstdint>
#include <filesystem>
#include <memory>
#include <string>
#include <vector>

#include "games/engineclient/packs/DeserializerNode.h"
#include "lumen/device/Files.h"

namespace Veltro {

// The file of a pack, for reading.
class BufferedFileStream {
 public:
  explicit BufferedFileStream(const std::filesystem::path& file);

  // So many bytes from that place on. Throws a FormatException when the file is shorter.
  std::string ReadBytes(std::uint32_t count, std::uint32_t offset);

 private:
  Lumen::FileStream file_;
};

// Reads a pack: all names and values at once, pictures and videos when somebody asks for their bytes.
class TovianDeserializer {
 public:
  explicit TovianDeserializer(const std::filesystem::path& file);

  const std::string& AssetName() const { return assetName_; }  // of the file
  bool IsValid() const { return isValid_; }
  BufferedFileStream& TovianFileStream() { return *stream_; }

  // They live as long as the reader.
  std::vector<const DeserializerNode*> TextureNodes;
  std::vector<const DeserializerNode*> VideoTextureNodes;
  std::vector<const DeserializerNode*> FontNodes;
  std::vector<const DeserializerNode*> ImageSequenceNodes;
  std::vector<const DeserializerNode*> AudioClipNodes;

 private:
  std::string assetName_;
  bool isValid_ = false;
  std::unique_ptr<BufferedFileStream> stream_;
  Ref<DeserializerNode> root_;
};

}  // namespace Veltro
