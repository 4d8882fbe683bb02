#pragma once

#include <any>
#include <functional>
#include <string>
#include <typeinfo>
#include <vector>

#include "base/Event.h"
#include "base/Fields.h"
#include "lumen/scene/Handle.h"

namespace Veltro {

class IStateComponent;

// What a handler listens to: one message, with one type of payload or with none.
class Channel {
 public:
  template <class TMessage, class TPayload = void>
  static Channel Make(const TMessage& message) {
    Channel channel;
    channel.message_ = message;
    channel.payloadType_ = &typeid(TPayload);
    channel.equal_ = [](const std::any& a, const std::any& b) {
      return std::any_cast<const TMessage&>(a) == std::any_cast<const TMessage&>(b);
    };
    channel.text_ = [](const std::any& value) {
      return FieldType::Of<TMessage>().Text(&std::any_cast<const TMessage&>(value));
    };
    return channel;
  }

  bool operator==(const Channel& other) const {
    return message_.type() == other.message_.type() && *payloadType_ == *other.payloadType_ &&
           equal_(message_, other.message_);
  }

  std::string MessageText() const { return text_(message_); }
  const std::type_info& PayloadType() const { return *payloadType_; }

 private:
  Channel() = default;

  std::any message_;
  const std::type_info* payloadType_;
  bool (*equal_)(const std::any&, const std::any&);
  std::string (*text_)(const std::any&);
};

// Messages among the components of one state machine, which needn't know each other. A message is a value,
// such as a member of an enumeration; who listens names the very value, and the type of the payload that
// comes with it.
//
//   bus->Subscribe(Chat::Closed, this, &Badge::Hide);
//   bus->Subscribe<Chat, int>(Chat::Unread, this, &Badge::ShowCount);
//   bus->SendMessage(Chat::Unread, 3);
class IMessageBus {
 public:
  virtual ~IMessageBus() = default;

  template <class TMessage, class... TPayload, std::derived_from<Tracked> Owner, class Function>
  void Subscribe(const TMessage& message, Owner* owner, Function&& handler) {
    Add({Channel::Make<TMessage, TPayload...>(message), owner,
         Listener<TPayload...>(owner, std::forward<Function>(handler))});
  }
  template <class TMessage, class... TPayload, std::derived_from<Tracked> Owner, class Function>
  void UnSubscribe(const TMessage& message, Owner* owner, Function&& handler) {
    Remove(Channel::Make<TMessage, TPayload...>(message),
           Listener<TPayload...>(owner, std::forward<Function>(handler)));
  }
  virtual void UnSubscribeAll(const IStateComponent& owner) = 0;

  // A handler that fails doesn't keep the message from the others.
  template <class TMessage, class... TPayload>
  void SendMessage(const TMessage& message, const TPayload&... payload) {
    Send(Channel::Make<TMessage, TPayload...>(message),
         [&](const AnyListener& handler) { handler.Call<TPayload...>(payload...); });
  }

 protected:
  struct Subscription {
    Veltro::Channel Channel;
    Lumen::Handle<const Tracked> Owner;
    AnyListener Handler;
  };

  virtual void Add(Subscription subscription) = 0;
  virtual void Remove(const Channel& channel, const AnyListener& handler) = 0;
  virtual void Send(const Channel& channel, const std::function<void(const AnyListener&)>& call) = 0;
};

class MessageBus final : public IMessageBus {
 public:
  void UnSubscribeAll(const IStateComponent& owner) override;

 private:
  void Add(Subscription subscription) override { subscriptions_.push_back(std::move(subscription)); }
  void Remove(const Channel& channel, const AnyListener& handler) override;
  void Send(const Channel& channel, const std::function<void(const AnyListener&)>& call) override;

  std::vector<Subscription> subscriptions_;
};

}  // namespace Veltro
