#pragma once

#include <deque>

#include "core/promises/Promise.h"

namespace Veltro {

// An answer that is set up before anybody asks. Without a channel it is for whoever gets it.
template <class... T>
class ScriptedAsyncPayload;

template <>
class ScriptedAsyncPayload<> {
 public:
  explicit ScriptedAsyncPayload(Text channel, Failure error = {})
      : Channel(std::move(channel)), Error(std::move(error)) {}
  virtual ~ScriptedAsyncPayload() = default;

  const Text Channel;
  const Failure Error;  // to answer with, if any

  bool IsSuccess() const { return !Error; }
  // The promise fails if it doesn't take this kind of answer.
  void ApplyTo(BasePromise& promise) const;

 protected:
  virtual void Dispatch(BasePromise& promise) const;

  template <class... Values>
  static void DispatchTo(BasePromise& promise, const Values&... values) {
    const auto taker = dynamic_cast<Promise<Values...>*>(&promise);
    if (!taker) throw InvalidOperationException("The promise is of another type than its scripted answer");
    taker->Dispatch(values...);
  }
};

template <class T>
class ScriptedAsyncPayload<T> final : public ScriptedAsyncPayload<> {
 public:
  explicit ScriptedAsyncPayload(T value, Text channel = {})
      : ScriptedAsyncPayload<>(std::move(channel)), P1(std::move(value)) {}

  const T P1;

 protected:
  void Dispatch(BasePromise& promise) const override { DispatchTo(promise, P1); }
};

// Stands behind a fake service: each promise that the service gives away is settled at once with the oldest
// answer of its channel. Any thread may set up answers and ask.
class PromiseResultDriver {
 public:
  explicit PromiseResultDriver(std::string channel) : channel_(std::move(channel)) {}

  void Enqueue(const Ref<const ScriptedAsyncPayload<>>& payload);
  void Drive(BasePromise& promise);

 private:
  const std::string channel_;
  std::mutex mutex_;
  std::deque<Ref<const ScriptedAsyncPayload<>>> payloads_;
};

}  // namespace Veltro
