#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "core/promises/Promise.h"
#include "framework/mvp/IModelLocator.h"
#include "lumen/assets/Bundle.h"

namespace Veltro {

// A bundle that is open or about to be. The service owns it, and forgets downloaded ones at a reset.
struct AssetBundleReference : Tracked {
  AssetBundleReference(std::string url, bool isPersistent)
      : Url(std::move(url)), IsPersistent(isPersistent) {}

  const std::string Url;    // of a packaged bundle: its path
  const bool IsPersistent;  // packaged ones stay open
  Ref<Lumen::Bundle> AssetBundle;
  Ref<Promise<Lumen::Handle<AssetBundleReference>>> LoadingPromise =
      MakeRef<Promise<Lumen::Handle<AssetBundleReference>>>();
  bool AssetBundleCreateRequest = false;  // its file is being opened, or couldn't be
};

// The app's bundles: those that are packaged with it, and those that it downloads.
class IAssetBundlesService : public virtual IModel {
 public:
  // Raised for a packaged bundle, whose assets can be found now.
  Event<Lumen::Handle<AssetBundleReference>> AssetBundleLoaded;

  virtual Lumen::Handle<AssetBundleReference> LoadEmbeddedAssetBundle(const std::string& path,
                                                                      bool immediately) = 0;

  // Downloads the bundle unless the group has it on the device already. Its assets are found through the
  // reference alone. A request that failed isn't tried again.
  virtual Lumen::Handle<AssetBundleReference> RequestAssetBundle(const std::string& group,
                                                                 const std::string& url) = 0;
  virtual void DeleteOldAssetBundles(const std::string& group,
                                     const std::vector<std::string>& urlsToKeep) = 0;

  // From the packaged bundles, by path in whatever case. None when there is none or it is no T.
  template <std::derived_from<Lumen::Asset> T>
  Ref<T> GetAsset(std::string_view path) const {
    return dynamic_pointer_cast<T>(GetAsset(path, typeid(T)));
  }
  virtual Ref<Lumen::Asset> GetAsset(std::string_view path, const std::type_info& type) const = 0;
};

}  // namespace Veltro
