/*
 * Listens for the game model's Destroyed event, then unloads the scene called SceneName and sets
 * SceneLoaded to false. Dispose stops listening, unless the model has gone first.
 */
#include "framework/app/watchers/GameSceneWatcher.h"

#include "base/Classes.h"
#include "games/kit/host/IPavexModel.h"
#include "lumen/scene/World.h"

namespace Veltro {

DESCRIBE(GameSceneWatcher, (WatcherBehaviour), (SceneName))

void GameSceneWatcher::Initialize() {
  games_ = Get<IPavexModel>();
  games_->Destroyed.Add(this, &GameSceneWatcher::UnloadScene);
}

void GameSceneWatcher::Dispose() {
  if (games_) games_->Destroyed.Remove(this, &GameSceneWatcher::UnloadScene);
}

void GameSceneWatcher::UnloadScene(const Ref<IDestroyedPayload>&) {
  Lumen::World::Unload(SceneName);
  games_->SceneLoaded().Set(false);
}

}  // namespace Veltro
