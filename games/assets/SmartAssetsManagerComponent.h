#pragma once

#include "framework/mvp/IModelLocator.h"
#include "games/assets/ISmartAssetManagerApi.h"
#include "lumen/scene/Component.h"

namespace Veltro {

// Owns the scene's asset manager.
class SmartAssetsManagerComponent : public Lumen::Component, public IAssetManagerComponent {
 public:
  Lumen::Handle<IModelLocator> ModelLocator;

  const Ref<ISmartAssetManagerApi>& Api();
  IStateAssets& StateAssets() override { return *Api(); }

 private:
  Ref<ISmartAssetManagerApi> smartAssetManagerApi_;  // made when first asked for
};

// Puts screens into the scene with the help of its asset manager.
class AssetsManagementAssetsProvider : public Tracked, public IAssetsProvider {
 public:
  Ref<Promise<Lumen::Handle<Lumen::Object>>> GetAssetInstanceAsync(
      const AssetReference& reference, const Lumen::Handle<Lumen::Object>& parent) override;

 private:
  Ref<ISmartAssetManagerApi> assetManager_;
};

}  // namespace Veltro
