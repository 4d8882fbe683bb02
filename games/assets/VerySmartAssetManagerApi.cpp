/*
 * Answers requests for bundles with tokens that are already complete, and passes lookups of assets
 * on to the bundle service. Promises are settled before they are returned, so callers may attach
 * their handlers afterwards and still get the outcome.
 */
#include "games/assets/VerySmartAssetManagerApi.h"

#include "core/log/Log.h"
#include "games/assets/IAssetBundlesService.h"

namespace Veltro {
namespace {

template <class Token>
Ref<Token> Completed() {
  const auto token = MakeRef<Token>();
  // The item goes in before completion is reported, so that whoever reads the promise finds one
  // bundle in the list and not an empty one.
  token->SetItemBeingLoaded(MakeRef<IAssetBundleDeclarationInfoReader>());
  token->ReportItemLoadComplete();
  return token;
}

}  // namespace

void VerySmartAssetManagerApi::CompleteReboot() { Log::Info(this, "CompleteReboot"); }

void VerySmartAssetManagerApi::ProcessBundlesBatch(const std::string&, Ref<IBundlesLoadTokenReader>& load,
                                                   Ref<IBundlesDownloadTokenReader>& download) {
  // Whatever the caller's references held is replaced. The batch's name plays no part, so each
  // batch gets the same kind of finished tokens.
  load = LoadBundles({}, false);
  download = DownloadBundles({});
}

Ref<Promise<std::vector<Ref<Lumen::Asset>>>> VerySmartAssetManagerApi::GetAssets(const Names&) const {
  const auto promise = MakeRef<Promise<std::vector<Ref<Lumen::Asset>>>>();
  promise->Dispatch({});
  return promise;
}

Ref<Promise<std::vector<SceneToken>>> VerySmartAssetManagerApi::LoadScene(const std::string& path, bool) {
  const auto promise = MakeRef<Promise<std::vector<SceneToken>>>();
  // The path becomes the one name in the failure's list of scenes, which its message prints in
  // braces before the reason.
  promise->ReportFail(MakeFailure<ScenesLoadException>("Bundles hold no scenes", Names{path}));
  return promise;
}

Ref<IBundlesDownloadTokenReader> VerySmartAssetManagerApi::DownloadBundles(const Names&) {
  return Completed<BundlesDownloadToken>();
}

Ref<IBundlesLoadTokenReader> VerySmartAssetManagerApi::LoadBundles(const Names&, bool) {
  return Completed<BundlesLoadToken>();
}

std::map<std::string, BundleStatus> VerySmartAssetManagerApi::GetBundleStatuses(const Names&) const {
  // One entry comes back whichever uids were asked for, under the uid of a freshly made
  // declaration.
  return {{AssetBundleDeclarationInfo().Uid, BundleStatus::DownloadCompleted}};
}

Ref<Lumen::Asset> VerySmartAssetManagerApi::Find(std::string_view path, const std::type_info& type) const {
  auto asset = bundles_->GetAsset(path, type);
  // The null still goes back to the caller, so a missing asset is a warning here and not an
  // exception.
  if (!asset) Log::Warn(this, "Unable to instantiate asset (asset unknown): {0}", path);
  return asset;
}

}  // namespace Veltro
