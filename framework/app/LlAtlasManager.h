#pragma once

#include <string>
#include <vector>

#include "games/assets/IAssetBundlesService.h"
#include "lumen/drawing/SpriteAtlas.h"

namespace Veltro {

struct AtlasRequest {
  std::string AtlasName;
  Listener<Ref<Lumen::SpriteAtlas>> Callback;
};

// Gives the engine atlases of bundles that are loaded later than the pictures that need them.
class LlAtlasManager final : public Tracked {
 public:
  LlAtlasManager();

  void OnAssetBundleLoaded(const Lumen::Handle<AssetBundleReference>& bundle);

 private:
  void WhenRequested(const std::string& atlasName, const Listener<Ref<Lumen::SpriteAtlas>>& callback);
  Ref<Lumen::SpriteAtlas> Find(const std::string& atlasName) const;  // in the latest bundle that has it
  void Answer();

  std::vector<AtlasRequest> requests_;  // those that no bundle could serve yet
  std::vector<Lumen::Handle<AssetBundleReference>> bundles_;
};

}  // namespace Veltro
