/*
 * Holds messages until somebody fetches them. The event raised for subscribers carries no message,
 * so they take it themselves with Peek or Pop. Posting, subscribing and enabling can raise it,
 * though only while the model is enabled and the queue holds something; while it is disabled,
 * messages go on gathering.
 */
#pragma once

#include <deque>

#include "framework/errors/IErrorModel.h"
#include "framework/mvp/Model.h"

namespace Veltro {

// The queue behind a model of messages. Who derives from it can give it another order than that of posting.
template <class TMessage>
class MessengerModelBase : public Model, public virtual IMessengerModel<TMessage> {
 public:
  using Message = typename IMessengerModel<TMessage>::Message;

  // Raises the event for all subscribers, so earlier ones hear again of messages that still wait.
  void Subscribe(Listener<> subscriber) override {
    subscribers_.Add(std::move(subscriber));
    SendMessages();
  }
  void Unsubscribe(const Listener<>& subscriber) override { subscribers_.Remove(subscriber); }
  void ClearSubscribers() override { subscribers_.RemoveAll(); }

  bool IsEnable() const override { return isEnable_; }
  void Enable() override {
    if (!std::exchange(isEnable_, true)) SendMessages();
  }
  void Disable() override { isEnable_ = false; }

  void Post(const Message& message) override {
    if (AddToQueue(message)) SendMessages();
  }

  bool Any() const override { return !queue_.empty(); }
  // Throws std::out_of_range on an empty queue. Pop relies on this, as pop_front on an empty deque
  // is undefined.
  Message Peek() const override { return queue_.at(0); }
  Message Pop() override {
    const Message first = Peek();
    queue_.pop_front();
    return first;
  }
  void Clear() override {
    queue_.clear();
    this->Cleared.Raise();
  }

  void Reset() override {
    // Emptied first, so that Enable has no old messages to announce.
    Clear();
    Enable();
  }
  void Dispose() override { ClearSubscribers(); }

 protected:
  // Whether the message was taken in.
  virtual bool AddToQueue(const Message& message) {
    queue_.push_back(message);
    return true;
  }

  std::deque<Message> queue_;

 private:
  void SendMessages() {
    if (isEnable_ && Any()) subscribers_.Raise();
  }

  Event<> subscribers_;
  bool isEnable_ = true;
};

}  // namespace Veltro
