#pragma once

#include <cstdint>
#include <unordered_map>

#include "games/engineclient/render/Sprite2d.h"
#include "games/engineclient/render/Text2d.h"
#include "lumen/scene/Component.h"
#include "lumen/scene/Object.h"

namespace Veltro {

// What the page has drawn, by the numbers of its elements. Whatever a message doesn't name is hidden.
class TovianObjects final : public Lumen::Component {
 public:
  static constexpr int TOVIAN_RENDERING_LAYER = 16;

  static Lumen::Handle<TovianObjects> Instance();

  // For a game. What the one before has drawn goes, unless only its page begins anew.
  void Init();
  const Lumen::Handle<Lumen::Object>& RootGameObject() const { return root_; }  // none without a game
  const Lumen::Handle<Lumen::Object>& MaskRoot() const { return maskRoot_; }

  // Around the commands of each message.
  void BeginFrame();
  void EndFrame();
  void ProcessSpriteCommand(const Sprite2dCommand& command);
  void ProcessText2dCommand(Text2dCommand& command);
  void ProcessUpdateMaskCommand(const UpdateMaskCommand& command);
  void ProcessSoundCommand(const SoundCommand& command);

  void UnloadObjectsReferencingMaterialId(std::uint32_t hash);
  // The page begins anew. What is drawn stays until its first message.
  void SetFastReloadPending();
  void CleanUp();

  std::unordered_map<std::uint32_t, Sprite2d> Sprite2dObjects;
  std::unordered_map<std::uint32_t, Text2d> Text2dObjects;

 private:
  void WhenCreated() override;

  void SetUpRoots();
  void ForgetObjects();
  MaterialsFactory& Catalogue();

  Lumen::Handle<MaterialsFactory> catalogue_;
  Lumen::Handle<Lumen::Object> root_;
  Lumen::Handle<Lumen::Object> textRoot_;
  Lumen::Handle<Lumen::Object> spriteRoot_;
  Lumen::Handle<Lumen::Object> soundRoot_;
  Lumen::Handle<Lumen::Object> maskRoot_;
  bool fastReloadPending_ = false;
};

}  // namespace Veltro
