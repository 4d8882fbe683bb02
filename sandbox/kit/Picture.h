#pragma once

#include <SDL.h>

#include <cstdint>
#include <filesystem>
#include <map>
#include <memory>
#include <string>

struct _TTF_Font;

namespace Ferrowane {

// Pixels 0xAARRGGBB. Copies share them.
using Picture = std::shared_ptr<SDL_Surface>;

// What SDL has made. Throws when that is nothing.
Picture Own(SDL_Surface* made);
Picture MakePicture(int width, int height);  // transparent
// Stays so whatever is painted on it: the app draws opaque pixels much faster.
Picture MakeOpaquePicture(int width, int height);
// Throws when it can't be read.
Picture ReadPicture(const std::filesystem::path& file);
Picture Resize(const Picture& picture, int width, int height);
// As it looks while it runs down. It begins anew after "period" rows.
Picture BlurDown(const Picture& picture, int distance, int period);

inline std::uint32_t* RowOf(const Picture& picture, int y) {
  return reinterpret_cast<std::uint32_t*>(static_cast<char*>(picture->pixels) +
                                          static_cast<std::ptrdiff_t>(y) * picture->pitch);
}

struct Look {
  int Strength = 255;               // of the picture, on what lies below
  int Light = 255;                  // its own brightness
  std::uint32_t Colour = 0xffffff;  // of the light that falls on it
  SDL_BlendMode Mode = SDL_BLENDMODE_BLEND;
};
void Paint(const Picture& picture, const Picture& on, int x, int y, const Look& look = {});
// The same around a point.
void PaintAround(const Picture& picture, const Picture& on, int x, int y, const Look& look = {});

struct Ink {
  std::uint32_t Top = 0xffffff;  // the colours of a text run from its top to its foot
  std::uint32_t Foot = 0xffffff;
  bool HasRim = false;
  auto operator<=>(const Ink&) const = default;
};

// Writes with one font. A text that is written again costs nothing.
class Letters {
 public:
  explicit Letters(const std::filesystem::path& font);

  // As narrow as "width" asks for, when that isn't 0.
  Picture Write(const std::string& text, int size, const Ink& ink, int width = 0);

 private:
  struct Key {
    std::string Text;
    int Size;
    int Width;
    Ink Colours;
    auto operator<=>(const Key&) const = default;
  };

  std::shared_ptr<_TTF_Font> font_;
  std::map<Key, Picture> written_;
};

}  // namespace Ferrowane
