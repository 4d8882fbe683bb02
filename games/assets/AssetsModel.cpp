/*
 * Asks the bundles service for an asset and logs a warning with the path when there is none; the
 * caller still gets the empty reference.
 */
#include "games/assets/AssetsModel.h"

#include "core/log/Log.h"
#include "games/assets/IAssetBundlesService.h"

namespace Veltro::Norvik {

Ref<Lumen::Asset> AssetsModel::LoadFromCache(std::string_view path, const std::type_info& type) const {
  auto asset = bundles_->GetAsset(path, type);
  if (!asset) Log::Warn(nullptr, "Asset does not exist: {0}", path);
  return asset;
}

}  // namespace Veltro::Norvik
