#pragma once

#include <vector>

#include "games/packages/GameZipAsset.h"
#include "lumen/scene/Handle.h"

namespace Veltro {

class IGameModel;

// Keeps the markers that tell how far each package has got, and removes what the next game doesn't need. What
// fails throws a file error.
class AssetCacheService {
 public:
  explicit AssetCacheService(Lumen::Handle<IGameModel> games) : games_(std::move(games)) {}

  // Unknown, too, when the marker is of another signature or can't be understood.
  AssetStatus GetAssetStatus(const IGameZipAsset& asset) const;
  void SetAssetStatus(const IGameZipAsset& asset, AssetStatus status);

  // These two only log what fails, so that a load can still tell why it has failed itself.
  void DeleteAssetStatus(const IGameZipAsset& asset);
  void DeleteZipAsset(const IGameZipAsset& asset);

  // All but these. The archives of games that can still be played stay, and only have to be unpacked again.
  void DeleteUnusedAssets(const std::vector<Ref<IGameZipAsset>>& loadList);

  // Whatever has been unpacked no longer counts.
  void RefreshAssetStatus(const IGameZipAsset& asset);

 private:
  const Lumen::Handle<IGameModel> games_;
};

}  // namespace Veltro
