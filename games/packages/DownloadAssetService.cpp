/*
 * Downloads the archive of one package at a time to its place on disk and reports the result as a
 * promise. DownloadAsset checks the disk and the package and turns whatever is thrown into a
 * failed promise. DownloadAssetInternal does the work and remembers it, so that a request for the
 * same archive joins a running download and one for another cancels it.
 */
#include "games/packages/DownloadAssetService.h"

#include "base/Clock.h"
#include "base/Format.h"
#include "bridges/analytics/IAnalyticsModel.h"
#include "core/promises/Follow.h"
#include "core/promises/PromiseFactory.h"
#include "core/routines/DiskUtility.h"
#include "core/threads/Scheduler.h"
#include "core/threads/VeltroSingleton.h"
#include "framework/app/IPersistentStoreModel.h"
#include "games/packages/PackageErrors.h"
#include "games/packages/RepeatedDownload.h"
#include "lumen/device/Files.h"
#include "platform/downloads/DownloadScheduler.h"

namespace Veltro::PavexWrapper {
namespace {

// Big packages have a queue of their own, so that pictures and bundles needn't wait for them.
Ref<DownloadScheduler> PackageQueue() {
  return VeltroSingleton::GetOrAddSingletonObject<DownloadScheduler>(
      [] { return MakeRef<DownloadScheduler>(Scheduler::Instance()); });
}

}  // namespace

Ref<Promise<>> DownloadAssetService::DownloadAsset(const Ref<IGameZipAsset>& asset) {
  const auto refuse = [&](std::string_view why) {
    LogAssetLoadFailed(*asset, why);
    return PromiseUtil::CreateFailedPromise(
        MakeFailure<LoadingException>(LoadingError::GameNotConfiguredCorrectly));
  };
  try {
    // Comes before the checks of the package, so a full disk is reported as such, and nothing goes
    // to analytics.
    if (DiskUtility::Instance().IsOutOfSpace()) {
      return PromiseUtil::CreateFailedPromise(MakeFailure<AssetException>(GameAssetError::DeviceStorageFull));
    }
    if (asset->Name.empty() || asset->Signature.value_or("").empty()) {
      return refuse("asset.Name or asset.Signature must not be null");
    }
    if (!asset->DownloadUrl) return refuse("asset.DownloadUrl must not be null");
    return DownloadAssetInternal(asset);
  } catch (...) {
    const Failure why = CurrentFailure();
    LogAssetLoadFailed(*asset, "asset.DownloadUrl error creating file!");
    return PromiseUtil::CreateFailedPromise(why);
  }
}

Ref<Promise<>> DownloadAssetService::DownloadAssetInternal(const Ref<IGameZipAsset>& asset) {
  // A restart of the app forgets what it was loading, but the download goes on until another one begins.
  if (outcome_ && outcome_->State() == PromiseState::Pending) {
    // The signature counts too, since a newer version of a package can have the same path.
    if (current_->LocalZipUrl == asset->LocalZipUrl && current_->Signature == asset->Signature) {
      return outcome_;
    }
    // Cancelled before the file is opened, as the old download may be writing to the same path.
    PackageQueue()->CancelAll();
  }
  const auto file = MakeRef<Lumen::FileStream>(asset->LocalZipUrl, Lumen::FileStream::Mode::Create,
                                               Lumen::FileStream::Access::Write);
  // The time in ticks makes the address differ from one download to the next.
  const std::string url = Format("{0}?timestamp={1}", asset->DownloadUrl, Clock::Current().UtcNow().Ticks());
  const auto download = PackageQueue()->Download(RepeatedDownload(url, file));
  const auto outcome = MakeRef<Promise<>>();
  outcome->Fail(this, [this, asset, file](const Failure& why) {
    file->Close();
    OnDownloadFailed(*asset, why);
  });
  // The archive has to be complete and closed before the outcome succeeds, because unpacking
  // follows at once.
  RelayTo(download, outcome, [file](const Lumen::Handle<IDownload>&) {
    file->Flush();
    file->Close();
  });
  // Both are set only after the download was queued; if opening the file throws, they still
  // describe the one before.
  current_ = asset;
  return outcome_ = outcome;
}

void DownloadAssetService::OnDownloadFailed(const IGameZipAsset& asset, const Failure& why) {
  LogAssetLoadFailed(asset, why->what());
  Get<IPersistentStoreModel>()->RemoveKey(asset.Name);
}

void DownloadAssetService::LogAssetLoadFailed(const IGameZipAsset& asset, std::string_view error) {
  const auto analytics = Get<Framework::Analytics::IAnalyticsModel>();
  // Shared packages are reported with the error's text, games by their ID alone.
  if (asset.Type == GameAssetType::Provider) {
    analytics->LogAssetsCommonFailed(error);
  } else {
    analytics->LogAssetsGameFailed(asset.ID);
  }
}

}  // namespace Veltro::PavexWrapper
