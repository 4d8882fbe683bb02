/*
 * Keeps a presenter's handlers while its state is active: registered and initialised on entry,
 * asked in the order they were added until one takes the turn, and disposed of on exit.
 */
#include "app/lobby/widgets/HandlersPresenter.h"

#include <algorithm>

#include "base/Classes.h"

namespace Veltro {

DESCRIBE(HandlersPresenter, (PresenterBehaviour), ())

void HandlersPresenter::OnEnterState() {
  RegisterHandlers();
  for (const auto& handler : handlers_) handler->Initialize();
}

void HandlersPresenter::OnExitState() {
  // The member is emptied before the first Dispose, so a call that comes back here meanwhile finds
  // nothing to dispose of twice.
  for (const auto& handler : std::exchange(handlers_, {})) handler->Dispose();
}

void HandlersPresenter::AddHandler(const Ref<BaseHandler>& handler) {
  // Comes before Initialize, which OnEnterState calls once all handlers are registered.
  handler->SetModelLocator(ModelLocator());
  handlers_.push_back(handler);
}

bool HandlersPresenter::ProcessHandlers() const {
  const auto handlers = handlers_;  // whoever takes the turn has the screen left, which ends them
  return std::ranges::any_of(handlers, [](const auto& handler) { return handler->Handle(); });
}

}  // namespace Veltro
