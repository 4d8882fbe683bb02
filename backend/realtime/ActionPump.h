#pragma once

#include <functional>
#include <memory>
#include <optional>

#include "base/Event.h"
#include "base/Exception.h"
#include "core/threads/ActionQueue.h"

namespace Veltro {

// The base of whoever hears from the thread of a connection. What happens there waits in a queue until the
// main thread runs it, one action after the other: an exception costs its own action and no other. Whoever is
// let go of by an action lives until that returns, and hears nothing more.
class ActionPump : public Tracked, public std::enable_shared_from_this<ActionPump> {
 public:
  void RunActions() { Run(weak_from_this()); }

 protected:
  static void Run(const std::weak_ptr<ActionPump>& pump);

  // Other threads keep it by themselves, since its owner may go meanwhile.
  const std::shared_ptr<ActionQueue>& Queue() const { return queue_; }

  // Makes a function for the connection's thread that has the method called by RunActions.
  template <class Self, class... Arguments>
  std::function<void(Arguments...)> Bring(void (Self::*event)(Arguments...)) {
    return [queue = queue_, life = connection_->Life(), self = static_cast<Self*>(this),
            event](Arguments... arguments) {
      queue->Add([=] {
        if (!life.Ended()) (self->*event)(arguments...);
      });
    };
  }
  // What the connection still had to say concerns nobody. The next one can be listened to.
  void ForgetConnection() { connection_.emplace(); }

  // For actions that call several others.
  template <class Call>
  void Guard(const Call& call) {
    try {
      call();
    } catch (...) {
      WhenThrown(CurrentFailure());
    }
  }
  virtual void WhenThrown(const Failure& exception);

 private:
  const std::shared_ptr<ActionQueue> queue_ = std::make_shared<ActionQueue>();
  std::optional<Tracked> connection_{std::in_place};  // owns what is brought
};

}  // namespace Veltro
