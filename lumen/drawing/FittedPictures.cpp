/*
 * Keeps ready-made textures by their Look and makes a missing one by stretching, tinting and
 * turning the picture's pixels on the CPU. A frame starts with BeginFrame, which drops old entries
 * and counts the pixels of the rest. After that Keep marks what is on the frame, and Find hands
 * out textures that this object goes on owning. Find doesn't renew an entry that it already has,
 * so without Keep even one in use grows old.
 */
#include "lumen/drawing/FittedPictures.h"

#include <SDL.h>

#include <algorithm>
#include <memory>
#include <span>

#include "lumen/drawing/ChangedCells.h"

namespace Lumen {
namespace {

constexpr std::uint64_t Memory = 30;  // frames for which one is kept that comes and goes, as on a reel

std::size_t PixelsOf(const FittedPictures::Look& look) {
  return static_cast<std::size_t>(look.ToWidth) * static_cast<std::size_t>(look.ToHeight);
}

using Surface = std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)>;
Surface MakeSurface(int width, int height) {
  return {SDL_CreateRGBSurfaceWithFormat(0, width, height, 32, SDL_PIXELFORMAT_ARGB8888), &SDL_FreeSurface};
}

// The pixels that the software renderer has of a streaming texture.
Surface PixelsOf(SDL_Texture* texture) {
  void* pixels = nullptr;
  int pitch = 0;
  int width = 0;
  int height = 0;
  SDL_QueryTexture(texture, nullptr, nullptr, &width, &height);
  // Locked just to learn the address, which is used after the unlocking. That works because the
  // software renderer hands out the texture's own memory; with another renderer the pointer would
  // be stale.
  if (SDL_LockTexture(texture, nullptr, &pixels, &pitch) != 0) return {nullptr, &SDL_FreeSurface};
  SDL_UnlockTexture(texture);
  // This surface only borrows the pixels: freeing it leaves them alone, and it must not outlive
  // the texture.
  return {SDL_CreateRGBSurfaceWithFormatFrom(pixels, width, height, 32, pitch, SDL_PIXELFORMAT_ARGB8888),
          &SDL_FreeSurface};
}

void TurnOver(const SDL_Surface& surface, int flip) {
  const auto row = [&surface](int y) {
    // The pitch counts bytes and may be more than the width needs, so rows are found in bytes.
    auto* bytes = static_cast<std::byte*>(surface.pixels) + static_cast<std::ptrdiff_t>(y) * surface.pitch;
    return std::span(reinterpret_cast<std::uint32_t*>(bytes), static_cast<std::size_t>(surface.w));
  };
  if (flip & SDL_FLIP_HORIZONTAL) {
    for (int y = 0; y < surface.h; ++y) std::ranges::reverse(row(y));
  }
  if (flip & SDL_FLIP_VERTICAL) {
    // Half of the rows are enough, as each swap settles two; of 5 rows the middle one stays.
    for (int y = 0; y < surface.h / 2; ++y) std::ranges::swap_ranges(row(y), row(surface.h - 1 - y));
  }
}

bool Fit(SDL_Texture* picture, const FittedPictures::Look& look, SDL_Texture* fitted) {
  const Surface all = PixelsOf(picture);
  const Surface target = PixelsOf(fitted);
  if (!all || !target) return false;
  const SDL_Rect part{look.X, look.Y, look.Width, look.Height};
  const SDL_Rect whole{0, 0, look.ToWidth, look.ToHeight};
  const auto stretchInto = [&](const Surface& surface) {
    return surface && SDL_SoftStretchLinear(all.get(), &part, surface.get(), &whole) == 0;
  };
  // White changes nothing, so the picture goes straight into the target. Other tints need a
  // surface in between, because the colour is applied only when one is copied.
  if (look.IsWhite()) {
    if (!stretchInto(target)) return false;
  } else {
    const Surface sized = MakeSurface(look.ToWidth, look.ToHeight);
    if (!stretchInto(sized)) return false;
    // Copies alpha as it is, rather than blending with what the new texture holds.
    SDL_SetSurfaceBlendMode(sized.get(), SDL_BLENDMODE_NONE);
    SDL_SetSurfaceColorMod(sized.get(), look.R, look.G, look.B);
    if (SDL_BlitSurface(sized.get(), nullptr, target.get(), nullptr) != 0) return false;
  }
  TurnOver(*target, look.Flip);
  return true;
}

}  // namespace

// The tint's alpha isn't kept, so looks that differ only in it share one texture, and whoever
// draws it has to apply the alpha.
FittedPictures::Look::Look(std::uint64_t number, const SDL_Rect& part, int width, int height,
                           const SDL_Color& tint, int flip)
    : Number(number),
      X(part.x),
      Y(part.y),
      Width(part.w),
      Height(part.h),
      ToWidth(width),
      ToHeight(height),
      R(tint.r),
      G(tint.g),
      B(tint.b),
      Flip(flip) {}

std::size_t FittedPictures::Hash::operator()(const Look& look) const {
  // The second number passes through 32 unsigned bits, or a negative one would overwrite the upper
  // half.
  const auto join = [](int a, int b) {
    return static_cast<std::uint64_t>(a) << 32 | static_cast<std::uint32_t>(b);
  };
  std::uint64_t hash = look.Number;
  for (const std::uint64_t part :
       {join(look.X, look.Y), join(look.Width, look.Height), join(look.ToWidth, look.ToHeight),
        join(look.R << 16 | look.G << 8 | look.B, look.Flip)}) {
    hash = ChangedCells::Mix(hash, part);
  }
  return hash;
}

// Has to run while the renderer still exists, since that takes its textures with it when it is
// destroyed.
FittedPictures::~FittedPictures() {
  for (const auto& [look, fitted] : all_) SDL_DestroyTexture(fitted.Texture);
}

void FittedPictures::BeginFrame(std::size_t room) {
  // Here the count is still that of the frame before: with room for 1000 pixels, 501 are enough to
  // shorten the memory to one frame.
  const std::uint64_t memory = taken_ > room / 2 ? 1 : Memory;
  ++frame_;
  taken_ = 0;
  std::erase_if(all_, [&](const auto& one) {
    const auto& [look, fitted] = one;
    const std::size_t size = PixelsOf(look);
    // The frame number has already gone up, so a memory of 1 keeps just what the last frame drew;
    // with 30, an entry last drawn in frame 10 goes when frame 41 begins. Where room is short, the
    // map's order decides which ones stay.
    if (fitted.Last + memory >= frame_ && taken_ + size <= room) {
      taken_ += size;
      return false;
    }
    SDL_DestroyTexture(fitted.Texture);
    return true;
  });
}

void FittedPictures::Keep(const Look& look) {
  const auto found = all_.find(look);
  if (found != all_.end()) found->second.Last = frame_;
}

SDL_Texture* FittedPictures::Find(SDL_Renderer* renderer, SDL_Texture* picture, const Look& look) {
  const auto found = all_.find(look);
  if (found != all_.end()) return found->second.Texture;
  SDL_Texture* fitted = SDL_CreateTexture(renderer, SDL_PIXELFORMAT_ARGB8888, SDL_TEXTUREACCESS_STREAMING,
                                          look.ToWidth, look.ToHeight);
  // A failure isn't stored, so the next call tries again.
  if (!fitted) return nullptr;
  if (!Fit(picture, look, fitted)) {
    SDL_DestroyTexture(fitted);
    return nullptr;
  }
  // The room isn't checked here: new entries may exceed it until the next BeginFrame.
  taken_ += PixelsOf(look);
  all_.emplace(look, Fitted{fitted, frame_});
  return fitted;
}

}  // namespace Lumen
