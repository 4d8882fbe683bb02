#include "lumen/drawing/FittedPictures.h"

#include <SDL.h>

#include <algorithm>
#include <memory>
#include <span>

namespace Lumen {
namespace {

constexpr int Least = 64 * 64;        // smaller ones are quickly drawn
constexpr std::uint64_t Memory = 30;  // frames for which one is kept that comes and goes, as on a reel

std::size_t PixelsOf(const SDL_Texture* texture, int width, int height) {
  return texture ? static_cast<std::size_t>(width) * static_cast<std::size_t>(height) : 0;
}

using Surface = std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)>;
Surface MakeSurface(int width, int height) {
  return {SDL_CreateRGBSurfaceWithFormat(0, width, height, 32, SDL_PIXELFORMAT_ARGB8888), &SDL_FreeSurface};
}

void TurnOver(const SDL_Surface& surface, int flip) {
  const auto row = [&surface](int y) {
    auto* bytes = static_cast<std::byte*>(surface.pixels) + static_cast<std::ptrdiff_t>(y) * surface.pitch;
    return std::span(reinterpret_cast<std::uint32_t*>(bytes), static_cast<std::size_t>(surface.w));
  };
  if (flip & SDL_FLIP_HORIZONTAL) {
    for (int y = 0; y < surface.h; ++y) std::ranges::reverse(row(y));
  }
  if (flip & SDL_FLIP_VERTICAL) {
    for (int y = 0; y < surface.h / 2; ++y) std::ranges::swap_ranges(row(y), row(surface.h - 1 - y));
  }
}

}  // namespace

void FittedPictures::BeginFrame(std::size_t room) {
  ++frame_;
  const std::uint64_t memory = room_ < room / 2 ? 1 : Memory;
  room_ = room;
  std::erase_if(all_, [&](const Fitted& one) {
    if (one.Last + (one.Texture ? memory : 1) >= frame_) {
      room_ -= std::min(room_, PixelsOf(one.Texture, one.Look.ToWidth, one.Look.ToHeight));
      return false;
    }
    if (one.Texture) SDL_DestroyTexture(one.Texture);
    return true;
  });
}

void FittedPictures::Clear() {
  for (const Fitted& one : all_) {
    if (one.Texture) SDL_DestroyTexture(one.Texture);
  }
  all_.clear();
}

SDL_Texture* FittedPictures::Find(SDL_Renderer* renderer, const Picture& picture, const SDL_Rect& part,
                                  int width, int height, const SDL_Color& tint, int flip) {
  const bool isWhite = tint.r == 255 && tint.g == 255 && tint.b == 255;
  const bool isQuick = width * height < Least || (part.w == width && part.h == height && isWhite);
  if (isQuick && flip == SDL_FLIP_NONE) return nullptr;
  const Look look{picture.Number, part.x, part.y, part.w, part.h, width,
                  height,         tint.r, tint.g, tint.b, flip};
  const auto found = std::ranges::find(all_, look, &Fitted::Look);
  if (found == all_.end()) {
    all_.push_back({look, frame_, frame_});
    return nullptr;
  }
  found->Last = frame_;
  const std::size_t size = static_cast<std::size_t>(width) * static_cast<std::size_t>(height);
  if (!found->Texture && found->First < frame_ && size <= room_) {
    found->Texture = Fit(renderer, picture, look);
    if (found->Texture) room_ -= size;
  }
  return found->Texture;
}

SDL_Texture* FittedPictures::Fit(SDL_Renderer* renderer, const Picture& picture, const Look& look) {
  const Surface all(
      SDL_CreateRGBSurfaceWithFormatFrom(const_cast<std::uint32_t*>(picture.Pixels), picture.Width,
                                         picture.Height, 32, picture.Width * 4, SDL_PIXELFORMAT_ARGB8888),
      &SDL_FreeSurface);
  const Surface sized = MakeSurface(look.ToWidth, look.ToHeight);
  const Surface tinted = MakeSurface(look.ToWidth, look.ToHeight);
  const SDL_Rect part{look.X, look.Y, look.Width, look.Height};
  const SDL_Rect whole{0, 0, look.ToWidth, look.ToHeight};
  if (!all || !sized || !tinted || SDL_SoftStretchLinear(all.get(), &part, sized.get(), &whole))
    return nullptr;
  SDL_SetSurfaceBlendMode(sized.get(), SDL_BLENDMODE_NONE);
  SDL_SetSurfaceColorMod(sized.get(), look.R, look.G, look.B);
  if (SDL_BlitSurface(sized.get(), nullptr, tinted.get(), nullptr)) return nullptr;
  TurnOver(*tinted, look.Flip);
  SDL_Texture* texture = SDL_CreateTexture(renderer, SDL_PIXELFORMAT_ARGB8888, SDL_TEXTUREACCESS_STATIC,
                                           look.ToWidth, look.ToHeight);
  if (texture) SDL_UpdateTexture(texture, nullptr, tinted->pixels, tinted->pitch);
  return texture;
}

}  // namespace Lumen
