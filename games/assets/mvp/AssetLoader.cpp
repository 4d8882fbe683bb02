/*
 * Finds the scene's asset manager component once, on construction, and asks it for the manager at
 * each call.
 */
#include "games/assets/mvp/AssetLoader.h"

#include "games/assets/SmartAssetsManagerComponent.h"
#include "lumen/scene/World.h"

namespace Veltro::Mvp {

AssetLoader::AssetLoader() : component_(Lumen::World::Find<SmartAssetsManagerComponent>()) {}

const ISmartAssetManagerApi& AssetLoader::Api() const { return *component_->Api(); }

}  // namespace Veltro::Mvp
