#include "games/packages/AssetCacheService.h"

#include <algorithm>

#include "core/log/Log.h"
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

void Delete(const fs::path& file) {
  std::error_code error;
  remove(file, error);
  if (error) Log::Warn("AssetCacheService", "Can't delete {0}: {1}", file.native(), error.message());
}

}  // namespace

AssetStatus AssetCacheService::GetAssetStatus(const IGameZipAsset& asset) const {
  if (!exists(asset.LocalRawValidatorUrl)) return AssetStatus::Unknown;
  const std::string text = Lumen::Files::Read(asset.LocalRawValidatorUrl);
  const std::string marker = Replace(Replace(text, "\r\n", "\n"), "\r", "\n");
  auto lines = Split(marker, '\n');
  if (lines.back().empty()) lines.pop_back();
  if (lines.size() != 2 || lines[0] != asset.Signature) return AssetStatus::Unknown;
  return static_cast<AssetStatus>(ParseInteger<std::int32_t>(lines[1]).value_or(0));
}

void AssetCacheService::SetAssetStatus(const IGameZipAsset& asset, AssetStatus status) {
  Lumen::Files::Write(asset.LocalRawValidatorUrl,
                      Format("{0}\n{1}\n", asset.Signature, static_cast<std::int32_t>(status)));
}

void AssetCacheService::DeleteAssetStatus(const IGameZipAsset& asset) { Delete(asset.LocalRawValidatorUrl); }
void AssetCacheService::DeleteZipAsset(const IGameZipAsset& asset) { Delete(asset.LocalZipUrl); }

void AssetCacheService::DeleteUnusedAssets(std::vector<Ref<IGameZipAsset>> loadList) {
  loadList_ = std::move(loadList);
  LoadAllAssetConfigurations();
  DeleteUnusedGameAssets();
  DeleteUnusedSharedAssets();
}

bool AssetCacheService::IsListed(const std::string& name) const {
  return std::ranges::find(loadList_, name, [](const auto& asset) { return asset->Name; }) != loadList_.end();
}

void AssetCacheService::LoadAllAssetConfigurations() {
  knownPackages_.clear();
  const auto add = [this](const Ref<IGameZipAsset>& asset) {
    knownPackages_.try_emplace(asset->Name, asset);
  };
  for (const auto& game : *games_->Games()) {
    if (!game->RequiredAssets) continue;
    add(ZipAdapter::Adapt(*game));
    for (const auto& asset : *game->RequiredAssets) add(ZipAdapter::Adapt(*asset));
  }
}

// The markers go first: none may vouch for files that are being deleted when the process ends.
void AssetCacheService::DeleteUnusedGameAssets() {
  const fs::path folder = ZipAdapter::GetRawDirectoryUrl(GameAssetType::Game);
  RefreshAssetStatuses(folder);
  for (const auto& entry : EntriesOf(folder)) {
    if (entry.is_directory() && !IsListed(entry.path().filename())) remove_all(entry.path());
  }
}

void AssetCacheService::DeleteUnusedSharedAssets() {
  const fs::path folder = ZipAdapter::GetRawDirectoryUrl(GameAssetType::Provider);
  RefreshAssetStatuses(folder);
  const fs::path games = folder / "GAMES";
  if (!is_directory(games)) return;
  for (const auto& entry : EntriesOf(games)) {
    if (!entry.is_directory() && !IsListed(entry.path().stem())) remove(entry.path());
  }
}

void AssetCacheService::RefreshAssetStatuses(const fs::path& folder) {
  for (const auto& entry : EntriesOf(folder)) {
    const fs::path& marker = entry.path();
    const fs::path name = marker.stem();
    if (marker.extension() != ZipAdapter::UnzippedExtension || entry.is_directory()) continue;
    if (IsListed(name)) continue;
    const auto known = knownPackages_.find(name.native());
    if (known == knownPackages_.end()) {
      remove(marker);
      continue;
    }
    const IGameZipAsset& asset = *known->second;
    const AssetStatus status = GetAssetStatus(asset);
    if (status == AssetStatus::Unknown) {
      Log::Info("AssetCacheService", "Removing obsolete zip: {0}", asset.Name);
      DeleteZipAsset(asset);
    } else if (status == AssetStatus::Unzipped) {
      SetAssetStatus(asset, AssetStatus::Downloaded);
    }
  }
}

}  // namespace Veltro
