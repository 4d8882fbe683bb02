#pragma once

#include <boost/describe/enum.hpp>
#include <cstdint>
#include <filesystem>
#include <memory>
#include <span>
#include <string_view>
#include <vector>

#include "lumen/assets/Asset.h"
#include "lumen/scene/Values.h"

namespace Lumen {

BOOST_DEFINE_FIXED_ENUM_CLASS(TextureFormat, std::int32_t, RGBA32, ETC_RGB4, PVRTC_RGB4, PVRTC_RGBA4)

// Pixels that can be drawn. A destroyed texture counts as none wherever it is shown.
class Texture final : public Asset {
 public:
  static constexpr int LongestSide = 8192;
  static constexpr int BytesPerPixel = 4;
  static constexpr std::uint32_t AlphaMask = 0xff000000;

  static bool Supports(TextureFormat format) {
    return format == TextureFormat::RGBA32 || format == TextureFormat::ETC_RGB4;
  }

  Texture(int width, int height);  // transparent
  // From a PNG or JPEG; none when the bytes are no such picture, or too large a one.
  static Veltro::Ref<Texture> FromBytes(std::string_view picture);
  ~Texture() override;

  int Width() const { return width_; }
  int Height() const { return height_; }

  // Takes the picture with its size. False, and nothing has changed, when the bytes are no PNG or JPEG or
  // exceed the longest side.
  bool Decode(std::string_view picture);
  // Red, green, blue and alpha of each pixel, the lowest row first. Throws when the size differs.
  void SetPixels(std::span<const std::uint8_t> pixels);
  // Takes pixels that are compressed as ETC1, the lowest row first. Of the second picture, if there is one,
  // the green is the alpha. Throws when there are fewer bytes than the size asks for.
  void SetCompressedPixels(std::string_view colors, std::string_view alphas = {});
  // Takes a picture with its size as it is kept here: ARGB, the top row first. What was there before goes
  // into the vector. Throws when the two don't fit.
  void Exchange(std::vector<std::uint32_t>& pixels, int width, int height);
  Lumen::Color PixelAt(int x, int y) const;  // from the bottom left

  void SavePng(const std::filesystem::path& path) const;

  void Destroy();
  bool Destroyed() const { return pixels_.empty(); }

 private:
  friend class Painter;
  friend class GlyphAtlas;

  void RowsChanged(int from, int to);

  int width_;
  int height_;
  std::vector<std::uint32_t> pixels_;  // ARGB, the top row first

  // The renderer's copy, made anew whenever it is gone, and the rows that it doesn't have yet.
  mutable std::shared_ptr<void> uploaded_;
  mutable int changedFrom_ = 0;
  mutable int changedTo_ = 0;
};

}  // namespace Lumen
