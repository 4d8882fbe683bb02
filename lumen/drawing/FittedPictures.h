#pragma once

#include <cstddef>
#include <cstdint>
#include <vector>

struct SDL_Color;
struct SDL_Rect;
struct SDL_Renderer;
struct SDL_Texture;

namespace Lumen {

// Pictures in the size and colour in which they are drawn, and turned over where they are. The software
// renderer would work these out anew in every frame, which takes it longer than all else.
class FittedPictures {
 public:
  struct Picture {
    std::uint64_t Number;  // another one whenever its pixels have changed
    const std::uint32_t* Pixels;
    int Width;
    int Height;
  };

  FittedPictures() = default;
  FittedPictures(const FittedPictures&) = delete;
  ~FittedPictures() { Clear(); }

  // Forgets what is no longer drawn, at once where half of the room is taken. There is room for so many
  // pixels.
  void BeginFrame(std::size_t room);
  void Clear();

  // None before it has been drawn like that in two frames, since it may be growing or changing its colour.
  SDL_Texture* Find(SDL_Renderer* renderer, const Picture& picture, const SDL_Rect& part, int width,
                    int height, const SDL_Color& tint, int flip);

 private:
  struct Look {
    std::uint64_t Number;
    int X, Y, Width, Height;  // of the part
    int ToWidth, ToHeight;
    std::uint8_t R, G, B;
    int Flip;  // an SDL_RendererFlip
    bool operator==(const Look&) const = default;
  };
  struct Fitted {
    Lumen::FittedPictures::Look Look;
    std::uint64_t First;  // frame that drew it
    std::uint64_t Last;
    SDL_Texture* Texture = nullptr;
  };
  static SDL_Texture* Fit(SDL_Renderer* renderer, const Picture& picture, const Look& look);

  std::vector<Fitted> all_;
  std::uint64_t frame_ = 0;
  std::size_t room_ = 0;
};

}  // namespace Lumen
