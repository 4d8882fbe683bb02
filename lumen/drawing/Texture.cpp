/*
 * Turns PNG, JPEG, raw RGBA and ETC1 bytes into ARGB pixels and writes pixels out as PNG. A
 * picture first passes Recognise, which takes format and size from its bytes without unpacking
 * them; only when decoding has worked to the end does Exchange put the result in place. Callers
 * count rows from the bottom while the pixels are kept from the top, so SetPixels,
 * SetCompressedPixels and PixelAt turn them over. Whoever fills in pixels reports the rows to
 * RowsChanged, which gathers them for the renderer's copy.
 */
#include "lumen/drawing/Texture.h"

#include <SDL_image.h>

#include <algorithm>
#include <optional>

#include "base/Classes.h"
#include "base/Format.h"
#include "lumen/assets/AssetKind.h"
#include "lumen/drawing/Etc1.h"

namespace Lumen {

DESCRIBE(Texture, (Asset), ())

namespace {

Veltro::Ref<Asset> ReadTexture(const AssetFile& file) {
  auto texture = Texture::FromBytes(file.Bytes);
  if (!texture) throw Veltro::FormatException("this is no PNG or JPEG picture, or too large a one");
  return texture;
}

const AssetKind texturePng("png", typeid(Texture), ReadTexture);
const AssetKind textureJpeg("jpg", typeid(Texture), ReadTexture);

using Surface = std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)>;

struct Format {
  SDL_Surface* (*Load)(SDL_RWops*);
  int Width;
  int Height;
};

// Reads the numbers of a file header, highest byte first; beyond the end there are zeros.
class Header {
 public:
  explicit Header(std::string_view bytes) : bytes_(bytes) {}

  unsigned Byte(std::size_t at) const {
    // The cast keeps bytes from 0x80 on from becoming negative before they are shifted and joined.
    return at < bytes_.size() ? static_cast<unsigned char>(bytes_[at]) : 0;
  }
  unsigned Short(std::size_t at) const { return Byte(at) << 8 | Byte(at + 1); }
  unsigned Long(std::size_t at) const { return Short(at) << 16 | Short(at + 2); }
  std::size_t Size() const { return bytes_.size(); }

 private:
  std::string_view bytes_;
};

// The size stands in the first chunk. All must be there up to the last one, or the decoder reads on behind
// the end.
std::optional<Format> ReadPngSize(const Header& header) {
  constexpr unsigned first = 0x49484452;  // IHDR
  constexpr unsigned last = 0x49454e44;   // IEND
  constexpr std::size_t around = 12;      // length, kind and checksum
  // The signature takes eight bytes. Then come chunks of length, kind, data and checksum, so a
  // kind stands four bytes behind its chunk's start.
  std::size_t at = 8;
  if (header.Long(at + 4) != first) return std::nullopt;
  const auto side = [&](std::size_t place) {
    // A side beyond the range of int becomes the largest int, which Fits refuses.
    return static_cast<int>(std::min(header.Long(place), 0x7fffffffu));
  };
  // Each round moves on by at least twelve bytes, so the walk ends. A first chunk with 13 bytes of
  // data leads from 8 to 8 + 12 + 13 = 33. A chunk that reaches beyond the bytes ends the walk
  // without a result.
  while (at + around + header.Long(at) <= header.Size()) {
    // Width and height open the data of the first chunk, behind 8 bytes of signature and 8 of
    // length and kind.
    if (header.Long(at + 4) == last) return Format{IMG_LoadPNG_RW, side(16), side(20)};
    at += around + header.Long(at);
  }
  return std::nullopt;
}

// All that the pixels are made of. The decoder would unpack texts and profiles, too, each into megabytes.
std::string WithoutNotes(std::string_view png) {
  // Expects bytes that ReadPngSize has followed up to IEND, so that each chunk met here is whole.
  std::string bare(png.substr(0, 8));
  const Header header(png);
  for (std::size_t at = 8, size = 0; at < png.size(); at += size) {
    size = 12 + std::size_t{header.Long(at)};
    const std::string_view kind = png.substr(at + 4, 4);
    // In a PNG, a kind that begins with a small letter marks a chunk that decoders may skip. tRNS
    // is one of these, but it holds transparency, so it stays.
    const bool isNeeded = kind[0] < 'a' || kind == "tRNS";
    if (isNeeded) bare += png.substr(at, size);
    if (kind == "IEND") break;
  }
  return bare;
}

// Each scan of a progressive JPEG goes through the whole picture, however little it adds. Usual are ten.
bool HasTooManyScans(std::string_view jpeg) {
  constexpr int Most = 100;
  int scans = 0;
  // Searches all bytes without following the segments, so a pair inside other data counts as well.
  for (std::size_t at = 0; (at = jpeg.find("\xff\xda", at)) != jpeg.npos; ++at) ++scans;
  return scans > Most;
}

// The size stands in the frame segment, behind any number of others.
std::optional<Format> ReadJpegSize(const Header& header) {
  std::size_t at = 2;
  while (at < header.Size() && header.Byte(at) == 0xff) {
    const unsigned marker = header.Byte(at + 1);
    if (marker == 0) return std::nullopt;  // no segment, so the decoder would find others than this does
    const bool filling = marker == 0xff;
    // These markers stand alone, with no length behind them.
    const bool bare = marker == 0x01 || (marker >= 0xd0 && marker <= 0xd8);
    // C4, C8 and CC lie in the range of the frames but begin none: they announce coding tables or
    // are reserved.
    const bool frame = marker >= 0xc0 && marker <= 0xcf && marker != 0xc4 && marker != 0xc8 && marker != 0xcc;
    if (frame) {
      // Behind marker, length and precision, five bytes in all, the height comes first and then
      // the width.
      return Format{IMG_LoadJPG_RW, static_cast<int>(header.Short(at + 7)),
                    static_cast<int>(header.Short(at + 5))};
    }
    // A filling byte moves on by one, so that the next 0xff can open the marker. A segment's
    // length counts its own two bytes but not the marker: 16 moves on by 18.
    at += filling ? 1 : bare ? 2 : 2 + header.Short(at + 2);
  }
  return std::nullopt;
}

bool Fits(int side) { return side > 0 && side <= Texture::LongestSide; }

// Only the size decides whether the pixels are decoded at all: a small file can hold a huge picture.
std::optional<Format> Recognise(std::string_view picture) {
  const Header header(picture);
  std::optional<Format> format;
  if (picture.starts_with("\x89PNG\r\n\x1a\n")) {
    format = ReadPngSize(header);
  } else if (picture.starts_with("\xff\xd8") && !HasTooManyScans(picture)) {
    format = ReadJpegSize(header);
  }
  return format && Fits(format->Width) && Fits(format->Height) ? format : std::nullopt;
}

// Where a picture is stretched, the colours of neighbouring pixels mix, those of invisible ones too. So these
// take the colour of the edge that they touch; else light shapes would get a dark rim.
void SpreadEdges(std::vector<std::uint32_t>& pixels, int width, int height) {
  for (int y = 0; y < height; ++y) {
    for (int x = 0; x < width; ++x) {
      std::uint32_t& pixel = pixels[static_cast<std::size_t>(y) * width + x];
      if (pixel & Texture::AlphaMask) continue;
      unsigned count = 0;
      unsigned red = 0;
      unsigned green = 0;
      unsigned blue = 0;
      // The limits keep the search inside the picture, so a corner looks at four pixels instead of
      // nine.
      for (int row = std::max(y - 1, 0); row <= std::min(y + 1, height - 1); ++row) {
        for (int column = std::max(x - 1, 0); column <= std::min(x + 1, width - 1); ++column) {
          const std::uint32_t near = pixels[static_cast<std::size_t>(row) * width + column];
          if (!(near & Texture::AlphaMask)) continue;
          ++count;
          red += near >> 16 & 0xff;
          green += near >> 8 & 0xff;
          blue += near & 0xff;
        }
      }
      // The alpha stays 0, so a pixel coloured here is no visible neighbour for those that follow,
      // and colours spread by one pixel only. Reds of 200 and 100 give 150.
      if (count) pixel = red / count << 16 | green / count << 8 | blue / count;
    }
  }
}

std::size_t CountPixels(int width, int height) {
  if (!Fits(width) || !Fits(height)) {
    throw Veltro::ArgumentException(Veltro::Format("A texture can't have {0}x{1} pixels", width, height));
  }
  return static_cast<std::size_t>(width) * height;
}

}  // namespace

Texture::Texture(int width, int height)
    : width_(width), height_(height), pixels_(CountPixels(width, height)) {}

Texture::~Texture() = default;

Veltro::Ref<Texture> Texture::FromBytes(std::string_view picture) {
  // One pixel to begin with, since no texture may have a side of 0; Decode exchanges it.
  auto texture = Veltro::MakeRef<Texture>(1, 1);
  return texture->Decode(picture) ? texture : nullptr;
}

bool Texture::Decode(std::string_view picture) {
  const auto format = Recognise(picture);
  if (!format) return false;
  std::string bare;
  // The view now points into bare, which therefore stands outside this condition: it must last
  // until the pixels are unpacked.
  if (format->Load == IMG_LoadPNG_RW) picture = bare = WithoutNotes(picture);
  SDL_RWops* bytes = SDL_RWFromConstMem(picture.data(), static_cast<int>(picture.size()));
  const Surface loaded(format->Load(bytes), SDL_FreeSurface);
  // The loaders leave the stream open, so it is closed here whether or not they succeeded.
  SDL_RWclose(bytes);
  // Only the size from the header has been checked against the limit, so the decoder must have
  // found the same one.
  if (!loaded || loaded->w != format->Width || loaded->h != format->Height) return false;

  std::vector<std::uint32_t> pixels(static_cast<std::size_t>(loaded->w) * loaded->h);
  // This surface borrows the vector's memory, so the blit writes straight into it and converts
  // whatever format was loaded. The vector is declared first and so outlives it.
  const Surface surface(
      SDL_CreateRGBSurfaceWithFormatFrom(pixels.data(), loaded->w, loaded->h, 32,
                                         loaded->w * Texture::BytesPerPixel, SDL_PIXELFORMAT_ARGB8888),
      SDL_FreeSurface);
  // Otherwise the blit would blend the picture onto the zeros, which darkens half-transparent
  // pixels, instead of copying it.
  SDL_SetSurfaceBlendMode(loaded.get(), SDL_BLENDMODE_NONE);
  if (!surface || SDL_BlitSurface(loaded.get(), nullptr, surface.get(), nullptr) != 0) return false;

  SpreadEdges(pixels, loaded->w, loaded->h);
  Exchange(pixels, loaded->w, loaded->h);
  return true;
}

void Texture::SetPixels(std::span<const std::uint8_t> pixels) {
  if (pixels.size() != pixels_.size() * Texture::BytesPerPixel) {
    throw Veltro::ArgumentException(
        Veltro::Format("{0} bytes don't fill {1}x{2} pixels", pixels.size(), width_, height_));
  }
  const std::uint8_t* from = pixels.data();
  // The bytes begin with the lowest row, which is the last one kept here.
  for (int y = height_ - 1; y >= 0; --y) {
    std::uint32_t* row = &pixels_[static_cast<std::size_t>(y) * width_];
    for (int x = 0; x < width_; ++x, from += Texture::BytesPerPixel) {
      // Alpha is made unsigned first, since 255 shifted by 24 doesn't fit an int.
      row[x] = static_cast<std::uint32_t>(from[3]) << 24 | from[0] << 16 | from[1] << 8 | from[2];
    }
  }
  RowsChanged(0, height_);
}

void Texture::SetCompressedPixels(std::string_view colors, std::string_view alphas) {
  // Blocks cover 4x4 pixels and the sides are rounded up: 5x6 pixels take two blocks across and
  // two upwards.
  const int across = (width_ + 3) / 4;
  const std::size_t size = static_cast<std::size_t>(across) * ((height_ + 3) / 4) * Etc1BlockSize;
  // A destroyed texture still has its width and height but no pixels to write to, so the size
  // alone wouldn't stop it.
  if (Destroyed() || colors.size() < size || (!alphas.empty() && alphas.size() < size)) {
    throw Veltro::ArgumentException(Veltro::Format("{0} and {1} bytes don't fill {2}x{3} compressed pixels",
                                                   colors.size(), alphas.size(), width_, height_));
  }
  const auto decode = [&](std::string_view blocks, const auto& take) {
    for (std::size_t at = 0; at < size; at += Etc1BlockSize) {
      // Blocks run from left to right, then upwards. With two across, number 3 begins at left 4,
      // low 4.
      const auto number = static_cast<int>(at / Etc1BlockSize);
      const int left = number % across * 4;
      const int low = number / across * 4;
      const auto block = DecodeEtc1(&blocks[at]);
      // Blocks at the right and upper edges may reach beyond the picture; that part is dropped. In
      // 5x6 pixels, block 3 gives one column and two rows.
      for (int y = 0; y < std::min(4, height_ - low); ++y) {
        std::uint32_t* row = &pixels_[static_cast<std::size_t>(height_ - 1 - low - y) * width_ + left];
        for (int x = 0; x < std::min(4, width_ - left); ++x) take(row[x], block[y * 4 + x]);
      }
    }
  };
  // Colours come first, because they replace the whole pixel, alpha included.
  decode(colors, [](std::uint32_t& pixel, std::uint32_t color) { pixel = color; });
  if (!alphas.empty()) {
    decode(alphas, [](std::uint32_t& pixel, std::uint32_t color) {
      // Green lies in bits 8 to 15; 16 places up it is where alpha belongs.
      pixel = (pixel & ~AlphaMask) | (color << 16 & AlphaMask);
    });
  }
  RowsChanged(0, height_);
}

void Texture::Exchange(std::vector<std::uint32_t>& pixels, int width, int height) {
  const std::size_t count = CountPixels(width, height);
  if (pixels.size() != count) {
    throw Veltro::ArgumentException(
        Veltro::Format("{0} pixels don't fill {1}x{2}", pixels.size(), width, height));
  }
  // A copy of the same size can take over new rows; one of another size has to be made anew.
  if (width != width_ || height != height_) uploaded_.reset();
  width_ = width;
  height_ = height;
  // Every check lies above, so a throw leaves both this texture and the caller's vector as they
  // were.
  pixels_.swap(pixels);
  RowsChanged(0, height_);
}

void Texture::RowsChanged(int from, int to) {
  // Equal ends mean that no row is waiting. Otherwise the ranges join into one, with whatever lies
  // between: 2 to 4 and 10 to 12 become 2 to 12.
  const bool first = changedFrom_ == changedTo_;
  changedFrom_ = first ? from : std::min(changedFrom_, from);
  changedTo_ = first ? to : std::max(changedTo_, to);
}

Color Texture::PixelAt(int x, int y) const {
  // With a height of 4, y 0 reads row 3.
  const std::uint32_t pixel = pixels_.at(static_cast<std::size_t>(height_ - 1 - y) * width_ + x);
  const auto part = [pixel](int shift) { return static_cast<float>(pixel >> shift & 0xff) / 255; };
  return {part(16), part(8), part(0), part(24)};
}

void Texture::SavePng(const std::filesystem::path& path) const {
  // SDL asks for memory that it may write to, but saving only reads it. Freeing the surface leaves
  // the pixels alone.
  const Surface surface(
      SDL_CreateRGBSurfaceWithFormatFrom(const_cast<std::uint32_t*>(pixels_.data()), width_, height_, 32,
                                         width_ * Texture::BytesPerPixel, SDL_PIXELFORMAT_ARGB8888),
      SDL_FreeSurface);
  if (!surface || IMG_SavePNG(surface.get(), path.c_str()) != 0) {
    throw Veltro::Exception(Veltro::Format("{0} can't be written: {1}", path.string(), SDL_GetError()));
  }
}

// Emptying the vector is what makes Destroyed true, as no living texture has 0 pixels. Clearing
// alone would keep the memory, hence the shrinking. Width and height stay.
void Texture::Destroy() {
  pixels_.clear();
  pixels_.shrink_to_fit();
  uploaded_.reset();
}

}  // namespace Lumen
