/*
 * Keeps the instances of a layer as a list of pairs of reference and instance. Adding refuses a
 * reference that is there already, so a lookup can stop at its first match. The list keeps the
 * order of adding, while sorting moves the objects on the canvas and leaves the list as it is.
 */
#include "framework/statemachine/CanvasLayer.h"

#include <algorithm>
#include <ranges>

#include "base/Format.h"
#include "lumen/scene/Transform.h"

namespace Veltro {

std::vector<AssetReference> CanvasLayer::AssetReferences() const {
  const auto references = std::views::keys(instances_);
  return {references.begin(), references.end()};
}

// Returns a copy, so the caller can remove instances from the layer while going through it.
std::vector<CanvasLayer::Instance> CanvasLayer::Instances() const {
  const auto instances = std::views::values(instances_);
  return {instances.begin(), instances.end()};
}

// The pointer leads into the vector and holds until the next instance is added or removed.
const CanvasLayer::Instance* CanvasLayer::TryGetInstance(const AssetReference& reference) const {
  const auto found = std::ranges::find(instances_, reference, &Entry::first);
  return found == instances_.end() ? nullptr : &found->second;
}

const CanvasLayer::Instance& CanvasLayer::GetInstance(const AssetReference& reference) const {
  if (const Instance* instance = TryGetInstance(reference)) return *instance;
  throw KeyNotFoundException("Unable to get instance which does not exist");
}

void CanvasLayer::AddInstance(const AssetReference& reference, const Instance& instance) {
  if (TryGetInstance(reference)) {
    throw ArgumentException(Format("{0} is on this layer already", reference.AssetPath));
  }
  instances_.emplace_back(reference, instance);
}

void CanvasLayer::RemoveInstance(const Instance& instance) {
  // Goes by the object, not the reference. An instance that isn't on this layer changes nothing,
  // so the manager can ask each layer in turn.
  std::erase_if(instances_, [&](const Entry& entry) { return entry.second == instance; });
}

void CanvasLayer::Sort(const std::vector<AssetReference>& references) const {
  // Each one goes to the top in turn, so the last named ends up highest and those not named sink
  // below. An unknown reference throws after the ones before it have moved.
  for (const AssetReference& reference : references) GetInstance(reference)->Transform().SetLastSibling();
}

std::vector<Lumen::Handle<IStateComponent>> CanvasLayer::Scripts() const {
  return Object->GetAll<IStateComponent>();
}

}  // namespace Veltro
