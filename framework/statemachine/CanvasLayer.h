#pragma once

#include <utility>
#include <vector>

#include "framework/statemachine/IStateComponent.h"
#include "framework/statemachine/StateMachineInfo.h"
#include "lumen/scene/Object.h"

namespace Veltro {

// The template instances below one of the canvas's objects, in the order of adding.
class CanvasLayer {
 public:
  using Instance = Lumen::Handle<Lumen::Object>;

  explicit CanvasLayer(const Instance& object) : Object(object) {}

  const Instance Object;

  std::vector<AssetReference> AssetReferences() const;
  std::vector<Instance> Instances() const;

  const Instance* TryGetInstance(const AssetReference& reference) const;
  const Instance& GetInstance(const AssetReference& reference) const;  // throws when there is none

  void AddInstance(const AssetReference& reference, const Instance& instance);
  void RemoveInstance(const Instance& instance);

  // Puts these above all others, the last on top.
  void Sort(const std::vector<AssetReference>& references) const;

  // The state components on the layer's own object.
  std::vector<Lumen::Handle<IStateComponent>> Scripts() const;

 private:
  using Entry = std::pair<AssetReference, Instance>;

  std::vector<Entry> instances_;
};

}  // namespace Veltro
