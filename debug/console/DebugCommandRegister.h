#pragma once

#include <vector>

#include "debug/console/DebugConsole.h"

namespace Veltro {

// Makes one object of each class of commands. The console beside it knows them as long as this lives.
class DebugCommandRegister final : public Lumen::Component {
 protected:
  void WhenCreated() override;
  void WhenDestroyed() override;

 private:
  Lumen::Handle<DebugConsole> console_;
  std::vector<Ref<DebugCommand>> commands_;
};

}  // namespace Veltro
