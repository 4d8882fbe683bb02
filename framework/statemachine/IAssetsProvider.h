#pragma once

#include <string>

#include "core/promises/Promise.h"
#include "framework/statemachine/IStateComponent.h"

namespace Veltro {

struct AssetReference;

// Makes instances of the templates that states show.
class IAssetsProvider {
 public:
  virtual ~IAssetsProvider() = default;
  virtual Ref<Promise<Lumen::Handle<Lumen::Object>>> GetAssetInstanceAsync(
      const AssetReference& reference, const Lumen::Handle<Lumen::Object>& parent) = 0;
};

// What the state machine asks of the asset manager.
class IStateAssets {
 public:
  virtual ~IStateAssets() = default;
  virtual void CompleteReboot() = 0;
  virtual void ProcessBundlesBatch(const std::string& ownerId, Ref<IBundlesLoadTokenReader>& load,
                                   Ref<IBundlesDownloadTokenReader>& download) = 0;
};

// The scene's component that owns the asset manager.
class IAssetManagerComponent {
 public:
  virtual ~IAssetManagerComponent() = default;
  virtual IStateAssets& StateAssets() = 0;
};

}  // namespace Veltro
