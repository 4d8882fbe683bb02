#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "base/Ref.h"
#include "lumen/drawing/Mesh2D.h"
#include "lumen/scene/Values.h"

struct SDL_Renderer;
struct SDL_Texture;
struct SDL_Window;

namespace Lumen {

class MemoryFrame;

// Draws in a window, or in memory with the same pixels. Positions are pixels from the bottom left. The edges
// of upright rectangles lie on whole pixels, so that pictures and texts are crisp and neighbours have no
// seam.
class Painter {
 public:
  explicit Painter(SDL_Window* window);
  Painter(int width, int height);
  Painter(const Painter&) = delete;
  ~Painter();

  int Width() const { return width_; }
  int Height() const { return height_; }
  std::string Interface() const;  // by which it draws: "software", "opengl"
  void Resize(int width, int height);

  bool Blind = false;  // draws nothing, though all that draws is called
  // For tests without a graphics chip: each frame is also painted whole, and this hears where the two differ.
  std::function<void(const Rect& where)> Mistaken;

  // Starts a frame, all black.
  void Begin();
  // Nothing is drawn outside, until the next call.
  void SetClip(const Rect& area);
  void Fill(const Rect& area, const Color& color);
  // The tint multiplies the colours of the mesh.
  void Draw(const Mesh2D& mesh, const Placement& placement, const Color& tint);
  // Calls a native library's function with the id. It may draw by itself, or paint the pixels that lumenFrame
  // gives it: these then cover what has been drawn.
  void NativeEvent(void (*function)(std::int32_t id), std::int32_t id);
  // The renderer sets all its state anew, since somebody else may have changed it.
  void DiscardState();
  // Shows the frame. Only a window has a display to wait for.
  void End(bool waitsForDisplay = true);
  // The window has lost what it showed.
  void ShowAgain() { isShown_ = false; }

  // The last frame that was shown.
  Veltro::Ref<Texture> Capture() const;

  // The same with edges on whole pixels, as it is drawn.
  static Rect Snap(const Rect& area);

 private:
  struct Brush;
  struct Copy;

  const Copy& Upload(const Texture& texture) const;
  void ShowMemory();

  int width_ = 0;
  int height_ = 0;
  bool waits_ = true;             // as the renderer knows it
  SDL_Window* window_ = nullptr;  // that the memory is shown in
  bool isShown_ = false;
  std::shared_ptr<SDL_Renderer> renderer_;
  std::unique_ptr<MemoryFrame> memory_;  // what is drawn on without a graphics chip
  std::shared_ptr<SDL_Texture> frame_;   // the same with one, since a window forgets what it has shown
  std::uint64_t frames_ = 0;
  mutable std::uint64_t uploads_ = 0;
  Rect clip_;                    // on whole pixels
  Veltro::Ref<Texture> native_;  // what native libraries paint
};

}  // namespace Lumen
