/*
 * The interface through which the app gets assets, opens scenes and manages bundles. The templates
 * turn an untyped lookup into a typed one: each goes through Find, which the implementing class
 * supplies, and casts what it gets. GetAsset is the same lookup wrapped in a promise. Work on
 * bundles is followed through the tokens returned.
 */
#pragma once

#include <map>

#include "framework/statemachine/IAssetsProvider.h"
#include "games/assets/BundleTokens.h"
#include "lumen/assets/Template.h"

namespace Veltro {

// The app's asset manager. Bundles are named by the Uid of their declaration, external ones by their URL.
class ISmartAssetManagerApi : public IStateAssets {
 public:
  using Names = std::vector<std::string>;

  // Where bundles are downloaded from.
  virtual const std::string& AssetsLocation() const = 0;
  virtual void SetAssetsLocation(std::string location) = 0;

  virtual bool AssetExists(std::string_view path) const = 0;

  // Of an object's template a new instance: GetAsset<Lumen::Object>(path). Every other asset is shared. None,
  // with a warning, where there is no such asset.
  template <class T>
  auto GetAsset(std::string_view path) const {
    // The lookup runs at once, so the promise is settled before the caller gets it. A missing
    // asset is dispatched as an empty value, not reported as a failure.
    auto asset = GetAssetSync<T>(path);
    const auto promise = MakeRef<Promise<decltype(asset)>>();
    promise->Dispatch(std::move(asset));
    return promise;
  }
  // An asset of another type than T comes out of the cast as none.
  template <std::derived_from<Lumen::Asset> T>
  Ref<T> GetAssetSync(std::string_view path) const {
    return dynamic_pointer_cast<T>(Find(path, typeid(T)));
  }
  // Chosen for Lumen::Object itself, not for types derived from it. The result is a Handle to a
  // new instance instead of a shared Ref, which is why GetAsset deduces its promise's type.
  template <std::same_as<Lumen::Object> T>
  Lumen::Handle<T> GetAssetSync(std::string_view path) const {
    const auto original = GetAssetSync<Lumen::Template>(path);
    return original ? Lumen::Instantiate(original) : nullptr;
  }
  // These come back as plain assets, without the cast to a wanted type that GetAssetSync does.
  virtual Ref<Promise<std::vector<Ref<Lumen::Asset>>>> GetAssets(const Names& paths) const = 0;
  virtual std::vector<Ref<Lumen::Asset>> GetAssetsSync(const Names& paths) const = 0;
  virtual void UpdateAssetsVersion(const std::string& version) = 0;
  virtual void UnloadAssets(const Names& paths) = 0;

  virtual Ref<Promise<std::vector<SceneToken>>> LoadScene(const std::string& path, bool additive) = 0;
  virtual void LoadSceneSync(const std::string& path, bool additive) = 0;

  virtual bool PackageBundlesIntoSingleFile() const = 0;
  virtual void SetPackageBundlesIntoSingleFile(bool on) = 0;

  // The token can only be read by the caller; stopping the work goes through
  // CancelBundlesDownload, by Uid.
  virtual Ref<IBundlesDownloadTokenReader> DownloadBundles(const Names& uids) = 0;
  virtual Ref<IBundlesLoadTokenReader> LoadBundles(const Names& uids, bool failIfNotDownloaded) = 0;
  virtual std::map<std::string, BundleStatus> GetBundleStatuses(const Names& uids) const = 0;
  virtual void CancelBundlesDownload(const Names& uids) = 0;
  virtual void CancelBundlesLoad(const Names& uids) = 0;
  virtual void UnloadBundles(const Names& uids) = 0;
  virtual void ValidateOrRecreateManifestFileAndCaches() = 0;
  virtual void ClearDownloadedAndDiskCache() = 0;

  virtual void StartProfiler(const std::string& url) = 0;
  virtual void StopProfiler() = 0;

  virtual Names GetAllDownloadedExternalBundleURLs() const = 0;
  virtual Ref<IBundlesDownloadTokenReader> DownloadExternalBundles(const Names& urls) = 0;
  virtual Ref<IBundlesLoadTokenReader> LoadExternalBundles(const Names& urls) = 0;
  virtual void UnloadExternalBundles(const Names& urls) = 0;
  virtual void DeleteExternalBundles(const Names& urls) = 0;

 protected:
  // Protected, so that callers use the typed templates. It may return none or an asset of another
  // type, as GetAssetSync handles both.
  virtual Ref<Lumen::Asset> Find(std::string_view path, const std::type_info& type) const = 0;
};

}  // namespace Veltro
