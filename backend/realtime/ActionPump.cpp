#include "backend/realtime/ActionPump.h"

#include "lumen/device/EngineLog.h"

namespace Veltro {

void ActionPump::Run(const std::weak_ptr<ActionPump>& pump) {
  while (const auto self = pump.lock()) {
    const auto action = self->queue_->Take();
    if (!action) return;
    self->Guard(action);
  }
}

// Whatever others send, it costs no more than itself.
void ActionPump::WhenThrown(const Failure& exception) { Lumen::EngineLog::Warning(FullText(exception)); }

}  // namespace Veltro
