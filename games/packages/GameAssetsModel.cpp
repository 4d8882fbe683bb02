/*
 * Brings the packages of a game onto the disk. LoadAssets has PackagesOf name them, lets the cache
 * remove the rest, and chains a download and an unpacking for each package whose marker doesn't
 * say that it is done. Mark writes the marker after each step, so a load that was broken off goes
 * on from the last finished one. Initialize has to come first, as it makes the cache; OnInitData
 * supplies the shared package for games that list none.
 */
#include "games/packages/GameAssetsModel.h"

#include <algorithm>

#include "backend/routing/DataRouterService.h"
#include "contracts/games/Assets.h"
#include "contracts/games/Provider.h"
#include "contracts/player/Player.h"
#include "contracts/session/InitData.h"
#include "core/promises/Follow.h"
#include "core/promises/PromiseChain.h"
#include "core/promises/PromiseFactory.h"
#include "core/promises/PromiseOf.h"
#include "core/utilities/CacheFiles.h"
#include "games/catalogue/GameConfigurationExtension.h"
#include "games/catalogue/IGameModel.h"
#include "games/packages/IDownloadAssetService.h"
#include "games/packages/IUnzipAssetService.h"
#include "games/packages/PackageErrors.h"
#include "games/packages/RecoveryFolder.h"
#include "games/packages/ZipAdapter.h"
#include "lumen/device/App.h"
#include "lumen/scene/Frames.h"
#include "platform/context/IVeltroContext.h"

namespace Veltro::PavexWrapper {
namespace {

// LoadAssets calls this again, so folders that were removed meanwhile come back; those that exist
// are left alone.
void CreateFolders() {
  for (const char* folder : {GameAssetsModel::RecoveryFilePath, ZipAdapter::GameFileLocation,
                             ZipAdapter::ProviderFileLocation, ZipAdapter::ZipFileLocation}) {
    create_directories(Lumen::App::Paths().Persistent / folder);
  }
}

// No game at all counts as not web-hosted, and is then refused by PackagesOf.
bool IsWebHosted(const Ref<IGameConfiguration>& game) {
  return game && game->Provider && game->Provider->Type == ProviderType::Halden;
}

}  // namespace

GameAssetsModel::GameAssetsModel()
    : recoveryFileLocation_(Lumen::App::Paths().Persistent / RecoveryFilePath) {}

void GameAssetsModel::Initialize() {
  cache_ = MakeRef<AssetCacheService>(Get<IGameModel>());
  try {
    CreateFolders();
  } catch (const std::filesystem::filesystem_error& error) {
    Log::Warn(this, "No game can be loaded: {0}", error.what());  // until the disk has room
  }
  VeltroContext()->Router()->Subscribe<IInitData>(this, &GameAssetsModel::OnInitData);
}

void GameAssetsModel::OnInitData(const Ref<IInitData>& data) {
  if (data->User && data->User->GameAccountId) {
    Lumen::Frames::Attempt(this, [&] {
      GiveRecoveryFolderTo(*data->User->GameAccountId, Lumen::App::Paths().Persistent / RecoveryFilePath);
    });
  }
  commonAssets_ = data->CommonAssets;
  // The usual provider's package wins, otherwise the first. With an empty list there is none, and
  // games without a list of their own can't be loaded.
  const auto usual = std::ranges::find(*commonAssets_, DefaultCommonAssetProvider,
                                       [](const auto& asset) { return asset->Provider; });
  defaultCommonAsset_ = usual != commonAssets_->end() ? *usual
                        : commonAssets_->empty()      ? nullptr
                                                      : commonAssets_->front();
}

Ref<IGameZipAsset> GameAssetsModel::GetZipAsset(const Ref<IGameConfiguration>& game) const {
  return ZipAdapter::Adapt(*game);
}
Ref<IGameZipAsset> GameAssetsModel::GetZipAsset(const Ref<ICommonAsset>& asset) const {
  return ZipAdapter::Adapt(*asset);
}

// Succeeds without doing anything: shared packages are loaded with the game that needs them.
Ref<Promise<>> GameAssetsModel::LoadAsset(const Ref<ICommonAsset>&, bool) {
  return PromiseUtil::CreateSuccessfulPromise();
}
Ref<Promise<>> GameAssetsModel::LoadAsset(const Ref<IGameZipAsset>&, bool) {
  throw InvalidOperationException("Loading a package alone is not implemented");
}

// Turns Unzipped into Downloaded, so that the next load unpacks the kept archives again without a
// download. PackagesOf throws for a badly configured game, which is only logged here.
void GameAssetsModel::DistrustAssets(const Ref<IGameConfiguration>& game) {
  if (IsWebHosted(game)) return;
  try {
    for (const auto& package : PackagesOf(game)) cache_->RefreshAssetStatus(*package);
  } catch (const std::exception& why) {
    Log::Warn(this, "The packages stay as they are: {0}", why.what());
  }
}

Ref<Promise<>> GameAssetsModel::LoadAssets(const Ref<IGameConfiguration>& game) {
  // Asked before PackagesOf, which would refuse a web-hosted game that has no asset.
  if (IsWebHosted(game)) return PromiseUtil::CreateSuccessfulPromise();
  // After a restart of the app, what it was loading may still be being unpacked.
  if (unzip_ && unzip_->State() == PromiseState::Pending) {
    const auto outcome = MakeRef<Promise<>>();
    // Starting at once could delete files that are still being written. Whether that unpacking
    // succeeds or fails, LoadAssets then begins anew and reads the markers as they are by then.
    unzip_->Finally(this, [this, game, outcome] { RelayTo(LoadAssets(game), outcome); });
    return outcome;
  }
  // Turns what is thrown inside into a failed promise.
  return PromiseOf([&] {
    // Comes before the deleting, so a game that can't be loaded removes nothing.
    const auto packages = PackagesOf(game);
    CreateFolders();
    cache_->DeleteUnusedAssets(packages);
    const auto chain = PromiseChainWithTotalProgress::Make();
    for (const auto& package : packages) {
      // Read while the chain is being built, after DeleteUnusedAssets. A marker of an older
      // signature gives Unknown, and so leads to a download.
      const AssetStatus status = cache_->GetAssetStatus(*package);
      if (status == AssetStatus::Unzipped) continue;
      if (status == AssetStatus::Downloaded) {
        chain->Chain(this, [this, package] { return TryUnzipKeptAsset(package); });
        continue;
      }
      chain->Chain(this, [this, package] { return TryDownloadAsset(package); });
      chain->Chain(this, [this, package] { return TryUnzipAsset(package); });
    }
    return chain->Do();
  });
}

// Its own first, then those that it shares with others.
std::vector<Ref<IGameZipAsset>> GameAssetsModel::PackagesOf(const Ref<IGameConfiguration>& game) const {
  if (!game || !game->Asset) throw LoadingException(LoadingError::GameNotConfiguredCorrectly);
  std::vector packages = {ZipAdapter::Adapt(*game)};
  if (game->RequiredAssets) {
    const auto own = Adapters::GameConfigurationExtension::GetMainAsset(*game);
    for (const auto& asset : *game->RequiredAssets) {
      // The game's own archive heads the list already.
      if (asset != own) packages.push_back(ZipAdapter::Adapt(*asset));
    }
  } else if (defaultCommonAsset_) {
    packages.push_back(ZipAdapter::Adapt(*defaultCommonAsset_));
  } else {
    throw LoadingException(LoadingError::ProviderNotConfiguredCorrectly);
  }
  // The backend's names become those of files and folders.
  if (!std::ranges::all_of(packages, StaysInItsFolder, [](const auto& asset) { return asset->Name; })) {
    throw LoadingException(LoadingError::GameNotConfiguredCorrectly);
  }
  return packages;
}

Ref<Promise<>> GameAssetsModel::TryDownloadAsset(const Ref<IGameZipAsset>& asset) {
  Log::Info(this, "TryDownloadAsset");
  cache_->DeleteAssetStatus(*asset);  // an old one would have the new archive removed as obsolete
  return Mark(Get<IDownloadAssetService>()->DownloadAsset(asset), asset, AssetStatus::Downloaded);
}

Ref<Promise<>> GameAssetsModel::TryUnzipAsset(const Ref<IGameZipAsset>& asset) {
  Log::Info(this, "TryUnzipAsset");
  // Whoever left while it was being downloaded, and came again, has asked for it twice.
  const bool isUnderWay = unzip_ && unzip_->State() == PromiseState::Pending;
  // The same archive is not unpacked twice at once; the second request shares the promise of the
  // first.
  if (!isUnderWay || unzipped_->LocalZipUrl != asset->LocalZipUrl) {
    unzip_ = Get<IUnzipAssetService>()->UnzipAsset(asset);
    unzipped_ = asset;
  }
  // Without its marker and archive the package is downloaded by the next load, instead of failing
  // on the same archive again. The cache is captured itself, so this doesn't need the model.
  unzip_->Fail([cache = cache_, asset](const Failure&) {
    cache->DeleteAssetStatus(*asset);
    cache->DeleteZipAsset(*asset);
  });
  return Mark(unzip_, asset, AssetStatus::Unzipped);
}

// An archive of an earlier day may have been damaged since, and is downloaded again.
Ref<Promise<>> GameAssetsModel::TryUnzipKeptAsset(const Ref<IGameZipAsset>& asset) {
  // A promise of its own, so that the chain hears nothing of a first failure that the second
  // attempt makes good.
  const auto outcome = MakeRef<Promise<>>();
  const auto unzip = TryUnzipAsset(asset);
  ProgressLike(unzip, outcome);
  unzip->Then([outcome] { outcome->Dispatch(); })->Fail(this, [this, asset, outcome](const Failure& why) {
    const auto known = dynamic_pointer_cast<const AssetException>(why);
    // A new download would need room as well, so this failure is passed on.
    if (known && known->Error == GameAssetError::DeviceStorageFull) return outcome->ReportFail(why);
    Log::Warn(this, "{0} is downloaded again: {1}", asset->Name, why->what());
    const auto again = PromiseChainWithTotalProgress::Make();
    again->Chain(this, [this, asset] { return TryDownloadAsset(asset); });
    // TryUnzipAsset, not this method again: a second failure is final, and there is no endless
    // round of downloads.
    again->Chain(this, [this, asset] { return TryUnzipAsset(asset); });
    Follow(again->Do(), outcome);
  });
  return outcome;
}

// A step is done once the marker says so.
Ref<Promise<>> GameAssetsModel::Mark(const Ref<Promise<>>& work, const Ref<IGameZipAsset>& asset,
                                     AssetStatus status) {
  const auto step = MakeRef<Promise<>>();
  // Work that fails writes no marker, so the step is done again by the next load.
  RelayTo(work, step, [cache = cache_, asset, status] { cache->SetAssetStatus(*asset, status); });
  return step;
}

}  // namespace Veltro::PavexWrapper
