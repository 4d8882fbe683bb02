#pragma once

#include "framework/mvp/IModelLocator.h"

namespace Veltro {

// The base of nearly every model: initialised once, reset at each restart of the app, disposed of at the end.
class Model : public Tracked, public virtual IModel {
 public:
  IModelLocator& ModelLocator() const { return *locator_; }
  const Ref<IVeltroContext>& VeltroContext() const { return context_; }

  template <class T>
  Lumen::Handle<T> Get() const {
    return ModelLocator().Get<T>();
  }

  void Initialize(IModelLocator& locator, const Ref<IVeltroContext>& context) override;

  // All models exist by now; those behind this one aren't initialised yet.
  virtual void Initialize() {}
  virtual void Reset() {}
  virtual void Dispose() {}

 private:
  void WhenInitialized();
  void WhenReset();
  void WhenDisposed();

  Lumen::Handle<IModelLocator> locator_;
  Ref<IVeltroContext> context_;
};

}  // namespace Veltro
