#pragma once

#include <typeindex>
#include <unordered_map>
#include <vector>

#include "framework/mvp/IModelLocator.h"
#include "lumen/scene/Component.h"

namespace Veltro {

// Owns the models and drives their life. They are all made at the first request, in the order of
// CreateModels; then come the components that are models, on the locator's object and below it.
class ModelLocator : public Lumen::Component, public IModelLocator {
 public:
  static constexpr int CreationOrder = -20;  // whatever else wakes with it may ask for models

  void AddModel(Ref<IModel> model);
  template <std::derived_from<IModel> T>
  void AddModel() {
    AddModel(MakeRef<T>());
  }

  void InitializeModels() { OnModelsInitialize.Raise(); }
  void ResetModels() override { OnModelsReset.Raise(); }
  void DisposeModels() { OnModelsDisposed.Raise(); }

  Ref<IVeltroContext> GetVeltroContext() const override { return context_; }
  void SetVeltroContext(Ref<IVeltroContext> context) override { context_ = std::move(context); }

 protected:
  virtual void CreateModels() = 0;

  void EachFrame() override { OnUpdate.Raise(); }
  void WhenPaused(bool paused) override { OnPause.Raise(paused); }
  void WhenDestroyed() override { DisposeModels(); }

 private:
  void* Find(const std::type_info& type, Fits fits) override;

  Ref<IVeltroContext> context_;
  std::vector<Ref<IModel>> allModels_;
  std::unordered_map<std::type_index, void*> modelsCache_;
  bool modelsCreated_ = false;
};

}  // namespace Veltro
