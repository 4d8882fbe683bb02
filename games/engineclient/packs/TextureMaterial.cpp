/*
 * Makes a texture material from a node of a pack. Create copies the node's values, chooses the
 * pixel format and hands over to Load, which checks the sizes and puts up a texture of one pixel.
 * Small pictures are decoded at once, large ones in the background, and both then exchange their
 * pixels with that same texture, so whoever holds it sees the picture arrive.
 */
#include "games/engineclient/packs/TextureMaterial.h"

#include <algorithm>
#include <array>
#include <cstddef>
#include <string_view>
#include <utility>

#include "base/Format.h"
#include "core/log/Log.h"
#include "games/engineclient/packs/MaterialsFactory.h"
#include "games/engineclient/packs/StringHash.h"
#include "lumen/scene/Background.h"

namespace Veltro {
namespace {

using Lumen::RuntimePlatform;
using Lumen::TextureFormat;

// Up to 65536 pixels are decoded during loading itself; a picture of 256x257 already goes to the
// background.
constexpr std::uint32_t MostPixelsAtOnce = 256 * 256;

// Create fetches each of these with Need, which throws when the node lacks the name. A new entry
// thus becomes a value that every texture node must have.
constexpr std::pair<std::uint32_t, std::uint32_t TextureMaterial::*> Numbers[] = {
    {StringHash::Hash, &TextureMaterial::Hash},
    {StringHash::Width, &TextureMaterial::Width},
    {StringHash::Height, &TextureMaterial::Height},
    {StringHash::ScaledWidth, &TextureMaterial::ScaledWidth},
    {StringHash::ScaledHeight, &TextureMaterial::ScaledHeight},
    {StringHash::SourceWidth, &TextureMaterial::SourceWidth},
    {StringHash::SourceHeight, &TextureMaterial::SourceHeight},
};

constexpr std::pair<std::uint32_t, bool TextureMaterial::*> Switches[] = {
    {StringHash::HasAlpha, &TextureMaterial::HasAlpha},
    {StringHash::Compression, &TextureMaterial::Compressed},
    {StringHash::IsSubRegion, &TextureMaterial::IsSubRegion},
};

// By their OpenGL codes, with the platform whose devices have them.
struct CompressedFormat {
  std::uint32_t GlCode;
  TextureFormat Format;
  const char* Name;
  RuntimePlatform Platform;
};
// The order matters: a search by platform takes the first match, so PVRTC_RGBA4 is what an iPhone
// gets for a compressed picture without a known code.
constexpr std::array CompressedFormats{
    CompressedFormat{36'196, TextureFormat::ETC_RGB4, "ETC_RGB4", RuntimePlatform::Android},
    CompressedFormat{35'842, TextureFormat::PVRTC_RGBA4, "PVRTC_RGBA4", RuntimePlatform::IPhone},
    CompressedFormat{35'840, TextureFormat::PVRTC_RGB4, "PVRTC_RGB4", RuntimePlatform::IPhone},
};

// The first one with that value, or none.
template <class Value>
const CompressedFormat* FindFormat(Value CompressedFormat::*member, Value value) {
  // The member serves as the projection, so one search works for codes and platforms. The pointer
  // stays valid, as the table is a constant of the whole program.
  const auto found = std::ranges::find(CompressedFormats, value, member);
  return found == CompressedFormats.end() ? nullptr : &*found;
}

// Blocks at the edges count in full: 5x4 pixels of a compressed format take 2 * 1 blocks, or 16
// bytes.
std::size_t NeededBytes(TextureFormat format, std::size_t width, std::size_t height) {
  if (format == TextureFormat::RGBA32) return width * height * Lumen::Texture::BytesPerPixel;
  return (width + 3) / 4 * ((height + 3) / 4) * 8;  // blocks of 4x4 pixels
}

// As a texture keeps them. The picture of the alphas begins at that byte, if there is one.
std::vector<std::uint32_t> Decode(std::string_view bytes, std::size_t alphaAt, TextureFormat format,
                                  int width, int height) {
  Lumen::Texture picture(width, height);
  if (format == TextureFormat::ETC_RGB4) {
    // Zero can mean "no alphas" because the colours come first, so a second picture never begins
    // at byte 0.
    picture.SetCompressedPixels(bytes, alphaAt ? bytes.substr(alphaAt) : std::string_view());
  } else {
    // Load accepts more bytes than the picture needs, so the rest is cut off here.
    const std::string_view needed = bytes.substr(0, NeededBytes(format, width, height));
    picture.SetPixels({reinterpret_cast<const std::uint8_t*>(needed.data()), needed.size()});
  }
  std::vector<std::uint32_t> pixels(1);
  // Takes the finished pixels out of the temporary texture and leaves it the single one from the
  // vector.
  picture.Exchange(pixels, 1, 1);
  return pixels;
}

}  // namespace

Ref<TextureMaterial> TextureMaterial::Create(const DeserializerNode& node, BufferedFileStream& stream) {
  const DeserializerAttribute* file = node.GetAttribute(StringHash::File);
  if (!file) return nullptr;
  const auto material = MakeRef<TextureMaterial>();
  for (const auto& [name, number] : Numbers) (*material).*number = node.Need(name).AsUint32();
  for (const auto& [name, isOn] : Switches) (*material).*isOn = node.Need(name).AsBool();
  // Optional, unlike the values above. Without it the code stays 0, which is in no table entry.
  if (const auto* code = node.GetAttribute(StringHash::CompressionFormat)) {
    material->CompressionFormat = code->AsUint32();
  }
  material->TextureSize = file->AsFileSize;

  const RuntimePlatform platform = MaterialsFactory::SimulatedPlatform;
  const auto* format = FindFormat(&CompressedFormat::GlCode, material->CompressionFormat);
  const auto* usual = FindFormat(&CompressedFormat::Platform, platform);  // none: it takes all
  // A format of another platform is only noted as an error; loading goes on with it.
  if (format && usual && format->Platform != platform) {
    material->LoadingErrors.push_back(Format("Texture format invalid ({0})", format->Name));
  }
  // Marked as compressed but with an unknown code: the platform's first format is assumed. If the
  // platform has none, the bytes are read as RGBA32.
  if (!format && material->Compressed) format = usual;
  // Without bytes the texture stays null and IsReady remains false.
  if (material->TextureSize != 0) {
    material->Load(stream, file->AsFileOffset, format ? format->Format : TextureFormat::RGBA32);
  }
  return material;
}

void TextureMaterial::Load(BufferedFileStream& stream, std::uint32_t offset, TextureFormat format) {
  // Colours and alphas are two pictures of equal size, one after the other. For 8x8 pixels each
  // needs 32 bytes, so of 64 bytes the alphas begin at byte 32.
  const bool hasAlphaImage = format == TextureFormat::ETC_RGB4 && HasAlpha;
  const std::uint32_t imageSize = hasAlphaImage ? TextureSize / 2 : TextureSize;
  constexpr std::uint32_t longest = Lumen::Texture::LongestSide;
  // Before any memory is taken for it.
  if (Width > longest || Height > longest || NeededBytes(format, Width, Height) > imageSize) {
    throw FormatException(Format("{0} bytes are no picture of {1}x{2} pixels", TextureSize, Width, Height));
  }

  texture_ = MakeRef<Lumen::Texture>(1, 1);
  // With an unsupported format the material still counts as ready, with its one pixel.
  if (!Lumen::Texture::Supports(format)) return;
  const auto width = static_cast<int>(Width);
  const auto height = static_cast<int>(Height);
  // Captures only copies and not the material, which may be gone when a background task calls
  // this.
  const auto decode = [=, alphaAt = hasAlphaImage ? imageSize : 0](const std::string& bytes) {
    return Decode(bytes, alphaAt, format, width, height);
  };
  // The range is checked here already, so a file that is too short fails the loading itself, even
  // for a large picture.
  auto read = stream.ReadLater(TextureSize, offset);
  if (Width * Height <= MostPixelsAtOnce) {
    auto pixels = decode(read());
    return texture_->Exchange(pixels, width, height);
  }
  // A large picture follows some frames later, and the loading screen goes on meanwhile.
  Lumen::Background::Run(
      [=, read = std::move(read), shown = texture_]() mutable -> Lumen::Background::Answer {
        std::vector<std::uint32_t> pixels;
        try {
          pixels = decode(read());
        } catch (...) {
          Log::Warn("TextureMaterial", "A picture can't be read: {0}", CurrentFailure());
        }
        // After a failure the pixels are empty and the texture keeps its single pixel. One that
        // was destroyed meanwhile is left alone.
        return [pixels = std::move(pixels), width, height, shown = std::move(shown)]() mutable {
          if (!pixels.empty() && !shown->Destroyed()) shown->Exchange(pixels, width, height);
        };
      });
}

// Destroys the texture instead of only letting go of it, since a running task may still hold it
// and asks for Destroyed. A second call does nothing.
void TextureMaterial::Dispose() {
  if (texture_) texture_->Destroy();
  texture_ = nullptr;
}

}  // namespace Veltro
