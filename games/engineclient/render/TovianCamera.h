#pragma once

#include <cstdint>

#include "lumen/drawing/Camera.h"
#include "lumen/scene/Object.h"
#include "lumen/scene/Values.h"

namespace Veltro {

struct SetCameraCommand;

// Shows the game in that part of the screen which the lobby has given it.
class TovianCamera final : public Lumen::Component {
 public:
  static constexpr float InternalRenderWidth = 1680;
  static constexpr float InternalRenderHeight = 1050;

  static Lumen::Handle<TovianCamera> Instance();
  static bool IsPhone();
  static bool IsPhoneFromDimensions(std::int32_t width, std::int32_t height);

  Lumen::Handle<Lumen::Camera> Camera;
  bool IsPortrait = false;

  // In pixels of the screen, from its top left corner.
  void SetGameViewRectangle(float x, float y, float width, float height);
  const Lumen::Rect& GameViewRectangle() const { return gameView_; }  // as it was set
  void RegisterRenderRoot(const Lumen::Handle<Lumen::Object>& root);
  void ProcessCommand(const SetCameraCommand& command);
  // From pixels, counted from the bottom left, to units of the page, from its top left.
  Lumen::Vector2 ScreenToGamePosition(Lumen::Vector2 point) const;

 protected:
  void WhenCreated() override;
  void EachFrame() override;

 private:
  float HaldenAspectRatio() const;
  // How much larger the game is than its rectangle. In a window of another size it keeps its shape, in the
  // middle.
  float Growth() const;

  Lumen::Rect gameView_;
  // How much higher than the game the view is, where both are as wide; 0 before there is a rectangle.
  float gameToCanvasAspectScale_ = 0;
  Lumen::Vector2 screen_;            // its size when the rectangle was set
  Lumen::Rect view_;                 // of the camera, in parts of that screen
  Lumen::Rect internalCameraFrame_;  // of the game on that screen, from the bottom left
  Lumen::Vector2 renderRootOffset_;  // for what lies beyond the screen's edge
};

}  // namespace Veltro
