#pragma once

#include <unordered_map>

#include "framework/mvp/Model.h"
#include "games/assets/IAssetBundlesService.h"

namespace Veltro {

namespace Downloader {
class IDownloader;
}

// Opens the packaged bundles when it is made, since the first models need their assets.
class AssetBundlesService final : public Model, public virtual IAssetBundlesService {
 public:
  explicit AssetBundlesService(Ref<Downloader::IDownloader> downloader);

  Lumen::Handle<AssetBundleReference> LoadEmbeddedAssetBundle(const std::string& path,
                                                              bool immediately) override;
  Lumen::Handle<AssetBundleReference> RequestAssetBundle(const std::string& group,
                                                         const std::string& url) override;
  void DeleteOldAssetBundles(const std::string& group, const std::vector<std::string>& urlsToKeep) override;

  using IAssetBundlesService::GetAsset;
  Ref<Lumen::Asset> GetAsset(std::string_view path, const std::type_info& type) const override;

  // Forgets what it has downloaded. Assets that somebody uses stay alive.
  void Reset() override;

 private:
  void WhenEmbeddedLoaded(const Lumen::Handle<AssetBundleReference>& reference);

  Ref<Downloader::IDownloader> downloader_;
  std::unordered_map<std::string, Ref<AssetBundleReference>> cachedAssetBundles_;  // by URL
  std::unordered_map<std::string, Ref<Lumen::Bundle>> assetToAssetBundleMap_;      // by the asset's path
};

namespace AssetBundlesServiceNorvikExtension {

Lumen::Handle<AssetBundleReference> LoadMainBundle(IAssetBundlesService& service, bool immediately);

}  // namespace AssetBundlesServiceNorvikExtension
}  // namespace Veltro
