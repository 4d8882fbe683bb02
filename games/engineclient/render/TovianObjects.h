#pragma once

#include <cstdint>

#include "lumen/scene/Component.h"
#include "lumen/scene/Object.h"

namespace Veltro {

struct Sprite2dCommand;
struct Text2dCommand;
struct UpdateMaskCommand;
struct SoundCommand;

// What the page has drawn, by the numbers of its elements. Whatever a message doesn't name is hidden.
class TovianObjects final : public Lumen::Component {
 public:
  static constexpr int TOVIAN_RENDERING_LAYER = 16;

  static Lumen::Handle<TovianObjects> Instance();

  void Init();  // for a game
  const Lumen::Handle<Lumen::Object>& RootGameObject() const;
  const Lumen::Handle<Lumen::Object>& MaskRoot() const;

  // Around the commands of each message.
  void BeginFrame();
  void EndFrame();
  void ProcessSpriteCommand(Sprite2dCommand& command);
  void ProcessText2dCommand(Text2dCommand& command);
  void ProcessUpdateMaskCommand(const UpdateMaskCommand& command);
  void ProcessSoundCommand(const SoundCommand& command);

  void UnloadObjectsReferencingMaterialId(std::uint32_t hash);
  void SetFastReloadPending();
  void CleanUp();
};

}  // namespace Veltro
