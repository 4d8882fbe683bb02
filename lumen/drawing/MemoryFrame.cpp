/*
 * Notes what is drawn between Begin and End as strokes, then repaints in software just the areas
 * that differ from the last frame. Add cuts a stroke to its clip and ties it to the picture taken
 * last. End boils each stroke down to a number for the cells it touches, and paints the areas that
 * these report as changed, from the lowest stroke that still shows up to the top one. The strokes
 * stay until the next Begin, which is what FindMistake paints from.
 */
#include "lumen/drawing/MemoryFrame.h"

#include <SDL.h>

#include <algorithm>
#include <bit>
#include <span>

#include "base/Exception.h"
#include "base/Format.h"

namespace Lumen {
namespace {

// The second number passes through 32 bits first, because a negative one would otherwise spread
// its sign over the bits of the first.
std::uint64_t Mix(std::uint64_t number, int a, int b) {
  return ChangedCells::Mix(number, static_cast<std::uint64_t>(a) << 32 | static_cast<std::uint32_t>(b));
}
std::uint64_t Mix(std::uint64_t number, const SDL_Rect& area) {
  return Mix(Mix(number, area.x, area.y), area.w, area.h);
}
std::uint64_t Mix(std::uint64_t number, const SDL_FPoint& point) {
  return Mix(number, std::bit_cast<int>(point.x), std::bit_cast<int>(point.y));
}

bool Holds(const SDL_Rect& outer, const SDL_Rect& inner) {
  return outer.x <= inner.x && outer.y <= inner.y && outer.x + outer.w >= inner.x + inner.w &&
         outer.y + outer.h >= inner.y + inner.h;
}

}  // namespace

// An upright area, or a triangle and what is around it.
struct MemoryFrame::Stroke {
  SDL_Rect Seen;  // the clip
  SDL_Rect Area;
  SDL_Rect Part{};  // of the picture
  SDL_Color Color{255, 255, 255, SDL_ALPHA_OPAQUE};
  SDL_BlendMode Mode;
  int Flip = SDL_FLIP_NONE;
  bool IsTriangle = false;
  // An index and not a pointer, since the vector may move as it grows.
  std::size_t Corners = 0;  // the first of the triangle's
  std::size_t Picture = 0;

  // Leaves out the indices of picture and corners, which can shift between frames though nothing
  // looks different. End mixes in the picture's own number and the corners' contents instead.
  std::uint64_t Number() const {
    const std::uint64_t color = std::bit_cast<std::uint32_t>(Color);
    return Mix(Mix(Mix(Mix(color, Mode, Flip), Seen), Area), Part);
  }
};

MemoryFrame::MemoryFrame(int width, int height)
    : pixels_(SDL_CreateRGBSurfaceWithFormat(0, width, height, 32, SDL_PIXELFORMAT_ARGB8888),
              SDL_FreeSurface),
      cells_(width, height) {
  // The renderer draws straight into the surface. Without a surface it stays empty, so the next
  // check covers both failures.
  if (pixels_) renderer_.reset(SDL_CreateSoftwareRenderer(pixels_.get()), SDL_DestroyRenderer);
  if (!renderer_)
    throw Veltro::Exception(Veltro::Format("There is no room for the screen's pixels: {0}", SDL_GetError()));
  SDL_SetSurfaceBlendMode(pixels_.get(), SDL_BLENDMODE_NONE);  // for whoever copies them
  // The size may change within a frame.
  Begin();
}

MemoryFrame::~MemoryFrame() = default;

void MemoryFrame::Begin() {
  // Backgrounds, and some panels above them.
  fitted_.BeginFrame(static_cast<std::size_t>(pixels_->w) * static_cast<std::size_t>(pixels_->h) * 6);
  strokes_.clear();
  corners_.clear();
  // The empty picture at index 0 stands for none, so there is a last picture even before the first
  // Take.
  pictures_.assign(1, {});
}

void MemoryFrame::Fill(const SDL_Rect& clip, const SDL_Rect& area, const SDL_Color& color) {
  // Comes out as a plain colour only while the picture taken last has no texture. The mode without
  // blending also tells PaintArea that the stroke hides what lies below.
  Add({.Seen = clip,
       .Area = area,
       .Color = color,
       .Mode = color.a == SDL_ALPHA_OPAQUE ? SDL_BLENDMODE_NONE : SDL_BLENDMODE_BLEND});
}

void MemoryFrame::Copy(const SDL_Rect& clip, const SDL_Rect& part, const SDL_Rect& area,
                       const SDL_Color& tint, int flip) {
  const bool isOpaque = pictures_.back().Opaque && tint.a == SDL_ALPHA_OPAQUE;
  Add({.Seen = clip,
       .Area = area,
       .Part = part,
       .Color = tint,
       .Mode = isOpaque ? SDL_BLENDMODE_NONE : SDL_BLENDMODE_BLEND,
       .Flip = flip});
}

void MemoryFrame::AddTriangle(const SDL_Rect& clip, const SDL_Vertex* corners, bool isLight) {
  const SDL_FPoint& a = corners[0].position;
  const SDL_FPoint& b = corners[1].position;
  const SDL_FPoint& c = corners[2].position;
  const auto [left, right] = std::minmax({a.x, b.x, c.x});
  const auto [top, bottom] = std::minmax({a.y, b.y, c.y});
  // The area includes the pixel of the last corner: from 2 to 5 it is 4 wide. A triangle doesn't
  // fill this area, so its mode is never the one that hides.
  Add({.Seen = clip,
       .Area = {static_cast<int>(left), static_cast<int>(top), static_cast<int>(right - left) + 1,
                static_cast<int>(bottom - top) + 1},
       .Mode = isLight ? SDL_BLENDMODE_ADD : SDL_BLENDMODE_BLEND,
       .IsTriangle = true,
       .Corners = corners_.size()});
  corners_.insert(corners_.end(), corners, corners + 3);
}

void MemoryFrame::Add(Stroke stroke) {
  // A stroke wholly outside its clip is dropped. Seen shrinks to what shows, while Area stays
  // whole, because a picture is scaled to it.
  if (!SDL_IntersectRect(&stroke.Area, &stroke.Seen, &stroke.Seen)) return;
  stroke.Picture = pictures_.size() - 1;
  strokes_.push_back(stroke);
}

FittedPictures::Look MemoryFrame::LookOf(const Stroke& stroke) const {
  return {
      pictures_[stroke.Picture].Number, stroke.Part, stroke.Area.w, stroke.Area.h, stroke.Color, stroke.Flip};
}

std::vector<SDL_Rect> MemoryFrame::End() {
  for (const Stroke& stroke : strokes_) {
    const Picture& picture = pictures_[stroke.Picture];
    std::uint64_t number = ChangedCells::Mix(stroke.Number(), picture.Number);
    if (stroke.IsTriangle) {
      for (std::size_t i = stroke.Corners; i < stroke.Corners + 3; ++i) {
        const auto& [place, color, spot] = corners_[i];
        number = Mix(Mix(ChangedCells::Mix(number, std::bit_cast<std::uint32_t>(color)), place), spot);
      }
    } else if (picture.Texture) {
      // Done for strokes in unchanged areas too, and before any painting.
      fitted_.Keep(LookOf(stroke));
    }
    cells_.Add(stroke.Seen, number);
  }
  std::vector<SDL_Rect> changed = cells_.Take();
  for (const SDL_Rect& area : changed) PaintArea(area);
  // SDL gathers its drawing commands, and the pixels are complete only after this.
  SDL_RenderFlush(renderer_.get());
  return changed;
}

void MemoryFrame::PaintArea(const SDL_Rect& area) {
  // What lies below the last one that hides all of the area isn't seen.
  const auto hides = [&area](const Stroke& stroke) {
    return stroke.Mode == SDL_BLENDMODE_NONE && Holds(stroke.Seen, area);
  };
  const auto hiding = std::find_if(strokes_.rbegin(), strokes_.rend(), hides);
  auto stroke = strokes_.begin();
  SDL_Rect clip = area;
  SDL_RenderSetClipRect(renderer_.get(), &clip);
  if (hiding == strokes_.rend()) {
    // Nothing covers the area fully, so black goes first; otherwise the last frame would show
    // through.
    Paint({.Seen = area, .Area = area, .Color = {0, 0, 0, SDL_ALPHA_OPAQUE}, .Mode = SDL_BLENDMODE_NONE});
  } else {
    stroke = hiding.base() - 1;
  }
  for (; stroke != strokes_.end(); ++stroke) {
    SDL_Rect seen;
    if (!SDL_IntersectRect(&stroke->Seen, &area, &seen)) continue;
    // Such a stroke doesn't reach beyond its own clip, so the clip of the whole area cuts it just
    // as well and needn't be set anew.
    if (SDL_RectEquals(&stroke->Seen, &stroke->Area)) seen = area;  // one clip does for most of them
    if (!SDL_RectEquals(&seen, &clip)) SDL_RenderSetClipRect(renderer_.get(), &(clip = seen));
    Paint(*stroke);
  }
}

void MemoryFrame::Paint(const Stroke& stroke) {
  SDL_Renderer* renderer = renderer_.get();
  SDL_Texture* texture = pictures_[stroke.Picture].Texture;
  SDL_Color color = stroke.Color;
  SDL_Rect part = stroke.Part;
  if (texture && !stroke.IsTriangle) {
    const FittedPictures::Look look = LookOf(stroke);
    // A fitted picture is used whole at the stroke's size and without a colour tint; only the
    // alpha is still applied here.
    if (!look.IsPlain()) {
      texture = fitted_.Find(renderer, texture, look);
      if (!texture) return;
      color = {255, 255, 255, color.a};
      part = {0, 0, stroke.Area.w, stroke.Area.h};
    }
  }
  if (texture) {
    SDL_SetTextureBlendMode(texture, stroke.Mode);
    SDL_SetTextureColorMod(texture, color.r, color.g, color.b);
    SDL_SetTextureAlphaMod(texture, color.a);
  } else {
    SDL_SetRenderDrawBlendMode(renderer, stroke.Mode);
    SDL_SetRenderDrawColor(renderer, color.r, color.g, color.b, color.a);
  }
  if (stroke.IsTriangle) {
    SDL_RenderGeometry(renderer, texture, &corners_[stroke.Corners], 3, nullptr, 0);
  } else if (texture) {
    SDL_RenderCopy(renderer, texture, &part, &stroke.Area);
  } else {
    SDL_RenderFillRect(renderer, &stroke.Area);
  }
}

std::optional<SDL_Rect> MemoryFrame::FindMistake() {
  const int width = pixels_->w;
  // Relies on rows without padding between them, so that with a width of 8 pixel 21 is x 5, y 2.
  const std::span pixels(static_cast<const std::uint32_t*>(pixels_->pixels),
                         static_cast<std::size_t>(width) * static_cast<std::size_t>(pixels_->h));
  const std::vector before(pixels.begin(), pixels.end());
  PaintArea({0, 0, width, pixels_->h});
  SDL_RenderFlush(renderer_.get());

  std::vector<SDL_Point> wrong;
  for (std::size_t i = 0; i < before.size(); ++i) {
    if (pixels[i] != before[i]) wrong.push_back({static_cast<int>(i) % width, static_cast<int>(i) / width});
  }
  SDL_Rect around;
  // Without any wrong pixel SDL finds nothing to enclose and says false.
  if (!SDL_EnclosePoints(wrong.data(), static_cast<int>(wrong.size()), nullptr, &around)) return std::nullopt;
  return around;
}

}  // namespace Lumen
