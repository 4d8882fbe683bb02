#pragma once

#include "framework/statemachine/CanvasLayer.h"
#include "framework/statemachine/ICanvasManager.h"

namespace Veltro {

class IAssetsProvider;

// The canvas of the state machine. One of its objects that the scene leaves out is no layer, and those above
// it move down by one.
class CanvasManager : public Lumen::Component, public ICanvasManager {
 public:
  Lumen::Handle<Lumen::Object> Screen;
  Lumen::Handle<Lumen::Object> Popup;
  Lumen::Handle<Lumen::Object> Message;
  Lumen::Handle<Lumen::Object> Alert;
  Lumen::Handle<Lumen::Object> Overlay;  // never a layer

  // Else the app's own, from the first template on.
  void SetAssetsProvider(Ref<IAssetsProvider> provider) { provider_ = std::move(provider); }

  void Initialize() override;

  Ref<Promise<Instance>> CreateAssetInstance(int layer, const AssetReference& reference) override;
  void RemoveInstanceFromAllLayers(const Instance& instance) override;

  bool HasInstance(int layer, const AssetReference& reference) const override;
  Instance GetAssetInstance(int layer, const AssetReference& reference) const override;
  std::vector<AssetReference> GetAssetsByLayer(int layer) const override;
  std::vector<AssetReference> GetAssetsByLayerIncludingAbove(int layer) const override;
  std::vector<Instance> GetInstancesByLayer(int layer) const override;
  std::vector<Instance> GetInstancesByLayerIncludingAbove(int layer) const override;
  void SortInstancesOnLayer(int layer, const std::vector<AssetReference>& references) override;

  Scripts CreateScripts(int layer, const std::vector<std::string>& classNames) override;

  void Reset() override;

 private:
  const CanvasLayer& At(int layer) const;
  template <class Items>
  Items FromAllAbove(int layer, Items (CanvasLayer::*get)() const) const;  // from the layer itself, too
  void Register(int layer, const AssetReference& reference, const Instance& instance);

  Ref<IAssetsProvider> provider_;
  std::vector<CanvasLayer> layers_;
  int resets_ = 0;  // what arrives from before the last one belongs to nobody here
};

}  // namespace Veltro
