/*
 * Delivers each message at once to the handlers whose channel equals the one sent on, in order of
 * subscription. Equal means the same message type, value and payload type. Nothing is kept for
 * those who subscribe later.
 */
#include "framework/statemachine/MessageBus.h"

#include <algorithm>

#include "framework/statemachine/IStateComponent.h"
#include "lumen/device/EngineLog.h"

namespace Veltro {

void MessageBus::Remove(const Channel& channel, const AnyListener& handler) {
  // Takes out one match, so a handler that subscribed twice is still called once per message.
  const auto first = std::ranges::find_if(subscriptions_, [&](const Subscription& one) {
    return one.Handler == handler && one.Channel == channel;
  });
  if (first != subscriptions_.end()) subscriptions_.erase(first);
}

void MessageBus::UnSubscribeAll(const IStateComponent& owner) {
  const auto* component = dynamic_cast<const Tracked*>(&owner);
  std::erase_if(subscriptions_, [&](const Subscription& one) { return one.Owner == component; });
}

void MessageBus::Send(const Channel& channel, const std::function<void(const AnyListener&)>& call) {
  // The copy settles who hears this message; a handler added meanwhile hears the next one.
  std::vector<AnyListener> handlers;  // which may subscribe and unsubscribe
  for (const Subscription& one : subscriptions_) {
    if (one.Channel == channel) handlers.push_back(one.Handler);
  }
  for (const AnyListener& handler : handlers) {
    try {
      call(handler);
    } catch (...) {
      // Channel::Make gives a message without payload the type void, which the warning leaves out.
      const bool bare = channel.PayloadType() == typeid(void);
      Lumen::EngineLog::Warning(Format(
          "Failed to invoke subscriber with message {0}{1}. Error: {2}", channel.MessageText(),
          bare ? "" : " and payload of type " + TypeName(channel.PayloadType()), CurrentFailure()->what()));
    }
  }
}

}  // namespace Veltro
