#pragma once

#include <cstdint>
#include <filesystem>
#include <functional>
#include <string>
#include <string_view>
#include <vector>

namespace Veltro {

// Pixels 0xAARRGGBB, the top row first.
struct Drawing {
  int Width = 0;
  int Height = 0;
  std::vector<std::uint32_t> Pixels;

  std::uint32_t& At(int x, int y) { return Pixels[static_cast<std::size_t>(y) * Width + x]; }
  std::uint32_t At(int x, int y) const { return Pixels[static_cast<std::size_t>(y) * Width + x]; }
};

// Makes parts of packs with other programs, and keeps them: what is made of the same again costs nothing.
class Workshop {
 public:
  explicit Workshop(std::filesystem::path folder);

  std::vector<Drawing> Draw(const std::vector<std::string>& svgs) const;
  std::string Film(const std::vector<std::string>& svgs, int framerate) const;
  std::string EncodeSound(std::string_view wav) const;
  // Of a picture, and behind it of its alpha, if that counts.
  std::string Compress(const Drawing& drawing, bool hasAlpha) const;

 private:
  using Path = std::filesystem::path;

  // The file of that key, which is made when there is none. It gets its name when it is whole.
  Path Make(std::string_view key, std::string_view ending,
            const std::function<void(const Path&)>& make) const;
  std::vector<Path> DrawFiles(const std::vector<std::string>& svgs) const;

  const Path folder_;
};

}  // namespace Veltro
