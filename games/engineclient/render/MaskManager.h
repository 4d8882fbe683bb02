#pragma once

#include <cstdint>
#include <vector>

#include "base/Ref.h"
#include "games/engineclient/render/MaskInfo.h"
#include "games/engineclient/render/MaskMaterial.h"
#include "lumen/scene/Component.h"
#include "lumen/scene/Values.h"

namespace Veltro {

class MaskInstance;
class MaskInstanceGroup;
struct UpdateMaskCommand;

// How something is drawn by itself, whatever its texture.
struct MaterialPropertyBlock {
  Lumen::Rect MaskDimensions{0, 0, 1, 1};  // nothing shows outside, in fractions of the camera's viewport
  Lumen::Color MainColor;
};

class IMaskInstance {
 public:
  virtual ~IMaskInstance() = default;
  virtual MaterialPropertyBlock GetMaterialPropertyBlock(const Lumen::Color& color) = 0;
  virtual std::int32_t GetInternalHash() = 0;  // changes when the masks have moved
};

// The masks of the game. They are rectangles, and what is drawn through several shows where these overlap.
class MaskManager final : public Lumen::Component {
 public:
  static Lumen::Handle<MaskManager> Instance();

  void LoadMask(const MaskMaterial& material);
  void UpdateMask(const UpdateMaskCommand& command);
  // None where there is no such mask.
  Ref<IMaskInstance> GetMaskInstance(const MaskInfo& info);
  // The whole viewport, with a warning, where there is no such mask.
  MaterialPropertyBlock GetPropertyBlock(MaskInfo& info, const Lumen::Color& color);
  MaterialPropertyBlock GetNullMaskProperties(const Lumen::Color& color);
  void CleanUp();

 protected:
  void WhenCreated() override;

 private:
  Ref<MaskInstanceGroup> GetGroup(const MaskInfo& info);

  std::vector<Ref<MaskInstance>> maskInstances_;
  std::vector<Ref<MaskInstanceGroup>> compositeMaskInstances_;  // those that were asked for
  std::vector<MaskInfo> missing_;                               // those of which a warning has told
};

}  // namespace Veltro
