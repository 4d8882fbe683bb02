#pragma once

#include "framework/mvp/IModelLocator.h"
#include "lumen/scene/Component.h"

namespace Veltro {

class Error;

// A component that needs models.
class ModelLocatorBehaviour : public Lumen::Component {
 public:
  IModelLocator& ModelLocator();  // of the scene

  template <class T>
  Lumen::Handle<T> Get() {
    return ModelLocator().Get<T>();
  }
  Ref<IVeltroContext> GetVeltroContext() { return ModelLocator().GetVeltroContext(); }

  // Tells the player. The callback runs when the error is dismissed.
  void ThrowError(const Ref<const Error>& error);
  void ThrowError(const Ref<const Error>& error, const Listener<>& callback);
  // The same where only a restart of the app helps, whether or not this component is still there by then.
  void ThrowErrorAndRestart(const Ref<const Error>& error);
  Listener<> RestartCallback();

 private:
  Lumen::Handle<IModelLocator> modelLocator_;
};

}  // namespace Veltro
