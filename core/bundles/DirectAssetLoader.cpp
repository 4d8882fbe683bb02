/*
 * Loads one asset out of a bundle and lets go of the bundle right after. A remote bundle comes
 * through the downloader as a stream and is unpacked in a listener; a path is fetched by a web
 * request that a coroutine waits for. Both ways meet in the TakeOut that loads and unloads, and
 * both settle a promise, with a failure if the asset is missing. Empty names throw before any of
 * this starts.
 */
#include "core/bundles/DirectAssetLoader.h"

#include "core/log/Log.h"
#include "core/threads/Scheduler.h"
#include "core/utilities/Given.h"
#include "lumen/net/WebRequest.h"

namespace Veltro::Brum::Utilities::VeltroWrappers {
namespace {

constexpr std::string_view NotLoaded = "asset {0} could not be loaded from {1}";

void CheckNames(const IO::AbsoluteFilePath& bundleUrl, const std::string& assetName) {
  if (bundleUrl.ToString().value_or("").empty()) throw ArgumentException("bundleUrl is missing");
  if (assetName.empty()) throw ArgumentException("assetName is missing");
}

}  // namespace

DirectAssetLoader::DirectAssetLoader(Ref<IDownloader> downloader,
                                     Ref<LumenWrappers::ILumenWrapper> lumenWrapper)
    : downloader_(Given(std::move(downloader), "downloader")),
      lumenWrapper_(Given(std::move(lumenWrapper), "lumenWrapper")) {}

Ref<Lumen::Asset> DirectAssetLoader::TakeOut(const Ref<LumenWrappers::IAssetBundle>& bundle,
                                             const Wanted& wanted) {
  const auto asset = wanted.Load(*bundle, wanted.Name);
  // Must follow Load; the asset already held outlives the bundle.
  bundle->Unload(false);
  return asset;
}

IDirectAssetLoader::AssetPromise DirectAssetLoader::LoadFromRemoteBundle(
    const IO::AbsoluteFilePath& bundleUrl, const Wanted& wanted) {
  CheckNames(bundleUrl, wanted.Name);
  const auto promise = MakeRef<Promise<Ref<Lumen::Asset>>>();
  const auto download = downloader_->DownloadToMemoryStream(bundleUrl);
  RelayTo(
      download, promise,
      [wrapper = lumenWrapper_, wanted, url = bundleUrl.ToString()](const Ref<Lumen::MemoryStream>& stream) {
        // Runs when the download is done. What it throws becomes the failure of promise, while
        // progress and a failed download are passed on by RelayTo.
        const auto asset = TakeOut(wrapper->LoadBundleFromStream(*stream), wanted);
        if (asset) return asset;
        Log::Warn("DirectAssetLoader", NotLoaded, wanted.Name, url);
        throw Exception(Format(NotLoaded, wanted.Name, url));
      });
  // A listener of its own, so that it comes whatever the one before has thrown.
  download->Then([](const Ref<Lumen::MemoryStream>& stream) { stream->Close(); });
  return promise;
}

IDirectAssetLoader::AssetPromise DirectAssetLoader::LoadFromPath(const IO::AbsoluteFilePath& bundlePath,
                                                                 const Wanted& wanted) {
  CheckNames(bundlePath, wanted.Name);
  const std::string& path = *bundlePath.ToString();
  // Matches https as well; any other scheme goes to the local request.
  const auto request =
      bundlePath.Scheme().starts_with("http") ? Lumen::WebRequest::Get(path) : Lumen::WebRequest::Local(path);
  const auto promise = MakeRef<Promise<Ref<Lumen::Asset>>>();
  Scheduler::Instance()->SubmitCoroutine(TakeOut(request, lumenWrapper_, wanted, promise));
  return promise;
}

// The parameters are taken by value because the coroutine runs on after LoadFromPath has returned,
// when references to its arguments may be gone.
Lumen::Routine DirectAssetLoader::TakeOut(Ref<Lumen::WebRequest> request,
                                          Ref<LumenWrappers::ILumenWrapper> lumenWrapper, Wanted wanted,
                                          AssetPromise promise) {
  const std::string path = request->Url();
  co_yield request->Send();
  try {
    // Thrown to the outer catch, which fails the promise with the request's own error text.
    if (request->NetworkError() || request->HttpError()) throw Exception(request->Error());
    Ref<LumenWrappers::IAssetBundle> bundle;
    try {
      Lumen::MemoryStream contents(*request->Body());
      bundle = lumenWrapper->LoadBundleFromStream(contents);
    } catch (...) {
      // Names the path and keeps the first failure as the cause.
      throw Exception(Format("Bundle could not be found at path {0}", path), CurrentFailure());
    }
    const auto asset = TakeOut(bundle, wanted);
    if (!asset) throw Exception(Format(NotLoaded, wanted.Name, path));
    promise->Dispatch(asset);
  } catch (...) {
    promise->ReportFail(CurrentFailure());
  }
}

}  // namespace Veltro::Brum::Utilities::VeltroWrappers
