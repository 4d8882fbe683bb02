/*
 * Makes and starts the models when Find is first called, then answers requests from a cache by
 * type. A type not cached yet is tried on the models in the order they were added.
 */
#include "framework/mvp/ModelLocator.h"

#include "base/Classes.h"
#include "lumen/scene/Object.h"

namespace Veltro {

DESCRIBE(ModelLocator, (Lumen::Component), ())

void ModelLocator::AddModel(Ref<IModel> model) {
  // Hands over the context as it is now, so set it before the first request.
  model->Initialize(*this, context_);
  allModels_.push_back(std::move(model));
}

void* ModelLocator::Find(const std::type_info& type, Fits fits) {
  // Set before creating, so that a model asking for another in its Initialize doesn't start all
  // this again.
  if (!std::exchange(modelsCreated_, true)) {
    CreateModels();
    for (const auto& component : Owner().GetAllBelow<Lumen::Component>()) {
      if (auto* model = dynamic_cast<IModel*>(component.Get())) {
        AddModel(std::shared_ptr<IModel>(component->shared_from_this(), model));
      }
    }
    InitializeModels();
  }

  if (const auto known = modelsCache_.find(type); known != modelsCache_.end()) return known->second;
  for (const auto& model : allModels_) {
    // Keeps the pointer as cast to the requested type, which can differ from that to IModel.
    // Misses aren't kept.
    if (void* found = fits(*model)) return modelsCache_[type] = found;
  }
  throw KeyNotFoundException(std::string(SimpleTypeName(type)) +
                             " not found. Was it added to the ModelLocator?");
}

}  // namespace Veltro
