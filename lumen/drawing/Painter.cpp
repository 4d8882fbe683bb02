/*
 * Turns meshes of quadrilaterals into SDL calls along one of two paths, and whether memory_ is set
 * decides which. With a graphics chip, drawing goes to the texture frame_, which End copies to the
 * window; otherwise it goes to a MemoryFrame, whose changed areas End blits to the window's
 * surface, if there is one. A frame runs from Begin through SetClip and Draw to End. Draw uploads
 * the mesh's picture, then a Brush sends each visible quadrilateral as a snapped rectangle or as
 * triangles. Positions count from the bottom until FromTop and ToVertex turn them over for SDL.
 */
#include "lumen/drawing/Painter.h"

#include <SDL.h>

#include <algorithm>
#include <array>
#include <cmath>

#include "base/Format.h"
#include "lumen/device/EngineLog.h"
#include "lumen/drawing/LumenFrame.h"
#include "lumen/drawing/MemoryFrame.h"

namespace Lumen {
namespace {

// One pixel is one 32-bit number with alpha in its top byte, whatever the byte order of the
// machine. Uploads, the frame and Capture all rely on it.
constexpr Uint32 PixelFormat = SDL_PIXELFORMAT_ARGB8888;

// Takes the reason from SDL's last error, so call it before another SDL call can fail and replace
// the message.
[[noreturn]] void ThrowFailure(std::string_view what) {
  throw Veltro::Exception(Veltro::Format("{0}: {1}", what, SDL_GetError()));
}

// Many edges lie right between two pixels, as those of a centred text. The small surplus takes them all to
// the same side, whatever the last digits of their positions.
float SnapEdge(float position) { return std::floor(position + .5f + 1 / 64.f); }

SDL_Color ToSdl(const Color& color) {
  // Adding .5 before the cast rounds to the nearest: .5 becomes 128. Parts outside 0 to 1 are held
  // at the ends, since a tint or light may leave that range and a byte would wrap.
  const auto byte = [](float part) { return static_cast<Uint8>(std::clamp(part, 0.f, 1.f) * 255 + .5f); };
  return {byte(color.R), byte(color.G), byte(color.B), byte(color.A)};
}

// A corner of a quadrilateral, in pixels from the bottom left: its place on the target and its spot on the
// texture.
struct Corner {
  Vector2 Place;
  Vector2 Spot;
  Lumen::Color Color;
};
using Quad = std::array<Corner, 4>;

// The point halfway along an edge, with place, spot and colour alike, so that the parts
// AddTriangles cuts share their new corners exactly.
Corner Between(const Corner& a, const Corner& b) {
  return {(a.Place + b.Place) / 2, (a.Spot + b.Spot) / 2, Blend(a.Color, b.Color, .5f)};
}

// The member pointer picks places or spots. Width and height are never negative for finite
// corners, even when the quadrilateral is mirrored; DrawUpright finds the mirroring by itself.
Rect Around(const Quad& quad, Vector2 Corner::*point) {
  Vector2 min = quad[0].*point;
  Vector2 max = min;
  for (const Corner& corner : quad) {
    min = {std::min(min.X, (corner.*point).X), std::min(min.Y, (corner.*point).Y)};
    max = {std::max(max.X, (corner.*point).X), std::max(max.Y, (corner.*point).Y)};
  }
  return {min.X, min.Y, max.X - min.X, max.Y - min.Y};
}

// On the target and on the texture, and of one colour.
bool IsUpright(const Quad& quad) {
  // Places have gone through a placement and carry rounding errors, hence the tolerance. Spots
  // were only multiplied by the texture's size, so they are compared exactly.
  const auto near = [](float a, float b) { return std::abs(a - b) < 1 / 128.f; };
  const auto& [a, b, c, d] = quad;
  // The first two corners must share a height, the next two a column, and so on around. A half
  // turn passes and becomes a flip, while a quarter turn fails and is drawn as triangles.
  return near(a.Place.Y, b.Place.Y) && near(b.Place.X, c.Place.X) && near(c.Place.Y, d.Place.Y) &&
         near(d.Place.X, a.Place.X) && a.Spot.Y == b.Spot.Y && b.Spot.X == c.Spot.X && c.Spot.Y == d.Spot.Y &&
         d.Spot.X == a.Spot.X && a.Color == b.Color && b.Color == c.Color && c.Color == d.Color;
}

// Places and spots are later cast to int, which C++ leaves undefined for infinities and NaN.
bool IsFinite(const Quad& quad) {
  return std::ranges::all_of(quad, [](const Corner& corner) {
    return std::isfinite(corner.Place.X) && std::isfinite(corner.Place.Y) && std::isfinite(corner.Spot.X) &&
           std::isfinite(corner.Spot.Y);
  });
}

// An area on whole pixels, counted from the top as SDL does.
SDL_Rect FromTop(const Rect& area, float height) {
  // With a height of 100, the area {0, 0, 10, 10} starts at row 90. The casts cut off fractions,
  // so the area must have been snapped or rounded before.
  return {static_cast<int>(area.X), static_cast<int>(height - area.Max().Y), static_cast<int>(area.Width),
          static_cast<int>(area.Height)};
}

// Mesa computes OpenGL itself where there is no chip, on all cores.
bool HasChip(SDL_Renderer* renderer) {
  SDL_RendererInfo info;
  // A renderer that can't be asked counts as one without a chip.
  if (SDL_GetRendererInfo(renderer, &info) != 0 || info.flags & SDL_RENDERER_SOFTWARE) return false;
  using GetText = const unsigned char* (*)(unsigned name);
  constexpr unsigned Renderer = 0x1f01;
  const auto getText = reinterpret_cast<GetText>(SDL_GL_GetProcAddress("glGetString"));
  const auto* text = getText ? reinterpret_cast<const char*>(getText(Renderer)) : nullptr;
  // Without OpenGL there is no text, and the empty name then counts as a chip.
  const std::string_view name = text ? text : "";
  return !name.starts_with("llvmpipe") && !name.starts_with("softpipe");
}

// Lends pixels to the render event that runs on this thread.
class NativePainting {
 public:
  // Makes itself known to Lend for as long as it lives. Have only one at a time on a thread, since
  // the destructor clears current_ and doesn't put an earlier one back.
  explicit NativePainting(const LumenFrame& frame) : frame_(frame) { current_ = this; }
  NativePainting(const NativePainting&) = delete;
  ~NativePainting() { current_ = nullptr; }

  bool Began() const { return began_; }

  // Outside an event, or on another thread than the event's, it returns false and leaves the frame
  // as it was.
  static bool Lend(LumenFrame& frame) {
    if (!current_) return false;
    current_->began_ = true;
    frame = current_->frame_;
    return true;
  }

 private:
  static inline thread_local NativePainting* current_ = nullptr;

  const LumenFrame frame_;
  bool began_ = false;
};

}  // namespace

// What the renderer has of a texture. The renderer takes all of them along when it goes.
struct Painter::Copy {
  // Once the renderer is gone, destroying the texture again would touch freed memory. The weak
  // pointer tells this without keeping the renderer alive.
  ~Copy() {
    if (renderer.lock()) SDL_DestroyTexture(texture);
  }

  std::weak_ptr<SDL_Renderer> renderer;
  SDL_Texture* texture = nullptr;
  // The size of the picture itself, without the extra column and row that Upload adds in memory.
  Vector2 size;
  std::uint64_t number = 0;  // another one for other pixels
  std::uint64_t frame = 0;   // the last one that it is on
  // Holds only after a whole upload with full alpha, and while later parts have it too.
  bool opaque = false;
};

// Draws the quadrilaterals of one mesh, each above those before.
class Painter::Brush {
 public:
  Brush(Painter& painter, const Copy* copy)
      : painter_(painter),
        renderer_(painter.renderer_.get()),
        memory_(painter.memory_.get()),
        copy_(copy),
        clip_(FromTop(painter.clip_, painter.height_)) {}

  // What follows only makes lighter what lies below.
  void DrawLight() {
    // The triangles gathered so far must go out first, because DrawTriangles uses one blend mode
    // for all it holds.
    DrawTriangles();
    light_ = true;
  }

  void Draw(Quad quad) {
    const Rect area = Around(quad, &Corner::Place);
    // CutToTexture comes last because it changes the quadrilateral and needs finite spots.
    if (!IsFinite(quad) || !Shows(area) || (copy_ && !CutToTexture(quad))) return;
    // The software renderer stretches a picture to its full size first, however little of it is seen.
    const bool tooLarge =
        memory_ && copy_ &&
        std::max(area.Width, area.Height) > 2.f * std::max(painter_.width_, painter_.height_);
    // A rectangle is drawn at once, so waiting triangles go first or they would land above it.
    // Light goes as triangles even when upright, since DrawUpright has no adding mode.
    if (IsUpright(quad) && !tooLarge && !light_) {
      DrawTriangles();
      DrawUpright(quad, area);
    } else {
      AddTriangles(quad);
    }
  }

  void DrawTriangles() {
    if (triangles_.empty()) return;
    if (memory_) {
      for (std::size_t i = 0; i < triangles_.size(); i += 3)
        memory_->AddTriangle(clip_, &triangles_[i], light_);
    } else {
      const SDL_BlendMode mode = light_ ? SDL_BLENDMODE_ADD : SDL_BLENDMODE_BLEND;
      // SDL_RenderGeometry takes the blend mode from the texture if there is one, otherwise from
      // the renderer.
      SDL_SetRenderDrawBlendMode(renderer_, mode);
      if (copy_) SDL_SetTextureBlendMode(copy_->texture, mode);
      SDL_RenderGeometry(renderer_, copy_ ? copy_->texture : nullptr, triangles_.data(),
                         static_cast<int>(triangles_.size()), nullptr, 0);
    }
    triangles_.clear();
  }

 private:
  bool Shows(const Rect& area) const {
    static constexpr float Most = 1e6;  // whatever is larger comes from a mistake
    const Rect& clip = painter_.clip_;
    // An area that merely touches the clip is left out, but one without width inside it passes, so
    // that thin lines reach DrawUpright. The size limit and the overlap together also keep all
    // corners near the clip, within the range of int.
    return area.Width < Most && area.Height < Most && area.X < clip.Max().X && area.Max().X > clip.X &&
           area.Y < clip.Max().Y && area.Max().Y > clip.Y;
  }

  // False: it shows nothing of the texture.
  bool CutToTexture(Quad& quad) const {
    const Vector2 size = copy_->size;
    const Rect part = Around(quad, &Corner::Spot);
    if (part.X > size.X || part.Y > size.Y || part.Max().X < 0 || part.Max().Y < 0) return false;
    // Only the spots are held to the texture; the places stay, so what is left of the part
    // stretches over the whole area.
    for (Corner& corner : quad) {
      corner.Spot = {std::clamp(corner.Spot.X, 0.f, size.X), std::clamp(corner.Spot.Y, 0.f, size.Y)};
    }
    return true;
  }

  void DrawUpright(const Quad& quad, const Rect& area) {
    // One corner's colour does for all, as IsUpright has found them equal.
    const SDL_Color color = ToSdl(quad[0].Color);
    if (color.a == 0) return;
    Rect snapped = Snap(area);
    if (!copy_) {
      snapped.Width = std::max(snapped.Width, 1.f);  // a thin line doesn't come and go as it moves
      snapped.Height = std::max(snapped.Height, 1.f);
      const SDL_Rect target = FromTop(snapped, painter_.height_);
      if (memory_) return memory_->Fill(clip_, target, color);
      SDL_SetRenderDrawBlendMode(renderer_,
                                 color.a == SDL_ALPHA_OPAQUE ? SDL_BLENDMODE_NONE : SDL_BLENDMODE_BLEND);
      SDL_SetRenderDrawColor(renderer_, color.r, color.g, color.b, color.a);
      SDL_RenderFillRect(renderer_, &target);
      return;
    }
    // A picture that snaps to nothing is dropped, whereas a plain fill keeps at least one pixel.
    if (snapped.Width == 0 || snapped.Height == 0) return;
    const Rect part = Around(quad, &Corner::Spot);
    const float left = std::round(part.X);
    const float low = std::round(part.Y);
    // At least one pixel is read: spots from 2.6 to 2.9 both round to 3, which would leave an
    // empty source.
    const Rect pixels{left, low, std::max(std::round(part.Max().X) - left, 1.f),
                      std::max(std::round(part.Max().Y) - low, 1.f)};
    const SDL_Rect source = FromTop(pixels, copy_->size.Y);
    const SDL_Rect target = FromTop(snapped, painter_.height_);
    // Opposite corners give the direction on the target and on the texture. A flip is needed only
    // where the two differ, so mirroring both cancels out.
    const Vector2 across = quad[2].Place - quad[0].Place;
    const Vector2 acrossPart = quad[2].Spot - quad[0].Spot;
    const int flip = ((across.X < 0) != (acrossPart.X < 0) ? SDL_FLIP_HORIZONTAL : 0) |
                     ((across.Y < 0) != (acrossPart.Y < 0) ? SDL_FLIP_VERTICAL : 0);

    if (memory_) return memory_->Copy(clip_, source, target, color, flip);

    SDL_Texture* texture = copy_->texture;
    // These settings stay with the texture from one draw to the next, so each copy sets all of
    // them again.
    SDL_SetTextureColorMod(texture, color.r, color.g, color.b);
    // Blending may be left out only when neither the pixels nor the tint let anything through.
    SDL_SetTextureBlendMode(
        texture, copy_->opaque && color.a == SDL_ALPHA_OPAQUE ? SDL_BLENDMODE_NONE : SDL_BLENDMODE_BLEND);
    SDL_SetTextureAlphaMod(texture, color.a);
    if (flip) {
      SDL_RenderCopyEx(renderer_, texture, &source, &target, 0, nullptr, static_cast<SDL_RendererFlip>(flip));
    } else {
      SDL_RenderCopy(renderer_, texture, &source, &target);
    }
  }

  void AddTriangles(const Quad& quad) {
    // How far a spot lies from the texture's top left corner, where SDL starts to count. Without a
    // texture all corners are equal and the first is taken.
    const auto farOff = [this](const Corner& corner) {
      return copy_ ? std::max(corner.Spot.X, copy_->size.Y - corner.Spot.Y) : 0;
    };
    const auto nearest = std::ranges::min_element(quad, {}, farOff);
    if (memory_) {
      // The software renderer multiplies the area by the last corner's spot on the texture, and reads
      // anywhere when that overflows.
      const Rect area = Around(quad, &Corner::Place);
      if (!Shows(area)) return;
      // Computed in double, so the test itself can't overflow. For 1000 by 1000 pixels and a spot
      // 600 off, it gives 1000000 * 4 * 601, about 2.4 billion and above the limit of 2147483647.
      // Quarters of 500 by 500 give about 0.6 billion and pass. Parts outside the clip are dropped
      // before they are cut further.
      if (double{area.Width} * area.Height * 4 * (farOff(*nearest) + 1) > INT32_MAX) {
        const auto& [a, b, c, d] = quad;
        const Corner ab = Between(a, b), bc = Between(b, c), cd = Between(c, d), da = Between(d, a);
        const Corner middle = Between(ab, cd);
        for (const Quad& part :
             {Quad{a, ab, middle, da}, {ab, b, bc, middle}, {middle, bc, c, cd}, {da, middle, cd, d}}) {
          AddTriangles(part);
        }
        return;
      }
    }
    const auto last = static_cast<std::size_t>(nearest - quad.begin());
    // Both triangles end with the nearest corner. If that is corner 3, they are 0, 1, 3 and 1, 2,
    // 3.
    for (const std::size_t step : {1, 2, 0, 2, 3, 0}) triangles_.push_back(ToVertex(quad[(last + step) % 4]));
  }

  SDL_Vertex ToVertex(const Corner& corner) const {
    Vector2 place{corner.Place.X, static_cast<float>(painter_.height_) - corner.Place.Y};
    Vector2 spot;
    if (copy_) spot = Vector2{corner.Spot.X, copy_->size.Y - corner.Spot.Y} / copy_->size;
    if (memory_) {  // the software renderer cuts off the fractions of pixels
      constexpr float AndABit = 1e-5f;
      place = {std::round(place.X), std::round(place.Y)};
      // A spot that comes out as 2.9999998 pixels would be cut to 2; the surplus lifts it over 3,
      // and the limit keeps it on the texture.
      spot = {std::min(spot.X + AndABit, 1.f), std::min(spot.Y + AndABit, 1.f)};
    }
    return {{place.X, place.Y}, ToSdl(corner.Color), {spot.X, spot.Y}};
  }

  Painter& painter_;
  SDL_Renderer* renderer_;
  MemoryFrame* memory_;
  const Copy* copy_;
  // Taken once, so the painter's clip must not change while the brush is in use. The memory path
  // gets it with each call.
  const SDL_Rect clip_;
  bool light_ = false;
  std::vector<SDL_Vertex> triangles_;
};

Painter::Painter(SDL_Window* window) {
  const auto open = [&] {
    SDL_Renderer* renderer =
        SDL_CreateRenderer(window, -1, SDL_RENDERER_TARGETTEXTURE | SDL_RENDERER_PRESENTVSYNC);
    // Waiting for the display is given up before the renderer is.
    if (!renderer) renderer = SDL_CreateRenderer(window, -1, SDL_RENDERER_TARGETTEXTURE);
    if (renderer) renderer_.reset(renderer, SDL_DestroyRenderer);
  };
  open();
  if (!renderer_ || !HasChip(renderer_.get())) {
    // SDL doesn't allow a renderer and a window surface on the same window, so the renderer goes
    // first. The hint has to be set before the surface is made.
    renderer_.reset();
    SDL_SetHint(SDL_HINT_FRAMEBUFFER_ACCELERATION, "0");  // else the pixels would be shown by OpenGL again
    if (SDL_GetWindowSurface(window)) {
      window_ = window;
    } else {
      // Without a surface, a renderer that has no chip is still better than none.
      open();
    }
  }
  if (!renderer_ && !window_) ThrowFailure("Nothing can be drawn in the window");
  int width = 0;
  int height = 0;
  SDL_GetWindowSize(window, &width, &height);
  // Comes last, since it chooses between frame_ and memory_ by whether a renderer is left.
  Resize(width, height);
}

// With neither window nor renderer, Resize sets up memory, and the result is read through Capture.
Painter::Painter(int width, int height) { Resize(width, height); }

Painter::~Painter() = default;

std::string Painter::Interface() const {
  SDL_RendererInfo info;
  return SDL_GetRendererInfo(renderer_.get(), &info) == 0 ? info.name : "";
}

void Painter::Resize(int width, int height) {
  // In memory renderer_ is set as well, so memory_ has to be asked too, or a second Resize would
  // change paths.
  if (renderer_ && !memory_) {
    // The deleter holds the renderer weakly for the same reason as Copy does: the texture may
    // already have gone with it.
    frame_.reset(SDL_CreateTexture(renderer_.get(), PixelFormat, SDL_TEXTUREACCESS_TARGET, width, height),
                 [renderer = std::weak_ptr(renderer_)](SDL_Texture* texture) {
                   if (texture && renderer.lock()) SDL_DestroyTexture(texture);
                 });
    if (!frame_) ThrowFailure("There is no room for the window's pixels");
  } else {
    memory_ = std::make_unique<MemoryFrame>(width, height);
    // The new memory has its own renderer. Upload sees that the textures' copies belong to another
    // one and makes them anew.
    renderer_ = memory_->Renderer();
    isShown_ = false;
  }
  // clip_ stays as it was until the next SetClip or Begin.
  width_ = width;
  height_ = height;
}

void Painter::Begin() {
  // Upload compares this number with a copy's to learn whether the copy was already drawn in the
  // current frame.
  ++frames_;
  SetClip({0, 0, static_cast<float>(width_), static_cast<float>(height_)});
  if (memory_) return memory_->Begin();
  // Set at each frame, because End and Capture leave the window as the target.
  SDL_SetRenderTarget(renderer_.get(), frame_.get());
  SDL_SetRenderDrawColor(renderer_.get(), 0, 0, 0, SDL_ALPHA_OPAQUE);
  SDL_RenderClear(renderer_.get());
}

void Painter::SetClip(const Rect& area) {
  // Snapped like the rectangles, so a clip and a picture with the same edges end on the same
  // pixel.
  clip_ = Intersection(Snap(area), {0, 0, static_cast<float>(width_), static_cast<float>(height_)});
  if (memory_) return;
  const SDL_Rect clip = FromTop(clip_, height_);
  SDL_RenderSetClipRect(renderer_.get(), &clip);
}

void Painter::Fill(const Rect& area, const Color& color) {
  Mesh2D mesh;
  mesh.Add(area, {}, color);
  Draw(mesh, {}, White);
}

void Painter::Draw(const Mesh2D& mesh, const Placement& placement, const Color& tint) {
  if (Blind) return;
  const Copy* copy = nullptr;
  // A destroyed picture counts as none, and the mesh is drawn in its plain colours.
  if (mesh.Picture && !mesh.Picture->Destroyed()) {
    copy = &Upload(*mesh.Picture);
    if (!copy->texture) return;
  }
  // The brush's calls to memory_ name no texture, so it has to be told before the first of them.
  if (memory_ && copy) {
    memory_->Take({mesh.Picture->uploaded_, copy->texture, copy->number, copy->opaque});
  } else if (memory_) {
    memory_->Take({});
  }
  const Vector2 size = copy ? copy->size : Vector2();
  Brush brush(*this, copy);
  // Four vertices make a quadrilateral, and one to three left over are ignored. LightFrom is met
  // only if it is a multiple of four.
  for (std::size_t i = 0; i + 4 <= mesh.Vertices.size(); i += 4) {
    if (i == mesh.LightFrom) brush.DrawLight();
    Quad quad;
    for (std::size_t corner = 0; corner < quad.size(); ++corner) {
      const Mesh2D::Vertex& vertex = mesh.Vertices[i + corner];
      // Spots of a mesh run from 0 to 1: .5 on a texture 64 wide becomes pixel 32.
      quad[corner] = {placement * vertex.Position, vertex.Spot * size, vertex.Color * tint};
    }
    brush.Draw(quad);
  }
  // The brush doesn't do this when it goes, so triangles still waiting would be lost.
  brush.DrawTriangles();
}

const Painter::Copy& Painter::Upload(const Texture& texture) const {
  auto copy = std::static_pointer_cast<Copy>(texture.uploaded_);
  // Only the letters' texture changes in parts, and what has been drawn of it stays as it is.
  const bool isAnother = texture.changedTo_ - texture.changedFrom_ == texture.height_;
  // What is drawn in memory needs its old pixels until the end of the frame.
  const bool isNeeded = copy && memory_ && copy->frame == frames_;
  // A copy is made anew if there is none, if it belongs to another renderer, or if all its pixels
  // change after it was drawn in this frame in memory. Other changes are written into the copy at
  // hand.
  if (!copy || copy->renderer.lock() != renderer_ || (isAnother && isNeeded)) {
    copy = std::make_shared<Copy>();
    copy->renderer = renderer_;
    copy->size = {static_cast<float>(texture.width_), static_cast<float>(texture.height_)};
    // Triangles leave out the last pixels of a texture in the software renderer, so it gets them twice.
    const int margin = memory_ ? 1 : 0;
    copy->texture = SDL_CreateTexture(renderer_.get(), PixelFormat,
                                      memory_ ? SDL_TEXTUREACCESS_STREAMING : SDL_TEXTUREACCESS_STATIC,
                                      texture.width_ + margin, texture.height_ + margin);
    if (copy->texture) {
      SDL_SetTextureScaleMode(copy->texture, SDL_ScaleModeLinear);
    } else {
      EngineLog::Warning(Veltro::Format("The texture can't be drawn: {0}", SDL_GetError()), &texture);
    }
    texture.uploaded_ = copy;
    // A new copy is empty, so all rows count as changed, whatever was marked before.
    texture.changedFrom_ = 0;
    texture.changedTo_ = texture.height_;
  }
  if (texture.changedFrom_ < texture.changedTo_ && copy->texture) {
    // Changed rows run up to changedTo_ but not including it. For rows 8 to 12 of a texture 64
    // wide, four rows are sent, starting at pixel 512.
    const SDL_Rect rows{0, texture.changedFrom_, texture.width_, texture.changedTo_ - texture.changedFrom_};
    const int pitch = rows.w * Texture::BytesPerPixel;
    const std::uint32_t* pixels = texture.pixels_.data() + static_cast<std::size_t>(rows.y) * rows.w;
    SDL_UpdateTexture(copy->texture, &rows, pixels, pitch);
    if (memory_) {
      // The last pixel of each changed row goes into the extra column, and the last row into the
      // extra one below. The pitch steps from row to row even for a single column.
      const SDL_Rect right{rows.w, rows.y, 1, rows.h};
      const SDL_Rect below{0, texture.height_, rows.w, 1};
      SDL_UpdateTexture(copy->texture, &right, pixels + rows.w - 1, pitch);
      SDL_UpdateTexture(copy->texture, &below, &*(texture.pixels_.end() - rows.w), pitch);
    }
    // A change in parts keeps the number. The second test is for a new copy, since isAnother was
    // found before all rows were marked.
    if (isAnother || !copy->number) copy->number = ++uploads_;
    copy->opaque =
        (copy->opaque || rows.h == texture.height_) &&
        std::all_of(pixels, pixels + static_cast<std::size_t>(rows.w) * rows.h,
                    [](std::uint32_t pixel) { return (pixel & Texture::AlphaMask) == Texture::AlphaMask; });
  }
  // Cleared even when there is no texture, so a failed one isn't tried again at each draw.
  texture.changedFrom_ = texture.changedTo_ = 0;
  copy->frame = frames_;
  return *copy;
}

void Painter::NativeEvent(void (*function)(std::int32_t id), std::int32_t id) {
  // Kept from event to event while the size stays, so that a library finds what it painted before.
  if (!native_ || native_->width_ != width_ || native_->height_ != height_) {
    native_ = Veltro::MakeRef<Texture>(width_, height_);
  }
  // SDL may still hold back commands; they must run before foreign code draws, or they would land
  // above it.
  DiscardState();
  const NativePainting painting({.pixels = native_->pixels_.data(),
                                 .width = width_,
                                 .height = height_,
                                 .pitch = width_ * Texture::BytesPerPixel});
  function(id);
  // The library never asked for pixels, so it drew by itself or not at all, and nothing is laid
  // over the frame.
  if (!painting.Began()) return;
  native_->RowsChanged(0, height_);
  Mesh2D mesh;
  mesh.Picture = native_;
  mesh.Add({0, 0, static_cast<float>(width_), static_cast<float>(height_)}, {0, 0, 1, 1}, White);
  Draw(mesh, {}, White);
}

void Painter::DiscardState() { SDL_RenderFlush(renderer_.get()); }

void Painter::End(bool waitsForDisplay) {
  if (memory_) {
    if (!Blind) ShowMemory();
    return;
  }
  // The renderer is told only when the wish changes.
  if (waits_ != waitsForDisplay) SDL_RenderSetVSync(renderer_.get(), waits_ = waitsForDisplay);
  // The frame is copied to the window rather than drawn there, so frame_ still holds it for
  // Capture after it is shown.
  SDL_SetRenderTarget(renderer_.get(), nullptr);
  SDL_RenderCopy(renderer_.get(), frame_.get(), nullptr, nullptr);
  SDL_RenderPresent(renderer_.get());
}

void Painter::ShowMemory() {
  std::vector<SDL_Rect> changed = memory_->End();
  if (Mistaken) {
    if (const auto where = memory_->FindMistake()) {
      const auto [x, y, width, height] = *where;
      // SDL counts from the top: at a height of 200, an area 5 high at row 10 lies at 185 from the
      // bottom.
      Mistaken({static_cast<float>(x), static_cast<float>(height_ - y - height), static_cast<float>(width),
                static_cast<float>(height)});
    }
  }
  // Fetched for each frame, because SDL's surface is no longer valid after the window changes its
  // size.
  SDL_Surface* surface = window_ ? SDL_GetWindowSurface(window_) : nullptr;
  if (!surface) return;
  // The first frame after Resize or ShowAgain is copied whole, since the changed areas alone would
  // leave the rest of the window stale.
  if (!std::exchange(isShown_, true)) changed = {{0, 0, width_, height_}};
  for (SDL_Rect& area : changed) {
    // SDL_BlitSurface writes the clipped area back into its last argument, so the source needs its
    // own copy. The clipped areas are then the ones to update.
    const SDL_Rect from = area;
    SDL_BlitSurface(memory_->Pixels(), &from, surface, &area);
  }
  if (!changed.empty())
    SDL_UpdateWindowSurfaceRects(window_, changed.data(), static_cast<int>(changed.size()));
}

Veltro::Ref<Texture> Painter::Capture() const {
  auto texture = Veltro::MakeRef<Texture>(width_, height_);
  // Call it after End and not within a frame, as it leaves the window as the target.
  if (frame_) SDL_SetRenderTarget(renderer_.get(), frame_.get());
  const int failed = SDL_RenderReadPixels(renderer_.get(), nullptr, PixelFormat, texture->pixels_.data(),
                                          width_ * Texture::BytesPerPixel);
  if (frame_) SDL_SetRenderTarget(renderer_.get(), nullptr);
  if (failed) ThrowFailure("The screen can't be read");
  // Blending can leave any alpha in the frame, while a picture of the screen is opaque.
  for (std::uint32_t& pixel : texture->pixels_) pixel |= Texture::AlphaMask;
  return texture;
}

Rect Painter::Snap(const Rect& area) {
  // Edges are snapped, not sizes. From 10.3 to 15.7 gives 10 to 16, and a neighbour that starts at
  // 15.7 starts at 16 too, without a gap.
  const float x = SnapEdge(area.X);
  const float y = SnapEdge(area.Y);
  return {x, y, SnapEdge(area.Max().X) - x, SnapEdge(area.Max().Y) - y};
}

}  // namespace Lumen

// The frame must not be null, as it is dereferenced at once.
bool lumenFrame(LumenFrame* frame) { return Lumen::NativePainting::Lend(*frame); }
