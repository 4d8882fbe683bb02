#pragma once

#include "framework/mvp/ModelLocatorBehaviour.h"
#include "lumen/scene/Object.h"

namespace Veltro {

// The base of components that designers place in the main scene. Each waits for one kind of happening and
// reacts through the models; nobody calls them.
class WatcherBehaviour : public ModelLocatorBehaviour {
 public:
  const std::string& Name() const { return Owner().Name(); }

 protected:
  virtual void Initialize() {}
  virtual void Dispose() {}  // when a scene ends, the models may have gone before

  void WhenEnabled() final { Initialize(); }
  void WhenDisabled() final { Dispose(); }
};

}  // namespace Veltro
