#include "lumen/drawing/Camera.h"

#include <algorithm>

#include "base/Classes.h"
#include "lumen/device/Screen.h"
#include "lumen/drawing/Painter.h"
#include "lumen/scene/Object.h"
#include "lumen/scene/Transform.h"
#include "lumen/scene/World.h"

namespace Lumen {

DESCRIBE(Camera, (Component), (HalfHeight, Layers, ClearColor, Depth, Viewport))

namespace {

const FrameWork drawAll(Phase::Drawing, 0, [] {
  auto sorted = Camera::AllRunning();
  std::ranges::stable_sort(sorted, {}, [](const auto& camera) { return camera->Depth; });
  for (const auto& camera : sorted) {
    Painter* painter = Screen::Painter();
    if (painter && camera && camera->Running()) camera->Draw(*painter);
  }
});

}  // namespace

Rect Camera::PixelRect() const {
  const Vector2 screen{static_cast<float>(Screen::Width()), static_cast<float>(Screen::Height())};
  const Vector2 from = Viewport.Min() * screen;
  const Vector2 size = Viewport.Size() * screen;
  return Painter::Snap({from.X, from.Y, size.X, size.Y});
}

void Camera::Draw(Painter& painter) const {
  painter.Fill(PixelRect(), ClearColor);
  Owner().Tell(&Camera::WhenCameraRendered);
}

Vector3 Camera::WorldToViewport(Vector3 point) const {
  const Rect pixels = PixelRect();
  const Vector3 seen = Owner().Transform().ToLocal(point);
  const float halfWidth = HalfHeight * pixels.Width / pixels.Height;
  return {.5f + seen.X / halfWidth / 2, .5f + seen.Y / HalfHeight / 2, seen.Z};
}

Vector3 Camera::ScreenToWorld(Vector3 point) const {
  const Rect pixels = PixelRect();
  const float unit = 2 * HalfHeight / pixels.Height;
  const Vector2 seen = (point.Flat() - pixels.Center()) * unit;
  return Owner().Transform().ToWorld({seen.X, seen.Y, point.Z});
}

}  // namespace Lumen
