#include "debug/console/DebugCommandRegister.h"

#include "base/Classes.h"
#include "debug/console/DebugCommand.h"
#include "lumen/scene/Object.h"

namespace Veltro {

DESCRIBE(DebugCommandRegister, (Lumen::Component), ())

void DebugCommandRegister::WhenCreated() {
  console_ = Owner().Get<DebugConsole>();
  for (const CommandClass* commands : CommandClass::All()) {
    console_->Register(commands_.emplace_back(commands->Create()));
  }
}

void DebugCommandRegister::WhenDestroyed() {
  if (!console_) return;  // it has gone before
  for (const auto& commands : commands_) console_->Unregister(commands);
}

}  // namespace Veltro
