/*
 * Opens packaged bundles, downloads others into a disk cache sorted by group, and finds assets by
 * path in the packaged ones. Each bundle has one reference, stored under its path or URL, whose
 * promise tells the outcome; a repeated request gets the stored one back, even after a failure. A
 * cache file with contents is opened at once, otherwise the bundle is downloaded to a part file,
 * renamed and then opened. Only packaged bundles pass through WhenEmbeddedLoaded into the map that
 * GetAsset reads.
 */
#include "games/assets/AssetBundlesService.h"

#include <set>

#include "base/Guid.h"
#include "core/log/Log.h"
#include "core/utilities/CacheFiles.h"
#include "core/utilities/StableHash.h"
#include "games/packages/RepeatedDownload.h"
#include "lumen/device/App.h"
#include "lumen/device/Files.h"
#include "platform/downloads/DownloadHandlerStream.h"
#include "platform/downloads/IDownloader.h"

namespace Veltro {
namespace {

namespace fs = std::filesystem;

constexpr const char* CachedAssetBundleName = "assetbundle{0}.cache";

std::string EmbeddedBundle(const char* name) {
  return Lumen::App::Paths().Packaged / "EmbeddedBundles" / name;
}

fs::path CacheFolder() { return Lumen::App::Paths().Persistent / "CachedAssetBundles"; }

fs::path GroupFolder(const std::string& group) {
  // The group becomes part of a path. An empty one would mean the cache folder itself, where the
  // next start deletes loose files.
  if (group.empty() || !StaysInItsFolder(group)) {
    throw ArgumentException(Format("A group of bundles can't be called \"{0}\"", group));
  }
  const fs::path folder = CacheFolder() / group;
  fs::create_directories(folder);
  return folder;
}

// The name comes from the URL alone, so the hash has to be the same in each run or the file would
// not be found again.
fs::path CachedFile(const fs::path& groupFolder, const std::string& url) {
  return groupFolder / Format(CachedAssetBundleName, StableHash(url));
}

void Open(const Ref<AssetBundleReference>& reference, const fs::path& file) {
  // Reset passes over a reference while this is set, so a repeated request does not open the same
  // file a second time.
  reference->AssetBundleCreateRequest = true;
  Lumen::Bundle::OpenLater(file, [reference, file](const Ref<Lumen::Bundle>& bundle) {
    if (!bundle) {
      // A cached file that does not open is deleted, so that a later run downloads it again. A
      // packaged one has to stay.
      if (!reference->IsPersistent) TryDelete(file);
      return reference->LoadingPromise->ReportFail(
          MakeFailure<Exception>("Failed to load AssetBundle: " + reference->Url));
    }
    // Must be set before the dispatch, because WhenEmbeddedLoaded and other listeners read it.
    reference->AssetBundle = bundle;
    reference->LoadingPromise->Dispatch(reference.Get());
    reference->AssetBundleCreateRequest = false;
  });
}

// Only a whole file gets the name under which the next run looks for it. Until then it lies outside any
// group, where the next start deletes what a killed process has left.
void Download(Downloader::IDownloader& downloader, const Ref<AssetBundleReference>& reference,
              const fs::path& file) {
  // A new name for each download: after a Reset two of them may run for the same URL and must not
  // share a file.
  const fs::path part = CacheFolder() / (NewGuid() + ".part");
  const auto fail = [reference, part](const Failure& why) {
    TryDelete(part);
    reference->LoadingPromise->ReportFail(why);
  };
  // Each call creates the part file anew, so a further attempt does not follow the bytes of a
  // broken one.
  const auto openPart = [part]() -> Ref<Lumen::DownloadHandler> {
    return MakeRef<DownloadHandlerStream>(
        MakeRef<Lumen::FileStream>(part, Lumen::FileStream::Mode::Create, Lumen::FileStream::Access::Write));
  };
  downloader.Download(RepeatedDownload(reference->Url, openPart))
      ->Progress([reference](float progress) { reference->LoadingPromise->ReportProgress(progress); })
      ->Fail(fail)
      ->Then([reference, part, file, fail](const Lumen::Handle<IDownload>&) {
        try {
          Lumen::FileStream(part).Flush();
          fs::rename(part, file);
          Open(reference, file);
        } catch (...) {
          fail(CurrentFailure());
        }
      });
}

}  // namespace

AssetBundlesService::AssetBundlesService(Ref<Downloader::IDownloader> downloader)
    : downloader_(std::move(downloader)) {
  // What lies outside any group comes from an older version, or from a download that was cut off.
  std::error_code missing;
  // With an error code, a missing cache folder gives an empty range instead of an exception.
  for (const fs::directory_entry& entry : fs::directory_iterator(CacheFolder(), missing)) {
    if (!entry.is_directory()) TryDelete(entry);
  }
  // The order decides which bundle gives an asset that several have: embedded comes before main.
  for (const char* name : {"embedded", "main", "club_logos"}) {
    LoadEmbeddedAssetBundle(EmbeddedBundle(name), true);
  }
}

Lumen::Handle<AssetBundleReference> AssetBundlesService::LoadEmbeddedAssetBundle(const std::string& path,
                                                                                 bool immediately) {
  Ref<AssetBundleReference>& known = cachedAssetBundles_[path];
  if (known) return known.Get();
  const auto reference = known = MakeRef<AssetBundleReference>(path, true);
  // Attached before the opening, so that after an immediate load the paths are in the map when
  // this method returns.
  reference->LoadingPromise->Then(this, &AssetBundlesService::WhenEmbeddedLoaded);
  if (immediately) {
    try {
      reference->AssetBundle = Lumen::Bundle::Open(path);
      reference->LoadingPromise->Dispatch(reference.Get());
    } catch (...) {
      const Failure why = CurrentFailure();
      Log::Warn(this, "A packaged bundle can't be opened: {0}", why);
      reference->LoadingPromise->ReportFail(why);
    }
  } else {
    Open(reference, path);
  }
  return reference.Get();
}

void AssetBundlesService::WhenEmbeddedLoaded(const Lumen::Handle<AssetBundleReference>& reference) {
  for (const std::string& path : reference->AssetBundle->Paths()) {
    // A path that is there already keeps its bundle.
    assetToAssetBundleMap_.try_emplace(path, reference->AssetBundle);
  }
  AssetBundleLoaded.Raise(reference);
}

Lumen::Handle<AssetBundleReference> AssetBundlesService::RequestAssetBundle(const std::string& group,
                                                                            const std::string& url) {
  // Only the URL is the key, so the group of a second request for it has no effect.
  Ref<AssetBundleReference>& known = cachedAssetBundles_[url];
  if (known) return known.Get();
  const auto reference = known = MakeRef<AssetBundleReference>(url, false);
  try {
    const fs::path file = CachedFile(GroupFolder(group), url);
    std::error_code missing;
    // An empty file counts as absent. When the size can't be read, file_size returns the largest
    // number, so the error has to be checked too.
    if (fs::file_size(file, missing) > 0 && !missing) {
      Open(reference, file);
    } else if (downloader_) {
      Download(*downloader_, reference, file);
    } else {
      throw InvalidOperationException("There is no downloader for " + url);
    }
  } catch (...) {
    // A bad group or a missing downloader is reported through the promise, and the caller gets a
    // reference in any case.
    reference->LoadingPromise->ReportFail(CurrentFailure());
  }
  return reference.Get();
}

void AssetBundlesService::DeleteOldAssetBundles(const std::string& group,
                                                const std::vector<std::string>& urlsToKeep) {
  const fs::path folder = GroupFolder(group);
  std::set<fs::path> kept;
  for (const std::string& url : urlsToKeep) kept.insert(CachedFile(folder, url));
  for (const fs::directory_entry& entry : fs::directory_iterator(folder)) {
    if (!entry.is_directory() && !kept.contains(entry)) TryDelete(entry);
  }
}

Ref<Lumen::Asset> AssetBundlesService::GetAsset(std::string_view path, const std::type_info& type) const {
  const std::string name = ToLower(path);
  const auto bundle = assetToAssetBundleMap_.find(name);
  return bundle == assetToAssetBundleMap_.end() ? nullptr : bundle->second->Load(name, type);
}

void AssetBundlesService::Reset() {
  std::erase_if(cachedAssetBundles_, [](const auto& entry) {
    const AssetBundleReference& reference = *entry.second;
    return !reference.IsPersistent && !reference.AssetBundleCreateRequest;
  });
}

Lumen::Handle<AssetBundleReference> AssetBundlesServiceNorvikExtension::LoadMainBundle(
    IAssetBundlesService& service, bool immediately) {
  return service.LoadEmbeddedAssetBundle(EmbeddedBundle("main"), immediately);
}

}  // namespace Veltro
