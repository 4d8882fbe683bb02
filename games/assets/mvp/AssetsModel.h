#pragma once

#include "framework/mvp/Model.h"
#include "games/assets/mvp/IAssetsModel.h"
#include "lumen/drawing/Texture.h"

namespace Veltro {

struct InitData;

namespace Mvp {

class AssetsModel final : public Model, public virtual IAssetsModel {
 public:
  using Names = ISmartAssetManagerApi::Names;

  void Initialize() override;

  // Before the model is initialised; otherwise it makes one.
  void SetAssetLoader(Ref<AssetLoader> loader) { assetLoader_ = std::move(loader); }

  // The session start tells them.
  const std::string& AssetsDownloadUrl() const { return assetsDownloadUrl_; }
  const std::string& AssetsBundleRootUrl() const { return assetsBundleRootUrl_; }
  const std::string& AssetsBundleVersion() const { return assetsBundleVersion_; }

  Ref<Promise<>> ConfigureAssetBundles() override;
  bool IsDownloadRequired(const Ref<IBundlesDownloadTokenReader>& token) const override;
  Ref<Promise<>> DownloadAssetBundles(const Ref<IBundlesDownloadTokenReader>& token) override;
  Ref<Promise<>> LoadAssetBundles(const Ref<IBundlesLoadTokenReader>& token) override;
  void LoadScene(const std::string& name) override;
  void UnloadScene(const std::string& name) override;

  // Of bundles that stand somewhere else. False when there is nothing to download.
  bool TryDownloadExternalAssetBundles(const Names& urls, Ref<Promise<>>& download);
  Ref<Promise<>> LoadExternalAssetBundles(const Names& urls);
  void UnloadExternalAssetBundles(const Names& urls);
  using IAssetsModel::LoadFromBundle;
  template <class T>
  auto LoadFromBundle(std::string_view path, std::string_view /*bundleUrl*/) {
    return Api().template GetAsset<T>(path);  // the manager knows by the path alone
  }

  Ref<Promise<Ref<Lumen::Texture>>> DownloadImageWithUrl(const Text& url);

 private:
  const AssetLoader& Loader() const override { return *assetLoader_; }
  ISmartAssetManagerApi& Api();
  void OnInitData(const Ref<const InitData>& data);

  Ref<AssetLoader> assetLoader_;
  Lumen::Handle<SmartAssetsManagerComponent> assetsManager_;
  std::string assetsDownloadUrl_, assetsBundleRootUrl_, assetsBundleVersion_;
};

}  // namespace Mvp
}  // namespace Veltro
