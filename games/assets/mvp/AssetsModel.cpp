/*
 * Works out where a session's asset bundles come from, and turns the tokens of downloads and loads
 * into promises of success or failure. Initialize subscribes to the init data, OnInitData derives
 * the address and version from it, and ConfigureAssetBundles hands both to the asset manager.
 * Configure therefore belongs after the init data and before the downloads that depend on it.
 */
#include "games/assets/mvp/AssetsModel.h"

#include "backend/routing/DataRouterService.h"
#include "contracts/configuration/SessionSettings.h"
#include "contracts/session/InitData.h"
#include "core/bundles/LumenWrapper.h"
#include "core/log/Log.h"
#include "core/promises/PromiseFactory.h"
#include "core/promises/PromiseWrapper.h"
#include "core/routines/DiskUtility.h"
#include "games/assets/SmartAssetsManagerComponent.h"
#include "games/packages/PackageErrors.h"
#include "games/packages/pictures/DownloadImageModel.h"
#include "lumen/device/App.h"
#include "lumen/scene/World.h"
#include "platform/context/IVeltroContext.h"

namespace Veltro::Mvp {
namespace {

// The token's promise carries the list of items, and the wrapper turns it into one without a
// value. The token is used unchecked, so it must not be null.
template <class Token>
Ref<Promise<>> OutcomeOf(const Ref<Token>& token) {
  return PromiseWrapper<typename Token::Items>::Make(token->Promise());
}

}  // namespace

void AssetsModel::Initialize() {
  // A loader that is already set is kept, so calling this again doesn't replace it.
  if (!assetLoader_) assetLoader_ = MakeRef<AssetLoader>();
  VeltroContext()->Router()->Subscribe<IInitData>(this, &AssetsModel::OnInitData);
}

void AssetsModel::OnInitData(const Ref<IInitData>& data) {
  // Init data without this part leaves the earlier address and version as they were.
  if (!data->AssetsConfiguration) return;
  const IAssetsConfiguration& assets = *data->AssetsConfiguration;
  assetsBundleRootUrl_ = assets.AssetBundleRoot.value_or("");
  assetsBundleVersion_ = assets.OverrideAssetBundle.value_or("");
  // A version given by the configuration wins. Otherwise it is built from the app and the
  // platform: version "2.0" and manifest name "Android" would give "2.0_Android".
  if (assetsBundleVersion_.empty()) {
    const Text platform = Brum::Utilities::LumenWrappers::LumenWrapper().GetManifestName({});
    assetsBundleVersion_ = Format("{0}_{1}", Lumen::App::About().Version, platform);
  }
  // Needs the final version, so it comes after the fallback above. Root "R" and version "V" give
  // "R/V/".
  assetsDownloadUrl_ = Format("{0}/{1}/", assetsBundleRootUrl_, assetsBundleVersion_);
}

ISmartAssetManagerApi& AssetsModel::Api() {
  // The component is searched for on first use and then kept, so it must be in the scene by that
  // time.
  if (!assetsManager_) assetsManager_ = Lumen::World::Find<SmartAssetsManagerComponent>();
  return *assetsManager_->Api();
}

Ref<Promise<>> AssetsModel::ConfigureAssetBundles() {
  // Until init data has supplied an address, the manager keeps the location it has.
  if (!assetsDownloadUrl_.empty()) Api().SetAssetsLocation(assetsDownloadUrl_);
  Api().UpdateAssetsVersion(assetsBundleVersion_);
  return PromiseUtil::CreateSuccessfulPromise();
}

bool AssetsModel::IsDownloadRequired(const Ref<IBundlesDownloadTokenReader>& token) const {
  // No token means that there is nothing to download. With a token, every phase other than
  // Completed counts as required.
  return token && token->State().Phase != AsyncTokenLifecyclePhase::Completed;
}

Ref<Promise<>> AssetsModel::DownloadAssetBundles(const Ref<IBundlesDownloadTokenReader>& token) {
  // Checked first, so a full device fails with its own error whatever the state of the token.
  if (DiskUtility::Instance().IsOutOfSpace()) {
    return PromiseUtil::CreateFailedPromise(MakeFailure<AssetException>(GameAssetError::DeviceStorageFull));
  }
  Log::Debug(this, "DownloadAssetBundles From: {0}", Api().AssetsLocation());
  // Unlike LoadAssetBundles this needs a token; IsDownloadRequired is false without one and can be
  // asked beforehand.
  return OutcomeOf(token);
}

Ref<Promise<>> AssetsModel::LoadAssetBundles(const Ref<IBundlesLoadTokenReader>& token) {
  // Without a token there is nothing to load, which counts as success.
  return token ? OutcomeOf(token) : PromiseUtil::CreateSuccessfulPromise();
}

// Scenes go through the world and not through the asset manager, since VerySmartAssetManagerApi
// fails each LoadScene.
void AssetsModel::LoadScene(const std::string& name) { Lumen::World::LoadBeside(name); }
void AssetsModel::UnloadScene(const std::string& name) { Lumen::World::Unload(name); }

bool AssetsModel::TryDownloadExternalAssetBundles(const Names& urls, Ref<Promise<>>& download) {
  // False comes with a failed promise here, whereas below it means that the bundles are already
  // complete. Callers have to look at the promise to tell the two apart.
  if (urls.empty()) {
    download = PromiseFactory::CreateFailedPromise("No urls provided for download");
    return false;
  }
  const auto token = Api().DownloadExternalBundles(urls);
  download = OutcomeOf(token);
  return IsDownloadRequired(token);
}

Ref<Promise<>> AssetsModel::LoadExternalAssetBundles(const Names& urls) {
  return OutcomeOf(Api().LoadExternalBundles(urls));
}

void AssetsModel::UnloadExternalAssetBundles(const Names& urls) { Api().UnloadExternalBundles(urls); }

Ref<Promise<Ref<Lumen::Texture>>> AssetsModel::DownloadImageWithUrl(const Text& url) {
  return Get<IDownloadImageModel>()->DownloadImageWithUrl(url);
}

}  // namespace Veltro::Mvp
