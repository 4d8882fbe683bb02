#pragma once

#include "games/assets/ISmartAssetManagerApi.h"

namespace Veltro {

class SmartAssetsManagerComponent;

namespace Mvp {

// Asks the asset manager of the scene in which it was made.
class AssetLoader : public Tracked {
 public:
  AssetLoader();

  bool AssetExists(std::string_view path) const { return Api().AssetExists(path); }
  template <class T>
  auto Load(std::string_view path) const {
    return Api().template GetAsset<T>(path);
  }
  template <class T>
  auto LoadImmediately(std::string_view path) const {
    return Api().template GetAssetSync<T>(path);
  }

 private:
  const ISmartAssetManagerApi& Api() const;

  Lumen::Handle<SmartAssetsManagerComponent> component_;
};

}  // namespace Mvp
}  // namespace Veltro
