#include "backend/realtime/ActionPump.h"

#include "lumen/device/EngineLog.h"

namespace Veltro {

void ActionPump::Actions::Add(std::function<void()> action) {
  const std::scoped_lock lock(mutex_);
  waiting_.push_back(std::move(action));
}

std::function<void()> ActionPump::Actions::Take() {
  const std::scoped_lock lock(mutex_);
  if (waiting_.empty()) return {};
  auto action = std::move(waiting_.front());
  waiting_.pop_front();
  return action;
}

void ActionPump::Run(const std::weak_ptr<ActionPump>& pump) {
  while (const auto self = pump.lock()) {
    const auto action = self->queue_->Take();
    if (!action) return;
    self->Guard(action);
  }
}

void ActionPump::WhenThrown(const Failure& exception) { Lumen::EngineLog::Fault(exception); }

}  // namespace Veltro
