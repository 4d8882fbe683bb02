#pragma once

#include "lumen/scene/Component.h"

namespace Veltro {

// Installs the targets of the log: the engine's console, the system's log and the buffer for reports.
class VeltroLoggerComponent : public Lumen::Component {
 public:
  static void StartupLogger();  // once, however often it is called

 protected:
  void WhenCreated() override { StartupLogger(); }
};

}  // namespace Veltro
