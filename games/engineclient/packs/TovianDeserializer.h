#pragma once

#include <cstdint>
#include <filesystem>
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "games/engineclient/packs/DeserializerNode.h"
#include "games/engineclient/packs/TovianHeader.h"
#include "lumen/device/Files.h"

namespace Veltro {

// The file of a pack, for reading.
class BufferedFileStream {
 public:
  explicit BufferedFileStream(const std::filesystem::path& file);

  // So many bytes from that place on. Throws a FormatException when the file is shorter.
  std::string ReadBytes(std::uint32_t count, std::uint64_t offset);
  // The same for whoever reads them later, also on another thread. The pack may be closed by then.
  std::function<std::string()> ReadLater(std::uint32_t count, std::uint64_t offset);
  bool WasTooShort() const { return wasTooShort_; }

 private:
  void Check(std::uint32_t count, std::uint64_t offset);

  const std::filesystem::path path_;
  Lumen::FileStream file_;
  const std::uint64_t length_;
  std::string buffer_;  // a part of the file
  std::uint64_t bufferOffset_ = 0;
  bool wasTooShort_ = false;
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
  bool DeserializerFile(const std::filesystem::path& file);
  // Reads what lies below a node: the tags from one place up to another.
  void ReadTags(DeserializerNode& node, std::uint64_t offset, std::uint64_t end, int depth);

  std::string assetName_;
  bool isValid_ = false;
  std::unique_ptr<BufferedFileStream> stream_;
  TovianHeader header_;
  Ref<DeserializerNode> root_;
};

}  // namespace Veltro
