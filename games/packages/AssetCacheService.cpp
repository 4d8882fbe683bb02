/*
 * Records how far each package has got in a small text marker, the signature on its first line and
 * the status number on its second, and clears the disk by it. GetAssetStatus takes a marker that
 * doesn't fit the package for Unknown, and RefreshAssetStatus decides by that whether an archive
 * is kept. DeleteUnusedAssets settles the markers first and only then removes unpacked folders and
 * files.
 */
#include "games/packages/AssetCacheService.h"

#include <algorithm>
#include <map>

#include "core/log/Log.h"
#include "core/utilities/CacheFiles.h"
#include "games/catalogue/IGameModel.h"
#include "games/packages/ZipAdapter.h"
#include "lumen/device/Files.h"

namespace Veltro {
namespace {

namespace fs = std::filesystem;

// A snapshot, since the folder changes meanwhile.
std::vector<fs::directory_entry> EntriesOf(const fs::path& folder) {
  return {fs::directory_iterator(folder), fs::directory_iterator()};
}

// By name.
std::map<std::string, Ref<IGameZipAsset>> PackagesOfCatalogue(const IGameModel& games) {
  std::map<std::string, Ref<IGameZipAsset>> packages;
  // The first package of a name stays, so one that several games share is entered once.
  const auto add = [&](const Ref<IGameZipAsset>& asset) { packages.try_emplace(asset->Name, asset); };
  for (const auto& game : *games.Games()) {
    if (!game->RequiredAssets) continue;
    add(ZipAdapter::Adapt(*game));
    for (const auto& asset : *game->RequiredAssets) add(ZipAdapter::Adapt(*asset));
  }
  return packages;
}

}  // namespace

AssetStatus AssetCacheService::GetAssetStatus(const IGameZipAsset& asset) const {
  if (!exists(asset.LocalRawValidatorUrl)) return AssetStatus::Unknown;
  const std::string text = Lumen::Files::Read(asset.LocalRawValidatorUrl);
  const std::string marker = Replace(Replace(text, "\r\n", "\n"), "\r", "\n");
  auto lines = Split(marker, '\n');
  // "Ab1\n2\n" splits into "Ab1", "2" and an empty rest, which is dropped. Only one is, so a
  // further blank line makes three lines and the marker Unknown.
  if (lines.back().empty()) lines.pop_back();
  // A signature without a value equals no text, not even an empty first line.
  if (lines.size() != 2 || lines[0] != asset.Signature) return AssetStatus::Unknown;
  // Text that is no number gives 0, which is Unknown. A number without an enumerator, such as 7,
  // is passed on and matches no status that callers ask for.
  return static_cast<AssetStatus>(ParseInteger<std::int32_t>(lines[1]).value_or(0));
}

void AssetCacheService::SetAssetStatus(const IGameZipAsset& asset, AssetStatus status) {
  Lumen::Files::Write(asset.LocalRawValidatorUrl,
                      Format("{0}\n{1}\n", asset.Signature, static_cast<std::int32_t>(status)));
}

void AssetCacheService::DeleteAssetStatus(const IGameZipAsset& asset) {
  TryDelete(asset.LocalRawValidatorUrl);
}
void AssetCacheService::DeleteZipAsset(const IGameZipAsset& asset) { TryDelete(asset.LocalZipUrl); }

void AssetCacheService::DeleteUnusedAssets(const std::vector<Ref<IGameZipAsset>>& loadList) {
  const auto isListed = [&](const fs::path& name) {
    return std::ranges::find(loadList, name.native(), [](const auto& asset) { return asset->Name; }) !=
           loadList.end();
  };
  const fs::path games = ZipAdapter::GetRawDirectoryUrl(GameAssetType::Game);
  const fs::path shared = ZipAdapter::GetRawDirectoryUrl(GameAssetType::Provider);

  // The markers go first: none may vouch for files that are being deleted when the process ends.
  const auto known = PackagesOfCatalogue(*games_);
  for (const fs::path& folder : {games, shared}) {
    for (const auto& entry : EntriesOf(folder)) {
      const fs::path& marker = entry.path();
      const fs::path name = marker.stem();
      // The folder of shared packages also holds what was unpacked from them, so other files are
      // passed over.
      if (marker.extension() != ZipAdapter::UnzippedExtension || entry.is_directory()) continue;
      if (isListed(name)) continue;
      const auto package = known.find(name);
      // Without a catalogue entry only the marker goes; the archive isn't looked for.
      if (package == known.end()) {
        remove(marker);
      } else {
        RefreshAssetStatus(*package->second);
      }
    }
  }

  for (const auto& entry : EntriesOf(games)) {
    // The whole name is compared, since stem() would make "a" of a folder "a.b".
    if (entry.is_directory() && !isListed(entry.path().filename())) remove_all(entry.path());
  }
  const fs::path filesOfGames = shared / "GAMES";
  if (!is_directory(filesOfGames)) return;
  for (const auto& entry : EntriesOf(filesOfGames)) {
    // These are files such as "s.json", which belongs to package "s"; folders among them stay.
    if (!entry.is_directory() && !isListed(entry.path().stem())) remove(entry.path());
  }
}

void AssetCacheService::RefreshAssetStatus(const IGameZipAsset& asset) {
  const AssetStatus status = GetAssetStatus(asset);
  // The archive can't be shown to have the present signature. Its marker stays, and still reads as
  // Unknown.
  if (status == AssetStatus::Unknown) {
    Log::Info("AssetCacheService", "Removing obsolete zip: {0}", asset.Name);
    DeleteZipAsset(asset);
  } else if (status == AssetStatus::Unzipped) {
    try {
      SetAssetStatus(asset, AssetStatus::Downloaded);
    } catch (const fs::filesystem_error& error) {  // on a full disk what isn't needed has to make room
      Log::Warn("AssetCacheService", "{0} will be downloaded again: {1}", asset.Name, error.what());
      DeleteAssetStatus(asset);
      DeleteZipAsset(asset);
    }
  }
}

}  // namespace Veltro
