#pragma once

#include <string>
#include <vector>

#include "core/promises/Promise.h"
#include "framework/statemachine/StateMachineInfo.h"
#include "lumen/scene/Object.h"

namespace Veltro {

class IStateComponent;

// Holds the templates that are on screen, layer above layer. Layers are numbers as in StateLayers; one that
// the scene lacks throws.
class ICanvasManager {
 public:
  using Instance = Lumen::Handle<Lumen::Object>;
  using Components = std::vector<Lumen::Handle<IStateComponent>>;

  virtual ~ICanvasManager() = default;

  virtual void Initialize() = 0;

  // The promise's first listener gives the instance its presenters and views and registers it. One that
  // arrives after a reset is left to whoever asked for it.
  virtual Ref<Promise<Instance>> CreateAssetInstance(int layer, const AssetReference& reference) = 0;
  virtual void RemoveInstanceFromAllLayers(const Instance& instance) = 0;  // destroys nothing

  virtual bool HasInstance(int layer, const AssetReference& reference) const = 0;
  virtual Instance GetAssetInstance(int layer, const AssetReference& reference) const = 0;
  virtual std::vector<AssetReference> GetAssetsByLayer(int layer) const = 0;
  virtual std::vector<AssetReference> GetAssetsByLayerIncludingAbove(int layer) const = 0;
  virtual std::vector<Instance> GetInstancesByLayer(int layer) const = 0;
  virtual std::vector<Instance> GetInstancesByLayerIncludingAbove(int layer) const = 0;
  virtual void SortInstancesOnLayer(int layer, const std::vector<AssetReference>& references) = 0;

  // The components that a state puts on the layers' own objects, by the part that they play in a transition.
  struct Scripts {
    Components Exit;
    Components Destroy;
    Components Initialize;
    Components Enter;
  };
  virtual Scripts CreateScripts(int layer, const std::vector<std::string>& classNames) = 0;

  // Takes leave of everything on all layers and destroys it.
  virtual void Reset() = 0;
};

}  // namespace Veltro
