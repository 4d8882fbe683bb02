/*
 * Turns the asset path of a reference into a resource name, loads the template of that name and
 * puts an instance of it below the given parent. The asynchronous call does the same work at once
 * and wraps the result.
 */
#include "framework/statemachine/ExampleAssetsProvider.h"

#include "core/promises/PromiseFactory.h"
#include "framework/statemachine/StateMachineInfo.h"
#include "lumen/assets/Resources.h"
#include "lumen/assets/Template.h"
#include "lumen/device/EngineLog.h"

namespace Veltro {
namespace {

// "Assets/Resources/Screens/Lobby.prefab" is the resource "Screens/Lobby".
std::string ResourceOf(const std::string& assetPath) {
  constexpr std::string_view Folder = "Resources/";
  constexpr std::string_view Ending = ".prefab";
  const std::size_t folder = assetPath.rfind(Folder);
  // In "Assets/Resources/Screens/Lobby.prefab" the last "Resources/" is at 7, so the name starts
  // at 17. Of 37 characters, 37 - 17 - 7 = 13 are left: "Screens/Lobby".
  const std::size_t start = folder == assetPath.npos ? Folder.size() - 1 : folder + Folder.size();
  // Must come before the subtraction below, which would wrap around for a shorter path.
  if (assetPath.size() < start + Ending.size()) {
    throw ArgumentException("\"" + assetPath + "\" leads to no template");
  }
  return assetPath.substr(start, assetPath.size() - start - Ending.size());
}

}  // namespace

Lumen::Handle<Lumen::Object> ExampleAssetsProvider::GetAssetInstance(
    const AssetReference& reference, const Lumen::Handle<Lumen::Object>& parent) {
  const std::string resource = ResourceOf(reference.AssetPath);
  const auto original = Lumen::Resources::Load<Lumen::Template>(resource);
  if (!original) {
    Lumen::EngineLog::Warning("Failed to instantiate asset. " + reference.AssetPath +
                              " looking for : " + resource);
    return {};
  }
  const auto instance = Lumen::Instantiate(original, parent);
  instance->SetName(original->Original()->Name());  // without "(clone)"
  return instance;
}

Ref<Promise<Lumen::Handle<Lumen::Object>>> ExampleAssetsProvider::GetAssetInstanceAsync(
    const AssetReference& reference, const Lumen::Handle<Lumen::Object>& parent) {
  // The instance is made before the promise, so an exception for a short path leaves this call
  // directly.
  return PromiseFactory::CreateFulfilledPromise(GetAssetInstance(reference, parent));
}

}  // namespace Veltro
