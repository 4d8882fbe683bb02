#pragma once

#include <cstddef>
#include <cstdint>
#include <unordered_map>

struct SDL_Color;
struct SDL_Rect;
struct SDL_Renderer;
struct SDL_Texture;

namespace Lumen {

// Pictures in the size and colour in which they are drawn, and turned over where they are. The software
// renderer would work these out anew in every frame, which takes it longer than all else, and would stretch
// them otherwise where only a part is painted.
class FittedPictures {
 public:
  struct Look {
    Look(std::uint64_t number, const SDL_Rect& part, int width, int height, const SDL_Color& tint, int flip);
    bool operator==(const Look&) const = default;

    bool IsWhite() const { return (R & G & B) == 255; }
    bool IsPlain() const { return Width == ToWidth && Height == ToHeight && Flip == 0 && IsWhite(); }

    std::uint64_t Number;     // of the picture; another one whenever its pixels have changed
    int X, Y, Width, Height;  // of the part
    int ToWidth, ToHeight;
    std::uint8_t R, G, B;
    int Flip;  // an SDL_RendererFlip
  };

  FittedPictures() = default;
  FittedPictures(const FittedPictures&) = delete;
  ~FittedPictures();

  // Forgets what is no longer drawn, at once where half of the room is taken, and what there is no room for.
  // That is counted in pixels.
  void BeginFrame(std::size_t room);
  // It is on this frame, though perhaps where nothing has to be painted.
  void Keep(const Look& look);
  // None when memory is short.
  SDL_Texture* Find(SDL_Renderer* renderer, SDL_Texture* picture, const Look& look);

 private:
  struct Hash {
    std::size_t operator()(const Look& look) const;
  };
  struct Fitted {
    SDL_Texture* Texture;
    std::uint64_t Last;  // frame that drew it
  };

  std::unordered_map<Look, Fitted, Hash> all_;
  std::uint64_t frame_ = 0;
  std::size_t taken_ = 0;
};

}  // namespace Lumen
