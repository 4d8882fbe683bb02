#pragma once

#include "framework/mvp/IModelLocator.h"
#include "games/assets/BundleTokens.h"
#include "games/assets/mvp/AssetLoader.h"

namespace Veltro::Mvp {

// Assets, bundles and scenes through the asset manager, for screens that load bundles themselves. The app's
// own assets come from Norvik::IAssetsModel.
class IAssetsModel : public virtual IModel {
 public:
  // Of an object's template a new instance: LoadFromCache<Lumen::Object>(path).
  template <class T>
  auto LoadFromCache(std::string_view path) const {
    return Loader().LoadImmediately<T>(path);
  }
  template <class T>
  bool TryLoadFromCache(std::string_view path, auto& asset) const {
    asset = nullptr;
    if (AssetExists(path)) asset = LoadFromCache<T>(path);
    return static_cast<bool>(asset);
  }

  virtual Ref<Promise<>> ConfigureAssetBundles() = 0;
  virtual bool IsDownloadRequired(const Ref<IBundlesDownloadTokenReader>& token) const = 0;
  virtual Ref<Promise<>> DownloadAssetBundles(const Ref<IBundlesDownloadTokenReader>& token) = 0;
  virtual Ref<Promise<>> LoadAssetBundles(const Ref<IBundlesLoadTokenReader>& token) = 0;

  template <class T>
  auto LoadFromBundle(std::string_view path) const {
    return Loader().Load<T>(path);
  }

  virtual void LoadScene(const std::string& name) = 0;  // beside those that are loaded
  virtual void UnloadScene(const std::string& name) = 0;
  bool AssetExists(std::string_view path) const { return Loader().AssetExists(path); }

 protected:
  virtual const AssetLoader& Loader() const = 0;
};

}  // namespace Veltro::Mvp
