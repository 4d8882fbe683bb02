#pragma once

#include "framework/app/watchers/WatcherBehaviour.h"

namespace Veltro {

// Brings the device's back, menu and home key to whoever handles them on screen.
class HardwareButtonWatcher : public WatcherBehaviour {
 public:
  Lumen::Handle<Lumen::Object> Root;  // handlers are looked for from here downwards

 protected:
  void Initialize() override;
  void EachFrame() override;

  virtual bool IsHardwareInputEnabled();
};

}  // namespace Veltro
