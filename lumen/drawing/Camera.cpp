/*
 * Draws the running cameras in the drawing phase. Each one fills its rectangle, collects the
 * renderers on its layers with their place in pixels and their distance, paints them from far to
 * near and then tells its owner. View does the sums for whole poses, while WorldToViewport and
 * ScreenToWorld convert single points from the same PixelRect and HalfHeight.
 */
#include "lumen/drawing/Camera.h"

#include <algorithm>
#include <functional>
#include <vector>

#include "base/Classes.h"
#include "lumen/device/Screen.h"
#include "lumen/drawing/MeshRenderer.h"
#include "lumen/drawing/Painter.h"
#include "lumen/scene/Frames.h"
#include "lumen/scene/Object.h"
#include "lumen/scene/Transform.h"
#include "lumen/scene/World.h"

namespace Lumen {

DESCRIBE(Camera, (Component), (HalfHeight, Layers, ClearColor, Depth, Viewport))

namespace {

const FrameWork drawAll(Phase::Drawing, 0, [] {
  auto sorted = Camera::AllRunning();
  // Stable, so that cameras of equal depth keep the order of the list.
  std::ranges::stable_sort(sorted, {}, [](const auto& camera) { return camera->Depth; });
  for (const auto& camera : sorted) {
    // Asked anew for each camera, since Draw tells the camera's owner, and what runs there could
    // close the screen or stop a camera that is still to come.
    Painter* painter = Screen::Painter();
    if (painter && camera && camera->Running()) camera->Draw(*painter);
  }
});

// For an area {0, 0, 200, 100} the fractions {.5, 0, .5, 1} give {100, 0, 100, 100}.
Rect PartOf(const Rect& area, const Rect& fractions) {
  const Vector2 from = area.Min() + fractions.Min() * area.Size();
  const Vector2 size = fractions.Size() * area.Size();
  return {from.X, from.Y, size.X, size.Y};
}

float Dot(Vector3 a, Vector3 b) { return a.X * b.X + a.Y * b.Y + a.Z * b.Z; }

// What a camera makes of places in the world.
class View {
 public:
  View(const Camera& camera, const Rect& pixels) : pose_(camera.Owner().Transform().WorldPose()) {
    // 720 pixels and a HalfHeight of 5 make 72 pixels for a unit.
    const float pixelsPerUnit = pixels.Height / camera.HalfHeight / 2;
    // Divided by the square of its length, an axis gives local units in a dot product: one of
    // length 2 becomes .5 long, so a way of 2 along it measures 1.
    for (Vector3* axis : {&pose_.X, &pose_.Y, &pose_.Z}) *axis = *axis * (1 / Dot(*axis, *axis));
    pose_.X = pose_.X * pixelsPerUnit;
    pose_.Y = pose_.Y * pixelsPerUnit;
    center_ = pixels.Center();
  }

  // The axes are directions and are only turned and scaled; the origin alone is taken from the
  // camera's place and moved to the centre.
  Placement PlaceOf(const Pose& pose) const {
    return {Flatten(pose.X), Flatten(pose.Y), center_ + Flatten(pose.Origin - pose_.Origin)};
  }
  float DistanceOf(const Pose& pose) const { return Dot(pose.Origin - pose_.Origin, pose_.Z); }

 private:
  Vector2 Flatten(Vector3 way) const { return {Dot(way, pose_.X), Dot(way, pose_.Y)}; }

  Pose pose_;  // its axes shortened, so that they measure
  Vector2 center_;
};

}  // namespace

Rect Camera::PixelRect() const {
  const Rect screen{0, 0, static_cast<float>(Screen::Width()), static_cast<float>(Screen::Height())};
  return Painter::Snap(PartOf(screen, Viewport));
}

void Camera::Draw(Painter& painter) const {
  painter.Fill(PixelRect(), ClearColor);
  DrawMeshes(painter);
  Owner().Tell(&Camera::WhenCameraRendered);
}

void Camera::DrawMeshes(Painter& painter) const {
  struct Seen {
    Handle<MeshRenderer> Renderer;
    Placement Place;
    float Distance;
  };
  std::vector<Seen> all;
  const Rect pixels = PixelRect();
  const View view(*this, pixels);
  for (const auto& renderer : MeshRenderer::AllRunning()) {
    const Object& object = renderer->Owner();
    // The shift comes before the mask: Layers of 5 shows layers 0 and 2.
    if (!(Layers >> object.Layer() & 1)) continue;
    const Pose pose = object.Transform().WorldPose();
    all.push_back({renderer, view.PlaceOf(pose), view.DistanceOf(pose)});
  }
  if (all.empty()) return;
  // The farthest come first, so that nearer ones cover them; equal distances keep the list's
  // order.
  std::ranges::stable_sort(all, std::greater(), &Seen::Distance);

  for (const auto& [renderer, place, distance] : all) {
    // Held within 0 to 1, so that no renderer can paint outside this camera's viewport.
    const Rect clip = Intersection(renderer->Clip, {0, 0, 1, 1});
    if (clip.Width <= 0 || clip.Height <= 0 || renderer->Tint.A <= 0) continue;
    Frames::Attempt(renderer.Get(), [&] {
      painter.SetClip(PartOf(pixels, clip));
      for (const Mesh2D& mesh : renderer->Meshes) {
        if (!mesh.Picture || !mesh.Picture->Destroyed()) painter.Draw(mesh, place, renderer->Tint);
      }
    });
  }
  // Otherwise the last renderer's clip would stay set for whatever is drawn next.
  painter.SetClip({0, 0, static_cast<float>(painter.Width()), static_cast<float>(painter.Height())});
}

Vector3 Camera::WorldToViewport(Vector3 point) const {
  const Rect pixels = PixelRect();
  const Vector3 seen = Owner().Transform().ToLocal(point);
  // The width follows from the shape of the rectangle: 200 x 100 pixels and a HalfHeight of 5 give
  // 10, so a local x of 10 lands on 1, the right edge.
  const float halfWidth = HalfHeight * pixels.Width / pixels.Height;
  return {.5f + seen.X / halfWidth / 2, .5f + seen.Y / HalfHeight / 2, seen.Z};
}

Vector3 Camera::ScreenToWorld(Vector3 point) const {
  const Rect pixels = PixelRect();
  // Units for each pixel: with 100 pixels and a HalfHeight of 5 it is .1, so 30 pixels right of
  // the centre are 3 units.
  const float unit = 2 * HalfHeight / pixels.Height;
  const Vector2 seen = (point.Flat() - pixels.Center()) * unit;
  return Owner().Transform().ToWorld({seen.X, seen.Y, point.Z});
}

}  // namespace Lumen
