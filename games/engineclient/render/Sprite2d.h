#pragma once

#include <cstdint>

#include "games/engineclient/packs/ImageSequence.h"
#include "games/engineclient/packs/VideoTextureMaterial.h"
#include "games/engineclient/render/BasePoolable.h"
#include "games/engineclient/render/RenderCommands.h"

namespace Veltro {

class MaterialsFactory;

// A picture, or a frame of an image sequence or a video. Its size and its part of the texture stay those of
// its first command.
class Sprite2d final : public BasePoolable {
 public:
  Sprite2d(const Sprite2dCommand& command, const Lumen::Handle<Lumen::Object>& root);
  ~Sprite2d() override { StopAnimation(); }

  void Update(const Sprite2dCommand& command, const MaterialsFactory& catalogue);

  const std::uint32_t TextureHash;

 private:
  void PoolAction() override;

  // False: the catalogue doesn't have it yet.
  bool ShowTexture(std::uint32_t hash, const MaterialsFactory& catalogue);
  // False: nothing can be shown for the frame.
  bool Animate(const Sprite2dCommand& command, const MaterialsFactory& catalogue);
  bool ShowFrameOfSequence(std::uint32_t frame, const MaterialsFactory& catalogue);
  void ShowFrameOfVideo(std::uint32_t frame);
  void StopAnimation();
  void Show(const Ref<Lumen::Texture>& texture, const Lumen::Rect& part);

  const Lumen::Vector2 size_;
  const Lumen::Rect uvs_;
  bool awaitingTexture_ = true;

  std::uint32_t animationHash_ = 0;
  Ref<ImageSequence> currentImageSequence_;
  Ref<VideoTextureMaterial> currentVideoTextureMaterial_;
  std::int64_t currentFrame_ = -1;  // of the sequence
};

}  // namespace Veltro
