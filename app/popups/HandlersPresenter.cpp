#include "app/popups/HandlersPresenter.h"

#include <algorithm>

#include "base/Classes.h"
#include "base/TypeName.h"
#include "core/log/Log.h"

namespace Veltro {

DESCRIBE(HandlersPresenter, (PresenterBehaviour), ())

void HandlersPresenter::OnEnterState() {
  RegisterHandlers();
  for (const auto& handler : handlers_) handler->Initialize();
}

void HandlersPresenter::OnExitState() {
  for (const auto& handler : std::exchange(handlers_, {})) handler->Dispose();
}

void HandlersPresenter::AddHandler(const Ref<BaseHandler>& handler) {
  handler->SetModelLocator(ModelLocator());
  handlers_.push_back(handler);
}

bool HandlersPresenter::ProcessHandlers() const {
  const auto handlers = handlers_;  // whoever takes the turn has the screen left, which ends them
  return std::ranges::any_of(handlers, [this](const auto& handler) {
    try {
      return handler->Handle();
    } catch (...) {
      if (handlers_.empty()) throw;  // the screen has been left for one that can't be shown
      Log::Warn(this, "{0} is passed over: {1}", TypeName(typeid(*handler)), CurrentFailure());
      return false;
    }
  });
}

}  // namespace Veltro
