/*
 * Works out which part of the viewport shows through masks. UpdateMask keeps a rectangle as the
 * page gives it; GetDimensions turns it into fractions of the viewport when asked, with the root
 * and camera of that moment. A group intersects those of its masks, and takes both its clip and
 * its hash from the result.
 */
#include "games/engineclient/render/MaskGroup.h"

#include <functional>
#include <string_view>
#include <utility>

#include "games/engineclient/render/RenderCommands.h"
#include "games/engineclient/render/TovianCamera.h"
#include "games/engineclient/render/TovianObjects.h"
#include "lumen/scene/Transform.h"

namespace Veltro {

using Lumen::Rect;
using Lumen::Vector2;

bool MaskInstance::IsNamedBy(const MaskInfo& info) const {
  // One common bit is enough: the bits 0b0110 name the planes 0b0010 and 0b0100.
  return material_.RootElementId == info.MaskRootId && material_.Bank == info.MaskBank &&
         (material_.BitPlane & info.MaskBits) != 0;
}

void MaskInstance::UpdateMask(const UpdateMaskCommand& command) {
  // Vertex 2 gives the width and vertex 0 the height: 420 with a scale of 2 is 840 wide.
  area_ = {command.X, command.Y, command.Vertices[2].X * command.ScaleX,
           command.Vertices[0].Y * command.ScaleY};
}

std::optional<Rect> MaskInstance::GetDimensions() const {
  const auto& root = TovianObjects::Instance()->MaskRoot();
  if (!area_ || !root) return std::nullopt;
  const Lumen::Camera& camera = *TovianCamera::Instance()->Camera;
  const Vector2 low = camera.WorldToViewport(root->Transform().ToWorld(area_->Min())).Flat();
  const Vector2 high = camera.WorldToViewport(root->Transform().ToWorld(area_->Max())).Flat();
  return Rect{low.X, low.Y, high.X - low.X, high.Y - low.Y};
}

MaskInstanceGroup::MaskInstanceGroup(const MaskInfo& info, std::vector<Ref<MaskInstance>> masks)
    : info_(info), masks_(std::move(masks)) {}

Rect MaskInstanceGroup::GetDimensions() const {
  // It begins with the whole viewport, from which a mask without a place takes nothing away.
  Rect shown{0, 0, 1, 1};
  for (const auto& mask : masks_) {
    if (const auto dimensions = mask->GetDimensions()) shown = Intersection(*dimensions, shown);
  }
  return shown;
}

MaterialPropertyBlock MaskInstanceGroup::GetMaterialPropertyBlock(const Lumen::Color& color) {
  return {GetDimensions(), color};
}

// Of what remains visible, so that it also changes with the camera.
std::int32_t MaskInstanceGroup::GetInternalHash() {
  const Rect shown = GetDimensions();
  const std::string_view bytes(reinterpret_cast<const char*>(&shown), sizeof(shown));
  // Fit for comparing within one run of the program; std::hash promises no more.
  return static_cast<std::int32_t>(std::hash<std::string_view>()(bytes));
}

MaterialPropertyBlock NullMaskInstance::GetMaterialPropertyBlock(const Lumen::Color& color) {
  return {{0, 0, 1, 1}, color};
}

}  // namespace Veltro
