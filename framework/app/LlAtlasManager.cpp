/*
 * Answers requests for sprite atlases from the asset bundles loaded so far. A request that no
 * bundle can meet yet stays in the list and is tried again whenever another bundle is loaded. Both
 * ways in, a new bundle and a new request, end in Answer.
 */
#include "framework/app/LlAtlasManager.h"

#include <ranges>

#include "core/log/Log.h"
#include "lumen/scene/Frames.h"

namespace Veltro {

LlAtlasManager::LlAtlasManager() { Lumen::SpriteAtlas::Requested.Add(this, &LlAtlasManager::WhenRequested); }

void LlAtlasManager::OnAssetBundleLoaded(const Lumen::Handle<AssetBundleReference>& bundle) {
  // Drops handles whose bundle reference is gone, so that the list does not grow with dead
  // entries.
  std::erase(bundles_, nullptr);
  bundles_.push_back(bundle);
  Answer();
}

void LlAtlasManager::WhenRequested(const std::string& atlasName,
                                   const Listener<Ref<Lumen::SpriteAtlas>>& callback) {
  Log::Warn(this, "Request: {0}", atlasName);
  requests_.push_back({atlasName, callback});
  Answer();
}

Ref<Lumen::SpriteAtlas> LlAtlasManager::Find(const std::string& atlasName) const {
  // Goes from the newest bundle to the oldest, so an atlas found in several comes from the one
  // loaded last.
  for (const auto& bundle : bundles_ | std::views::reverse) {
    // A reference may have died since the last clean-up, or may hold no bundle.
    if (!bundle || !bundle->AssetBundle) continue;
    if (auto atlas = bundle->AssetBundle->Load<Lumen::SpriteAtlas>(atlasName)) return atlas;
  }
  return nullptr;
}

void LlAtlasManager::Answer() {
  // Answers are collected first and the callbacks run only after the loop: a callback may ask for
  // another atlas, which would add to requests_ while erase_if is still going through it.
  std::vector<std::pair<AtlasRequest, Ref<Lumen::SpriteAtlas>>> answers;
  std::erase_if(requests_, [&](const AtlasRequest& request) {
    const auto atlas = Find(request.AtlasName);
    if (!atlas) return false;
    Log::Warn(this, "Response: {0}", request.AtlasName);
    // Keeps a copy of the request, since the original is erased from the list.
    answers.emplace_back(request, atlas);
    return true;
  });
  for (const auto& [request, atlas] : answers) {
    Lumen::Frames::Attempt(nullptr, [&] { request.Callback(atlas); });
  }
}

}  // namespace Veltro
