/*
 * Composes the bytes of a pack in memory. The Add methods append a node to scene_, and textures
 * and videos also put their contents into assets_, to which the node refers by offset and size.
 * Bytes sets a header in front of both and changes neither, so more can be added after it.
 */
#include "games/engineclient/packs/PackWriter.h"

#include "games/engineclient/packs/DeserializerUtils.h"
#include "games/engineclient/packs/StringHash.h"
#include "games/engineclient/packs/TovianHeader.h"

namespace Veltro {
namespace {

constexpr std::int32_t AttributeTag = 2;

// Callers cast to uint32_t because an int would fit this and the bool overload equally well, which
// doesn't compile.
std::string BytesOf(std::uint32_t number) {
  std::string bytes;
  DeserializerUtils::Append(bytes, number);
  return bytes;
}
// One byte, as AsBool reads it.
std::string BytesOf(bool value) { return std::string(1, value ? '\1' : '\0'); }

void AppendTag(std::string& tags, std::int32_t kind, std::uint32_t name, std::string_view contents) {
  DeserializerUtils::Append(tags, kind);
  DeserializerUtils::Append(tags, TovianTag::NameLength);
  // The size covers the contents alone, without the numbers before them.
  DeserializerUtils::Append(tags, static_cast<std::int32_t>(contents.size()));
  DeserializerUtils::Append(tags, name);
  tags += contents;
}

struct Attribute {
  std::uint32_t Name;
  std::string Value;
};

void AppendNode(std::string& tags, std::uint32_t kind, const std::vector<Attribute>& attributes) {
  std::string list;
  for (const auto& [name, value] : attributes) AppendTag(list, AttributeTag, name, value);
  // The attributes' tags are the contents of the node's tag, so they have to be complete before
  // its size can be written. The kind, such as StringHash::Texture, goes where an attribute has
  // its name.
  AppendTag(tags, TovianTag::NodeTag, kind, list);
}

// Where the contents now lie, as the value of a "File".
std::string Store(std::string& assets, std::string_view contents) {
  // The offset is taken before the contents are added and counts from the start of assets_, not of
  // the file. After a picture of 4 bytes, 8 further ones get offset 4 and size 8.
  std::string place = BytesOf(static_cast<std::uint32_t>(assets.size()));
  DeserializerUtils::Append(place, static_cast<std::uint32_t>(contents.size()));
  assets += contents;
  return place;
}

}  // namespace

void PackWriter::AddTexture(std::string_view name, const Picture& picture) {
  // Nothing checks the size against the pixels, so tests can write pictures that don't add up.
  const std::string width = BytesOf(static_cast<std::uint32_t>(picture.Width));
  const std::string height = BytesOf(static_cast<std::uint32_t>(picture.Height));
  AppendNode(scene_, StringHash::Texture,
             {{StringHash::Hash, BytesOf(StringHash::Calculate(name))},
              {StringHash::Width, width},
              {StringHash::Height, height},
              {StringHash::ScaledWidth, width},
              {StringHash::ScaledHeight, height},
              {StringHash::SourceWidth, width},
              {StringHash::SourceHeight, height},
              {StringHash::HasAlpha, BytesOf(picture.HasAlpha)},
              {StringHash::Compression, BytesOf(picture.IsCompressed)},
              {StringHash::CompressionFormat, BytesOf(picture.CompressionFormat)},
              {StringHash::IsSubRegion, BytesOf(false)},
              {StringHash::File, Store(assets_, picture.Pixels)}});
}

void PackWriter::AddVideo(std::string_view name, int width, int height, int framerate,
                          std::string_view stream) {
  AppendNode(scene_, StringHash::VideoTexture,
             {{StringHash::Hash, BytesOf(StringHash::Calculate(name))},
              {StringHash::ScaledWidth, BytesOf(static_cast<std::uint32_t>(width))},
              {StringHash::ScaledHeight, BytesOf(static_cast<std::uint32_t>(height))},
              {StringHash::ScaledFramerate, BytesOf(static_cast<std::uint32_t>(framerate))},
              {StringHash::File, Store(assets_, stream)}});
}

void PackWriter::AddImageSequence(std::string_view name, const std::vector<std::string>& textures,
                                  const std::vector<Lumen::Rect>& parts) {
  // Frames follows the textures alone, so a missing part gives a node that ImageSequence::Create
  // refuses.
  std::string sequence;
  for (const std::string& texture : textures) sequence += BytesOf(StringHash::Calculate(texture));
  std::string rects;
  for (const Lumen::Rect& part : parts) {
    // A part is stored as two corners: four floats, 16 bytes.
    for (const float edge : {part.X, part.Y, part.Max().X, part.Max().Y}) {
      DeserializerUtils::Append(rects, edge);
    }
  }
  AppendNode(scene_, StringHash::ImageSequence,
             {{StringHash::Hash, BytesOf(StringHash::Calculate(name))},
              {StringHash::Frames, BytesOf(static_cast<std::uint32_t>(textures.size()))},
              {StringHash::Sequence, sequence},
              {StringHash::SequenceRects, rects}});
}

void PackWriter::AddAudioClip(std::string_view name, std::string_view sound) {
  // The sound is stored in the node itself and not in assets_.
  AppendNode(scene_, StringHash::AudioClip,
             {{StringHash::Hash, BytesOf(StringHash::Calculate(name))},
              {StringHash::Format, BytesOf(std::uint32_t{0})},
              {StringHash::Waveform, std::string(sound)}});
}

std::string PackWriter::Bytes() const {
  TovianHeader header;
  header.SceneSize = static_cast<std::uint32_t>(scene_.size());
  // The assets follow the scene directly: with 300 bytes of scene they start at SceneOffset + 300.
  header.AssetOffset = header.SceneOffset + header.SceneSize;
  header.AssetSize = static_cast<std::uint32_t>(assets_.size());

  std::string bytes(TovianHeader::Magic);
  // The comma fold appends from left to right, each number as wide as its type, so the order of
  // the arguments below is the layout of the header.
  const auto append = [&](auto... numbers) { (DeserializerUtils::Append(bytes, numbers), ...); };
  append(std::uint32_t{0}, header.Version, header.SceneOffset, header.SceneSize, header.AssetOffset,
         header.AssetSize, header.ExporterMajorVer, header.ExporterMinorVer, header.ExporterBuildVer);
  return bytes + scene_ + assets_;
}

}  // namespace Veltro
