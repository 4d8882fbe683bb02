/*
 * Makes the scene's asset manager when it is first asked for, and puts new instances of assets
 * below a given parent. The provider searches the world for the component on its first request and
 * then keeps the manager it got, so later requests go straight to that manager.
 */
#include "games/assets/SmartAssetsManagerComponent.h"

#include <algorithm>

#include "base/Classes.h"
#include "framework/statemachine/StateMachineInfo.h"
#include "games/assets/IAssetBundlesService.h"
#include "games/assets/VerySmartAssetManagerApi.h"
#include "lumen/scene/World.h"

namespace Veltro {

DESCRIBE(SmartAssetsManagerComponent, (Lumen::Component), (ModelLocator))
DESCRIBE(AssetsManagementAssetsProvider, (), ())

const Ref<ISmartAssetManagerApi>& SmartAssetsManagerComponent::Api() {
  // ModelLocator is read just once, here, so it has to be set before the first call; setting it
  // later doesn't change the manager.
  if (!smartAssetManagerApi_) {
    smartAssetManagerApi_ = MakeRef<VerySmartAssetManagerApi>(ModelLocator->Get<IAssetBundlesService>());
  }
  return smartAssetManagerApi_;
}

Ref<Promise<Lumen::Handle<Lumen::Object>>> AssetsManagementAssetsProvider::GetAssetInstanceAsync(
    const AssetReference& reference, const Lumen::Handle<Lumen::Object>& parent) {
  // A failed search throws before anything is stored, so the next request searches again.
  if (!assetManager_) {
    const auto component = Lumen::World::Find<SmartAssetsManagerComponent>();
    if (!component) {
      throw InvalidOperationException(
          "Unable to find SmartAssetsManagerComponent, please make sure it exists");
    }
    assetManager_ = component->Api();
  }
  return assetManager_->GetAsset<Lumen::Object>(reference.AssetPath)
      ->Then([parent](const Lumen::Handle<Lumen::Object>& instance) {
        if (!instance) return;
        instance->SetParent(parent, Lumen::Object::Keep::LocalPlacement);
        const std::string& name = instance->Name();
        // "Door(clone)" has 11 characters and loses the last 7, which leaves "Door". The minimum
        // keeps the subtraction from wrapping below zero when a name is shorter than the ending.
        constexpr std::size_t ending = std::string_view("(clone)").size();
        instance->SetName(name.substr(0, name.size() - std::min(name.size(), ending)));
      });
}

}  // namespace Veltro
