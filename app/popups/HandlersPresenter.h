#pragma once

#include <vector>

#include "app/popups/BaseHandler.h"
#include "framework/mvp/PresenterBehaviour.h"
#include "framework/statemachine/Trigger.h"

namespace Veltro {

// Keeps things that wait for the player from being shown at once: its handlers are asked in their order, and
// the first that takes the turn has it. They live as long as the screen is entered.
class HandlersPresenter : public PresenterBehaviour {
 public:
  void OnEnterState() override;
  void OnExitState() override;

 protected:
  virtual void RegisterHandlers() = 0;
  void AddHandler(const Ref<BaseHandler>& handler);
  // What a handler calls that leads to a popup: it fires the trigger with what was found.
  template <class... Found>
  Listener<Found...> Fire(const Trigger<Found...>& trigger) {
    return {this, [&trigger](const Found&... found) { trigger.Fire(found...); }};
  }
  bool ProcessHandlers() const;  // whether one has taken the turn

 private:
  std::vector<Ref<BaseHandler>> handlers_;
};

}  // namespace Veltro
