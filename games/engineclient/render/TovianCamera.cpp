/*
 * Fits the game's 1680 by 1050 units into the rectangle that it is given on the screen, and turns
 * screen points back into game units. SetGameViewRectangle derives the camera's height, viewport
 * and root offset from that rectangle and the screen size of that moment. EachFrame then adapts
 * the viewport to the present window. IsPortrait must be set before the rectangle, and the
 * rectangle before roots are registered or camera commands processed.
 */
#include "games/engineclient/render/TovianCamera.h"

#include <algorithm>
#include <utility>

#include "core/log/Log.h"
#include "games/engineclient/render/RenderCommands.h"
#include "lumen/device/Screen.h"
#include "lumen/scene/Transform.h"

namespace Veltro {

using Lumen::Rect;
using Lumen::Vector2;
using Lumen::Vector3;

namespace {

constexpr float NaturalOrthagraphicSize = TovianCamera::InternalRenderHeight / 2;
constexpr float Distance = 1000;  // from the game's first layer

Lumen::Handle<TovianCamera> tovianCamera;

Vector2 ScreenSize() {
  return {static_cast<float>(Lumen::Screen::Width()), static_cast<float>(Lumen::Screen::Height())};
}

float PartOfWay(float way, float whole) { return whole == 0 ? 0 : std::clamp(way / whole, 0.f, 1.f); }

}  // namespace

Lumen::Handle<TovianCamera> TovianCamera::Instance() { return tovianCamera; }

void TovianCamera::WhenCreated() { tovianCamera = this; }

bool TovianCamera::IsPhone() {
  return IsPhoneFromDimensions(Lumen::Screen::Width(), Lumen::Screen::Height());
}

bool TovianCamera::IsPhoneFromDimensions(std::int32_t width, std::int32_t height) {
  const auto [shorter, longer] = std::minmax(width, height);
  // True for screens longer than 4:3 by some margin, whichever way they are held: 1920 by 1080
  // gives 5760 - 4320 = 1440, while 1024 by 768 gives 0. The 64 bits keep the products from
  // overflowing.
  return 3 * std::int64_t{longer} - 4 * std::int64_t{shorter} > 10;
}

float TovianCamera::Growth() const {
  const Vector2 growth = ScreenSize() / screen_;
  // A screen that went from 1000 by 500 to 2000 by 800 gives the smaller of 2 and 1.6, so the
  // whole game still fits. It divides by the stored size, so a rectangle must have been set.
  return std::min(growth.X, growth.Y);
}

void TovianCamera::EachFrame() {
  if (screen_ == Vector2()) return;
  // In that example the game takes 1600 of 2000 pixels across, a part of .8, and starts at .1.
  const Vector2 part = screen_ * Growth() / ScreenSize();
  const Vector2 from = (Vector2{1, 1} - part) / 2 + view_.Min() * part;
  Camera->Viewport = {from.X, from.Y, view_.Width * part.X, view_.Height * part.Y};
}

float TovianCamera::HaldenAspectRatio() const {
  return IsPortrait ? InternalRenderHeight / InternalRenderWidth : InternalRenderWidth / InternalRenderHeight;
}

void TovianCamera::SetGameViewRectangle(float x, float y, float width, float height) {
  // Written as a negation so that NaN is refused too. Nothing has changed by then.
  if (!(width > 0 && height > 0)) {
    return Log::Warn(this, "A game can't be shown with {0}x{1} pixels", width, height);
  }
  gameView_ = {x, y, width, height};
  screen_ = ScreenSize();
  Vector2 screen = screen_;
  // If the screen's orientation differs from the game's, the rectangle is measured against the
  // turned screen.
  if (IsPortrait == (screen.X > screen.Y)) std::swap(screen.X, screen.Y);

  internalCameraFrame_ = {x, screen.Y - (y + height), width, height};
  if (IsPhone() || !IsPortrait) {
    // A landscape rectangle of 1600 by 1200 gives 1.6 / 1.333 = 1.2: at equal width, the view is
    // 1.2 times as high as the game.
    gameToCanvasAspectScale_ = HaldenAspectRatio() / (width / height);
  } else {
    gameToCanvasAspectScale_ = 1;
    // At 1000 by 1000 the game is 625 wide, so its frame loses 375 and moves in by 187.5.
    const float surplus = width - height * HaldenAspectRatio();
    internalCameraFrame_.X += surplus / 2;
    internalCameraFrame_.Width -= surplus;
  }
  Camera->HalfHeight = NaturalOrthagraphicSize * gameToCanvasAspectScale_;
  // The view's lower edge stays at the game's, -1050, and any extra height lies above: with a half
  // height of 630 the middle is at -420.
  Owner().Transform().SetLocalPosition(
      {InternalRenderWidth / 2, Camera->HalfHeight - InternalRenderHeight, -Distance});

  Rect view{x / screen.X, 1 - (y + height) / screen.Y, width / screen.X, height / screen.Y};
  Vector2 beyond;  // in fractions of the screen
  if (view.X < 0) {
    beyond.X = std::exchange(view.X, 0);
  } else if (view.Max().X > 1) {
    beyond.X = view.Max().X - 1;
    view.X = 0;
    view.Width = 1;
  }
  if (view.Y < 0) {
    beyond.Y = std::exchange(view.Y, 0);
  } else if (view.Max().Y > 1) {
    beyond.Y = view.Max().Y - 1;
    view.Y = 0;
  }
  view_ = view;
  Camera->Viewport = view;
  const float unitsPerPixel =
      (IsPortrait ? InternalRenderWidth : InternalRenderHeight) / Camera->PixelRect().Height;
  // Takes effect in RegisterRenderRoot, so roots registered before this call keep their old
  // offset.
  renderRootOffset_ = beyond * screen * unitsPerPixel;
}

void TovianCamera::RegisterRenderRoot(const Lumen::Handle<Lumen::Object>& root) {
  root->SetParent(&Owner());
  Vector3 position = root->Transform().LocalPosition();
  if (IsPortrait) position = {-position.Y, -position.X, position.Z};
  root->Transform().SetLocalPosition(position + renderRootOffset_);
}

void TovianCamera::ProcessCommand(const SetCameraCommand& command) {
  const float halfHeight = gameToCanvasAspectScale_ * command.CameraRect.Height / 2;
  // Also the way out before a rectangle is set, as the scale is still 0 then.
  if (!(halfHeight > 0)) return Log::Warn(this, "The page's camera has no height");
  Camera->HalfHeight = halfHeight;
}

Vector2 TovianCamera::ScreenToGamePosition(Vector2 point) const {
  const Vector2 corner = (ScreenSize() - screen_ * Growth()) / 2;
  const Vector2 way = (point - corner) / Growth() - internalCameraFrame_.Min();
  const float across = PartOfWay(way.X, internalCameraFrame_.Width);
  const float up = PartOfWay(way.Y, internalCameraFrame_.Height);
  // At a scale of 1.2 the frame's lower edge gives 1050, its middle 420 and its upper edge -210,
  // above the game.
  return {InternalRenderWidth * across, InternalRenderHeight * (1 - up * gameToCanvasAspectScale_)};
}

}  // namespace Veltro
