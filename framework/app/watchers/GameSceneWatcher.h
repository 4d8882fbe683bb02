#pragma once

#include "framework/app/watchers/WatcherBehaviour.h"

namespace Veltro {

class IPavexModel;
struct DestroyedPayload;

// Takes a game's scene away when the game has gone.
class GameSceneWatcher : public WatcherBehaviour {
 public:
  std::string SceneName = "GameScene";

 protected:
  void Initialize() override;
  void Dispose() override;

 private:
  void UnloadScene(const Ref<const DestroyedPayload>&);

  Lumen::Handle<IPavexModel> games_;
};

}  // namespace Veltro
