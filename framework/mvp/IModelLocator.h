#pragma once

#include "base/Event.h"
#include "lumen/scene/Handle.h"

namespace Veltro {

class IModelLocator;
class IVeltroContext;

class IModel {
 public:
  virtual ~IModel() = default;
  virtual void Initialize(IModelLocator& locator, const Ref<IVeltroContext>& context) = 0;
};

// Every model of the app lives here. Nobody else makes one or keeps one alive.
class IModelLocator {
 public:
  virtual ~IModelLocator() = default;

  Event<bool> OnPause;
  Event<> OnUpdate;
  Event<> OnModelsInitialize;
  Event<> OnModelsReset;
  Event<> OnModelsDisposed;

  // The first model that is a T. Throws a KeyNotFoundException when none is.
  template <class T>
  Lumen::Handle<T> Get() {
    return static_cast<T*>(Find(typeid(T), [](IModel& model) -> void* { return dynamic_cast<T*>(&model); }));
  }

  virtual void ResetModels() = 0;
  virtual Ref<IVeltroContext> GetVeltroContext() const = 0;
  virtual void SetVeltroContext(Ref<IVeltroContext> context) = 0;

 protected:
  using Fits = void* (*)(IModel& model);
  virtual void* Find(const std::type_info& type, Fits fits) = 0;
};

}  // namespace Veltro
