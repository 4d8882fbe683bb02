/*
 * Reads a pack into a tree of nodes and attributes. The constructor checks the header, walks the
 * tags recursively from the scene's offset to its end, and then collects the nodes of each asset
 * kind into the public lists. Of pictures and videos only place and size are noted; their bytes
 * come through the stream on demand. A failure on the way ends in a warning and an invalid reader
 * with empty lists.
 */
#include "games/engineclient/packs/TovianDeserializer.h"

#include <limits>
#include <optional>

#include "base/Format.h"
#include "core/log/Log.h"
#include "games/engineclient/packs/DeserializerUtils.h"
#include "games/engineclient/packs/StringHash.h"

namespace Veltro {
namespace {

using DeserializerUtils::ReadFloat;
using DeserializerUtils::ReadInt32;
using DeserializerUtils::ReadUint16;
using DeserializerUtils::ReadUint32;

// Also the longest read that goes through the buffer.
constexpr std::size_t BufferSize = 1'048'576;
constexpr int DeepestNode = 64;  // none comes near it, and a chain without end would exhaust the stack

// None when it is no pack.
std::optional<TovianHeader> ReadHeader(BufferedFileStream& stream) {
  // The magic is compared before the rest is read, so a short file of another kind is reported as
  // no pack and not as one cut off.
  if (stream.ReadBytes(TovianHeader::Magic.size(), 0) != TovianHeader::Magic) return {};
  const std::string bytes = stream.ReadBytes(TovianHeader::Size, 0);
  return TovianHeader{.Version = ReadFloat(bytes, 8),
                      .SceneOffset = ReadUint32(bytes, 12),
                      .SceneSize = ReadUint32(bytes, 16),
                      .AssetOffset = ReadUint32(bytes, 20),
                      .AssetSize = ReadUint32(bytes, 24),
                      .ExporterMajorVer = ReadUint16(bytes, 28),
                      .ExporterMinorVer = ReadUint16(bytes, 30),
                      .ExporterBuildVer = ReadUint16(bytes, 32)};
}

// The raw bytes are kept for every name; files, sequences and their rectangles also get a decoded
// form.
DeserializerAttribute AttributeOf(std::uint32_t name, std::string value, std::uint32_t assetOffset) {
  DeserializerAttribute attribute;
  attribute.Name = name;
  attribute.AsRawData = std::move(value);
  // The value has been moved from, so the bytes are read from their new place.
  const std::string& bytes = attribute.AsRawData;
  if (name == StringHash::File) {
    // A file value is an offset, counted from the start of the assets, and a size, of 4 bytes
    // each.
    const bool isWhole = bytes.size() >= 2 * sizeof(std::uint32_t);
    attribute.AsFileOffset = assetOffset + (isWhole ? ReadUint32(bytes, 0) : 0);
    // More than there can be fails the asset alone, once its bytes are asked for.
    attribute.AsFileSize = isWhole ? ReadUint32(bytes, 4) : std::numeric_limits<std::uint32_t>::max();
  } else if (name == StringHash::Sequence) {
    // An incomplete number at the end is dropped: 10 bytes make 2 numbers.
    std::vector<std::uint32_t> sequence(bytes.size() / 4);
    for (std::size_t i = 0; i < sequence.size(); ++i) sequence[i] = ReadUint32(bytes, i * 4);
    attribute.AsSequence = MakeList(std::move(sequence));
  } else if (name == StringHash::SequenceRects) {
    std::vector<Lumen::Rect> rects(bytes.size() / 16);
    for (std::size_t i = 0; i < rects.size(); ++i) {
      // The pack stores two corners, while a Rect has a corner and a size: (0.25, 0.5) to (0.75,
      // 0.75) becomes {0.25, 0.5, 0.5, 0.25}.
      const Lumen::Vector2 from{ReadFloat(bytes, i * 16), ReadFloat(bytes, i * 16 + 4)};
      const Lumen::Vector2 to{ReadFloat(bytes, i * 16 + 8), ReadFloat(bytes, i * 16 + 12)};
      rects[i] = {from.X, from.Y, to.X - from.X, to.Y - from.Y};
    }
    attribute.AsSequenceRects = MakeList(std::move(rects));
  }
  return attribute;
}

}  // namespace

std::string ToText(const TovianHeader& header) {
  return Format(
      "version: {0} sceneOffset: {1} sceneSize: {2} assetOffset: {3} assetSize: {4} exporterMajorVer: {5} "
      "exporterMinorVer: {6} exporterBuildVer:{7}",
      header.Version, header.SceneOffset, header.SceneSize, header.AssetOffset, header.AssetSize,
      header.ExporterMajorVer, header.ExporterMinorVer, header.ExporterBuildVer);
}

// The length is asked of the open file, so file_ must stay declared before length_.
BufferedFileStream::BufferedFileStream(const std::filesystem::path& file)
    : path_(file), file_(file), length_(file_.Length()) {}

void BufferedFileStream::Check(std::uint32_t count, std::uint64_t offset) {
  // Comparing the offset first keeps the subtraction from wrapping, and no sum can overflow. With
  // 40 bytes and offset 36, a count of 4 passes and 5 throws.
  if (offset <= length_ && count <= length_ - offset) return;
  wasTooShort_ = true;
  throw FormatException("The file ends before its contents do");
}

std::function<std::string()> BufferedFileStream::ReadLater(std::uint32_t count, std::uint64_t offset) {
  Check(count, offset);
  // Opens the file a second time, so that its position is independent of the stream's and reading
  // needs nothing of this object.
  return [file = MakeRef<Lumen::FileStream>(path_), count, offset] {
    file->Seek(offset);
    return file->Read(count);
  };
}

std::string BufferedFileStream::ReadBytes(std::uint32_t count, std::uint64_t offset) {
  Check(count, offset);
  // Long reads go past the buffer and leave it as it is, so the small reads around them still find
  // it filled.
  if (count > BufferSize) {
    file_.Seek(offset);
    return file_.Read(count);
  }
  // The new window begins at the wanted offset, which suits tags read from front to back. With a
  // window from 0, 16 bytes at 1048570 would end at 1048586, behind its 1048576 bytes, so it is
  // filled again from 1048570.
  if (offset < bufferOffset_ || offset + count > bufferOffset_ + buffer_.size()) {
    file_.Seek(offset);
    buffer_ = file_.Read(BufferSize);
    bufferOffset_ = offset;
  }
  return buffer_.substr(offset - bufferOffset_, count);
}

// Doesn't pass on standard exceptions, so callers have to ask IsValid.
TovianDeserializer::TovianDeserializer(const std::filesystem::path& file) : assetName_(file.filename()) {
  try {
    isValid_ = DeserializerFile(file);
  } catch (const std::exception& exception) {
    Log::Warn("TovianDeserializer", "{0} can't be read: {1}", assetName_, exception.what());
  }
}

bool TovianDeserializer::DeserializerFile(const std::filesystem::path& file) {
  // A missing file gives no warning. The stream stays null then, so TovianFileStream must not be
  // used.
  if (!exists(file)) return false;
  stream_ = std::make_unique<BufferedFileStream>(file);
  const auto header = ReadHeader(*stream_);
  if (!header) {
    Log::Warn("TovianDeserializer", "Failed to parse tovian header");
    return false;
  }
  Log::Debug("TovianDeserializer", "{0}: {1}", assetName_, *header);
  // Must be set before the tags are read, because file values add its asset offset.
  header_ = *header;
  root_ = MakeRef<DeserializerNode>();
  // Added in 64 bits, so that a large offset and size can't wrap to a small end.
  ReadTags(*root_, header_.SceneOffset, std::uint64_t{header_.SceneOffset} + header_.SceneSize, 0);

  // The lists point into the tree that root_ owns. They are filled only once all tags have been
  // read.
  TextureNodes = root_->FindNodes(StringHash::Texture);
  VideoTextureNodes = root_->FindNodes(StringHash::VideoTexture);
  FontNodes = root_->FindNodes(StringHash::Font);
  ImageSequenceNodes = root_->FindNodes(StringHash::ImageSequence);
  AudioClipNodes = root_->FindNodes(StringHash::AudioClip);
  return true;
}

void TovianDeserializer::ReadTags(DeserializerNode& node, std::uint64_t offset, std::uint64_t end,
                                  int depth) {
  // The root's list has depth 0, so 64 nodes inside each other pass and the 65th throws.
  if (depth > DeepestNode) throw FormatException("Its nodes lie too deep in each other");
  while (offset < end) {
    const std::string bytes = stream_->ReadBytes(TovianTag::Size, offset);
    const TovianTag tag{ReadInt32(bytes, 0), ReadInt32(bytes, 4), ReadInt32(bytes, 8)};
    const std::uint32_t name = ReadUint32(bytes, 12);
    offset += TovianTag::Size;
    // A negative length is refused before it is added, as it would turn back or wrap the offset. A
    // tag header that itself crosses the end of the list fails here too, since the offset then
    // lies behind the end.
    if (tag.TagIDLength != TovianTag::NameLength || tag.TagLength < 0 || offset + tag.TagLength > end) {
      throw FormatException("A tag doesn't fit into its list");
    }
    const std::uint64_t next = offset + tag.TagLength;
    if (tag.IsNodeTag()) {
      const auto child = MakeRef<DeserializerNode>();
      child->Name = name;
      // The child's list ends where its tag does, so its tags can't reach into those of its
      // siblings.
      ReadTags(*child, offset, next, depth + 1);
      node.Children.push_back(child);
    } else {
      node.Attributes.push_back(
          AttributeOf(name, stream_->ReadBytes(tag.TagLength, offset), header_.AssetOffset));
    }
    // Each round moves on by at least the tag's header, so the loop ends even with empty tags.
    offset = next;
  }
}

}  // namespace Veltro
