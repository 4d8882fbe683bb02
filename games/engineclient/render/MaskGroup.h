#pragma once

#include <cstdint>
#include <optional>
#include <vector>

#include "base/Ref.h"
#include "games/engineclient/render/MaskManager.h"

namespace Veltro {

// One mask, where the page has moved it to.
class MaskInstance final {
 public:
  explicit MaskInstance(const MaskMaterial& material) : material_(material) {}

  std::uint32_t Hash() const { return material_.Hash; }
  bool IsNamedBy(const MaskInfo& info) const;

  void UpdateMask(const UpdateMaskCommand& command);
  // In fractions of the camera's viewport. None before its first update, and once its game has ended.
  std::optional<Lumen::Rect> GetDimensions() const;

 private:
  const MaskMaterial material_;
  std::optional<Lumen::Rect> area_;  // below the root of all masks
};

// Several masks that something is drawn through at once.
class MaskInstanceGroup final : public IMaskInstance {
 public:
  MaskInstanceGroup(const MaskInfo& info, std::vector<Ref<MaskInstance>> masks);

  const MaskInfo& Info() const { return info_; }

  MaterialPropertyBlock GetMaterialPropertyBlock(const Lumen::Color& color) override;
  std::int32_t GetInternalHash() override;

 private:
  Lumen::Rect GetDimensions() const;

  const MaskInfo info_;
  const std::vector<Ref<MaskInstance>> masks_;
};

// The whole viewport.
class NullMaskInstance final : public IMaskInstance {
 public:
  MaterialPropertyBlock GetMaterialPropertyBlock(const Lumen::Color& color) override;
  std::int32_t GetInternalHash() override { return 0; }
};

}  // namespace Veltro
