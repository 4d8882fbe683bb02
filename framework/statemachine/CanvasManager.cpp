/*
 * Connects the state machine with the layers of its canvas. Initialize must run first, as it makes
 * the layers that the layer numbers refer to. A new template goes from the assets provider to
 * Register, which equips it and enters it in its layer before callers hear of it. CreateScripts
 * sorts the state components into groups for the next change of state, and Reset clears the canvas
 * and disowns templates that are still on their way.
 */
#include "framework/statemachine/CanvasManager.h"

#include <algorithm>

#include "base/Classes.h"
#include "framework/statemachine/BehaviourFactory.h"
#include "framework/statemachine/IAssetsProvider.h"
#include "framework/statemachine/TransitionObject.h"
#include "lumen/device/EngineLog.h"
#include "lumen/scene/Frames.h"

namespace Veltro {

DESCRIBE(CanvasManager, (Lumen::Component), (Screen, Popup, Message, Alert, Overlay))

void CanvasManager::Initialize() {
  for (const auto& object : {Screen, Popup, Message, Alert}) {
    if (object) layers_.emplace_back(object);
  }
}

Ref<Promise<CanvasManager::Instance>> CanvasManager::CreateAssetInstance(int layer,
                                                                         const AssetReference& reference) {
  if (!provider_) provider_ = Classes::Create<IAssetsProvider>("AssetsManagementAssetsProvider");
  // At checks the layer before the provider is asked, so a bad number throws here and doesn't
  // reach the promise. The lambda keeps the count of resets from the time of the request: if that
  // was 0 and a Reset has made it 1, the instance comes too late.
  return provider_->GetAssetInstanceAsync(reference, At(layer).Object)
      ->Then(this, [this, layer, reference, resets = resets_](const Instance& instance) {
        if (resets == resets_) {
          Register(layer, reference, instance);
        } else if (instance) {
          instance->Destroy();  // a restart didn't wait for it
        }
      });
}

void CanvasManager::Register(int layer, const AssetReference& reference, const Instance& instance) {
  // Failures end here, so the promise still succeeds and its listeners run, even if the instance
  // has been destroyed. A provider may also deliver none, hence the check before Destroy.
  try {
    BehaviourFactorySingleton::Instance().AddBehaviours(instance);
    // The index needs no check: At has accepted it, and no layer is ever taken away.
    layers_[layer].AddInstance(reference, instance);
  } catch (...) {
    Lumen::EngineLog::Fault(CurrentFailure(), this);
    if (instance) instance->Destroy();  // nobody would ever take it off the screen
  }
}

void CanvasManager::RemoveInstanceFromAllLayers(const Instance& instance) {
  // Just forgets the instance; the object itself lives on until somebody destroys it.
  for (CanvasLayer& layer : layers_) layer.RemoveInstance(instance);
}

bool CanvasManager::HasInstance(int layer, const AssetReference& reference) const {
  return At(layer).TryGetInstance(reference);
}

CanvasManager::Instance CanvasManager::GetAssetInstance(int layer, const AssetReference& reference) const {
  return At(layer).GetInstance(reference);
}

std::vector<AssetReference> CanvasManager::GetAssetsByLayer(int layer) const {
  return At(layer).AssetReferences();
}

std::vector<CanvasManager::Instance> CanvasManager::GetInstancesByLayer(int layer) const {
  return At(layer).Instances();
}

std::vector<AssetReference> CanvasManager::GetAssetsByLayerIncludingAbove(int layer) const {
  return FromAllAbove(layer, &CanvasLayer::AssetReferences);
}

std::vector<CanvasManager::Instance> CanvasManager::GetInstancesByLayerIncludingAbove(int layer) const {
  return FromAllAbove(layer, &CanvasLayer::Instances);
}

void CanvasManager::SortInstancesOnLayer(int layer, const std::vector<AssetReference>& references) {
  At(layer).Sort(references);
}

CanvasManager::Scripts CanvasManager::CreateScripts(int layer, const std::vector<std::string>& classNames) {
  Lumen::Object& object = *At(layer).Object;
  Scripts scripts;
  // All present scripts leave the old state, those too that the next one keeps.
  scripts.Exit = FromAllAbove(layer, &CanvasLayer::Scripts);

  std::vector<std::string> wanted = classNames;
  for (const auto& script : scripts.Exit) {
    // Names are compared with the exact class, so a derived script doesn't stand in for its base.
    // A match uses up one name: a class that is wanted twice and present once is kept once and
    // added once.
    const auto name = std::ranges::find(wanted, TypeName(typeid(*script)));
    if (name == wanted.end()) {
      // Is only listed here; telling and destroying it is left to the caller.
      scripts.Destroy.push_back(script);
    } else {
      wanted.erase(name);
      scripts.Enter.push_back(script);
    }
  }
  for (const std::string& name : wanted) {
    // Gives null for a component that isn't a state component, too.
    auto* added = dynamic_cast<IStateComponent*>(object.Add(name).Get());
    if (!added) throw KeyNotFoundException("There is no state component of class " + name);
    scripts.Initialize.emplace_back(added);
    scripts.Enter.emplace_back(added);
  }
  return scripts;
}

void CanvasManager::Reset() {
  // Comes first, so that an instance which arrives during the farewells is already out of date.
  ++resets_;
  TransitionObject toExit;  // scripts too, though they stay
  toExit.AddInstances(GetInstancesByLayerIncludingAbove(0));
  toExit.AddStateComponents(FromAllAbove(0, &CanvasLayer::Scripts));
  TransitionObject toDestroy;
  toDestroy.AddInstances(toExit.AllInstances());
  const auto tell = [](TransitionObject& group, void (IStateComponent::*farewell)()) {
    // A failing farewell must not keep the instances below from being destroyed.
    Lumen::Frames::Attempt(nullptr, [&] { group.Tell(farewell); });
  };
  tell(toExit, &IStateComponent::ExitState);
  tell(toDestroy, &IStateComponent::Dispose);
  for (const auto& instance : toDestroy.AllInstances()) {
    RemoveInstanceFromAllLayers(instance);
    // A farewell may have destroyed the instance itself, so the handle is checked.
    if (instance) instance->Destroy();
  }
}

const CanvasLayer& CanvasManager::At(int layer) const {
  // std::ssize is signed; against an unsigned size, -1 would count as a huge number. With three
  // layers, 0 to 2 pass.
  if (layer < 0 || layer >= std::ssize(layers_)) {
    throw ArgumentException(Format("The canvas has no layer {0}", layer));
  }
  return layers_[layer];
}

template <class Items>
Items CanvasManager::FromAllAbove(int layer, Items (CanvasLayer::*get)() const) const {
  Items all;
  // Doesn't go through At: -1 turns into the largest std::size_t and ends the loop at once, so a
  // layer that doesn't exist gives an empty list instead of an exception.
  for (std::size_t at = layer; at < layers_.size(); ++at) {
    const Items items = (layers_[at].*get)();
    all.insert(all.end(), items.begin(), items.end());
  }
  return all;
}

}  // namespace Veltro
