#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <vector>

#include "lumen/drawing/ChangedCells.h"
#include "lumen/drawing/FittedPictures.h"

struct SDL_Color;
struct SDL_Rect;
struct SDL_Renderer;
struct SDL_Surface;
struct SDL_Texture;
struct SDL_Vertex;

namespace Lumen {

// What is drawn on without a graphics chip. From one frame to the next little moves: so it notes what is
// drawn, and at the end paints only where that differs from the last frame. The pixels are those of a frame
// that is painted whole. Places count from the top.
class MemoryFrame {
 public:
  MemoryFrame(int width, int height);
  MemoryFrame(const MemoryFrame&) = delete;
  ~MemoryFrame();

  const std::shared_ptr<SDL_Renderer>& Renderer() const { return renderer_; }
  SDL_Surface* Pixels() const { return pixels_.get(); }

  // A streaming texture of the renderer, whose pixels stay as they are until the end of the frame.
  struct Picture {
    std::shared_ptr<const void> Owner;
    SDL_Texture* Texture = nullptr;
    std::uint64_t Number = 0;  // another one for other pixels
    bool Opaque = false;
  };

  void Begin();
  // What is drawn from now on lies on this one, or on none.
  void Take(Picture picture) { pictures_.push_back(std::move(picture)); }
  void Fill(const SDL_Rect& clip, const SDL_Rect& area, const SDL_Color& color);
  void Copy(const SDL_Rect& clip, const SDL_Rect& part, const SDL_Rect& area, const SDL_Color& tint,
            int flip);
  // On whole pixels. The light kind only makes lighter what lies below.
  void AddTriangle(const SDL_Rect& clip, const SDL_Vertex* corners, bool isLight);
  // Tells what has changed.
  std::vector<SDL_Rect> End();

  // Paints the last frame whole. Tells around which pixels it wasn't the same before.
  std::optional<SDL_Rect> FindMistake();

 private:
  struct Stroke;

  void Add(Stroke stroke);
  FittedPictures::Look LookOf(const Stroke& stroke) const;
  void PaintArea(const SDL_Rect& area);
  void Paint(const Stroke& stroke);

  std::shared_ptr<SDL_Surface> pixels_;
  std::shared_ptr<SDL_Renderer> renderer_;
  FittedPictures fitted_;
  ChangedCells cells_;
  std::vector<Picture> pictures_;
  std::vector<Stroke> strokes_;
  std::vector<SDL_Vertex> corners_;
};

}  // namespace Lumen
