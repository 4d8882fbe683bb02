/*
 * Holds a call back until Send is invoked, while its promise can be handed out from the start. The
 * base class keeps the promise and the guard against a second sending; the two templates add the
 * payload and the sender, one for calls without a value and one for calls that return one.
 */
#pragma once

#include "core/promises/Follow.h"

namespace Veltro {

class GameServerCallOrderException : public Exception {
 public:
  GameServerCallOrderException() : Exception("Server calls have been made out of turn") {}
};

// A call to the game's server that is made later, and once.
class IPendingRequest {
 public:
  virtual ~IPendingRequest() = default;

  // Nothing here sets it back, so it stays true after the call has settled.
  bool IsSending = false;
  const Ref<Veltro::Promise<>> Promise = MakeRef<Veltro::Promise<>>();

  virtual void Send() = 0;

 protected:
  // Has to come first in Send, so that a repeated Send throws before the sender is reached.
  void Begin() {
    if (IsSending) throw GameServerCallOrderException();
    IsSending = true;
  }
};

template <class T>
class PendingRequest final : public IPendingRequest {
 public:
  using Sender = std::function<Ref<Veltro::Promise<>>(const PendingRequest&)>;

  PendingRequest(Sender send, T payload) : Payload(std::move(payload)), send_(std::move(send)) {}

  const T Payload;

  void Send() override {
    Begin();
    Follow(send_(*this), Promise);
  }

 private:
  const Sender send_;
};

template <class T, class U>
class PendingRequestWithReturnValue final : public IPendingRequest {
 public:
  using Sender = std::function<Ref<Veltro::Promise<U>>(const PendingRequestWithReturnValue&)>;

  PendingRequestWithReturnValue(Sender send, T payload)
      : Payload(std::move(payload)), send_(std::move(send)) {}

  const T Payload;
  const Ref<Veltro::Promise<U>> PromiseWithReturnValue = MakeRef<Veltro::Promise<U>>();  // settled first

  void Send() override {
    Begin();
    const Ref<Veltro::Promise<U>> call = send_(*this);
    // Linked before Promise, so whoever waits for the value hears of it before those who wait only
    // for the end.
    Follow(call, PromiseWithReturnValue);
    Follow(call, Promise, [](const U&) {});
  }

 private:
  const Sender send_;
};

}  // namespace Veltro
