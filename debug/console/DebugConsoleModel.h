#pragma once

#include "debug/console/DebugConsole.h"
#include "framework/mvp/Model.h"

namespace Veltro {

// Tells the monitoring whenever the console is opened.
class DebugConsoleModel final : public Model {
 public:
  void Initialize() override;

 private:
  void WhenOpened();

  Lumen::Handle<DebugConsole> console_;
};

}  // namespace Veltro
