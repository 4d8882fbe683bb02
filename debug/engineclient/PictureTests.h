#pragma once

#include <cstddef>
#include <cstdint>
#include <string>
#include <vector>

#include "games/engineclient/packs/MaterialsFactory.h"
#include "lumen/drawing/MeshRenderer.h"
#include "lumen/scene/Component.h"

// What shows the pictures of a pack one by one.
namespace Veltro {

class BasicTextureTest final : public Lumen::Component {
 public:
  Lumen::Handle<MaterialsFactory> Materials;

  // A rectangle in the scene, around that place. It is hidden until it shows a picture.
  static Lumen::Handle<Lumen::MeshRenderer> CreateTestSurface(std::string name, float x, float y, float width,
                                                              float height);
  // The picture, or a part of it. Those of games have their first row on top.
  static void Show(Lumen::MeshRenderer& surface, const Ref<Lumen::Texture>& picture,
                   const Lumen::Rect& part = {0, 0, 1, 1});

 private:
  void WhenStarted() override;
  void WhenDebugGui() override;

  void ChangeTexture(int direction);

  Lumen::Handle<Lumen::MeshRenderer> surface_;
  std::size_t activeTexture_ = 0;
};

class ImageSequenceTest final : public Lumen::Component {
 public:
  Lumen::Handle<MaterialsFactory> Materials;

 private:
  void WhenStarted() override;
  void EachFrame() override;
  void WhenDebugGui() override;

  void StartNextSequence();

  Lumen::Handle<Lumen::MeshRenderer> surface_;
  std::size_t active_ = 0;  // among all materials
  Ref<ImageSequence> sequence_;
  std::uint32_t frame_ = 0;
  double frameTimer_ = 0;
};

class VideoTextureTest final : public Lumen::Component {
 public:
  Lumen::Handle<MaterialsFactory> Materials;

  void Play(const Ref<VideoTextureMaterial>& video);

 private:
  void WhenStarted() override;
  void EachFrame() override;
  void WhenDebugGui() override;

  void ChangeVideo(int direction);

  Lumen::Handle<Lumen::MeshRenderer> surface_;
  std::vector<std::uint32_t> videos_;
  std::size_t currentVideo_ = 0;
  Ref<VideoTextureMaterial> video_;  // that plays
  std::int32_t frame_ = -1;
  double frameTimer_ = 0;
};

}  // namespace Veltro
