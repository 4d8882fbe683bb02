/*
 * Declares an asset manager that needs no downloads. Lookups of single assets end in Find, which
 * asks the bundle service; requests for bundles share two methods that return finished tokens; and
 * much of the remaining interface stores a setting or has nothing to do.
 */
#pragma once

#include "games/assets/ISmartAssetManagerApi.h"

namespace Veltro {

// Naming the class is enough here, as the header only passes and keeps a handle to it. Code that
// calls the service needs its full header.
class IAssetBundlesService;

// Takes all assets from the packaged bundles. These are always open, so every request for bundles is done at
// once and nothing is ever unloaded.
class VerySmartAssetManagerApi final : public ISmartAssetManagerApi {
 public:
  // The manager keeps a handle to the service and uses it unchecked in Find, so the service must
  // still be there whenever an asset is asked for.
  explicit VerySmartAssetManagerApi(Lumen::Handle<IAssetBundlesService> bundles)
      : bundles_(std::move(bundles)) {}

  void CompleteReboot() override;
  void ProcessBundlesBatch(const std::string& ownerId, Ref<IBundlesLoadTokenReader>& load,
                           Ref<IBundlesDownloadTokenReader>& download) override;

  // Kept for those who ask for it: lookups go to the bundle service by path and don't use this
  // location.
  const std::string& AssetsLocation() const override { return assetsLocation_; }
  void SetAssetsLocation(std::string location) override { assetsLocation_ = std::move(location); }

  // Answers without looking, so a missing asset shows only when it is loaded and the result is
  // empty.
  bool AssetExists(std::string_view) const override { return true; }
  Ref<Promise<std::vector<Ref<Lumen::Asset>>>> GetAssets(const Names& paths) const override;
  std::vector<Ref<Lumen::Asset>> GetAssetsSync(const Names&) const override { return {}; }
  void UpdateAssetsVersion(const std::string&) override {}
  void UnloadAssets(const Names&) override {}

  Ref<Promise<std::vector<SceneToken>>> LoadScene(const std::string& path, bool additive) override;
  void LoadSceneSync(const std::string&, bool) override {}

  bool PackageBundlesIntoSingleFile() const override { return packageBundlesIntoSingleFile_; }
  void SetPackageBundlesIntoSingleFile(bool on) override { packageBundlesIntoSingleFile_ = on; }

  Ref<IBundlesDownloadTokenReader> DownloadBundles(const Names& uids) override;
  Ref<IBundlesLoadTokenReader> LoadBundles(const Names& uids, bool failIfNotDownloaded) override;
  std::map<std::string, BundleStatus> GetBundleStatuses(const Names& uids) const override;
  // Tokens are complete when they are handed out, so there is never a download or load under way
  // to cancel.
  void CancelBundlesDownload(const Names&) override {}
  void CancelBundlesLoad(const Names&) override {}
  void UnloadBundles(const Names&) override {}
  void ValidateOrRecreateManifestFileAndCaches() override {}
  void ClearDownloadedAndDiskCache() override {}

  void StartProfiler(const std::string&) override {}
  void StopProfiler() override {}

  Names GetAllDownloadedExternalBundleURLs() const override { return {}; }
  // External bundles take the same way as the others, so a change to DownloadBundles or
  // LoadBundles affects them too.
  Ref<IBundlesDownloadTokenReader> DownloadExternalBundles(const Names& urls) override {
    return DownloadBundles(urls);
  }
  Ref<IBundlesLoadTokenReader> LoadExternalBundles(const Names& urls) override {
    // LoadBundles ignores the flag in this class, so passing false has no effect on the result.
    return LoadBundles(urls, false);
  }
  void UnloadExternalBundles(const Names&) override {}
  void DeleteExternalBundles(const Names&) override {}

 private:
  // Private here, so code outside the class reaches it only through the base class.
  Ref<Lumen::Asset> Find(std::string_view path, const std::type_info& type) const override;

  Lumen::Handle<IAssetBundlesService> bundles_;
  std::string assetsLocation_;
  bool packageBundlesIntoSingleFile_ = false;
};

}  // namespace Veltro
