#include "core/promises/Promise.h"

#include <algorithm>

#include "base/ProcessState.h"
#include "core/log/Log.h"

namespace Veltro {
namespace {

const ProcessState freshPromise([] { BasePromise::OnCallbackException.RemoveAll(); });

}  // namespace

constinit Event<Failure> BasePromise::OnCallbackException;

BasePromise::BasePromise(std::function<void()> abortAction) : abortAction_(std::move(abortAction)) {}

BasePromise::~BasePromise() = default;

// Whether the promise is pending, so that the listener waits.
bool BasePromise::Keep(Listeners& list, AnyListener& listener) {
  const auto pending = WhilePending();
  if (pending && listener && std::find(list.begin(), list.end(), listener) == list.end()) {
    list.push_back(std::move(listener));
  }
  return static_cast<bool>(pending);
}

void BasePromise::Remove(Listeners& list, const AnyListener& listener) {
  AnyListener removed;
  const std::scoped_lock lock(mutex_);
  const auto found = std::find(list.begin(), list.end(), listener);
  if (found == list.end()) return;
  removed = std::move(*found);
  list.erase(found);
}

template <class Member>
Member BasePromise::Take(Member& member) {
  const std::scoped_lock lock(mutex_);
  return std::exchange(member, Member());
}

template <class Function>
void BasePromise::Guard(const Function& function) const {
  try {
    function();
  } catch (...) {
    ReportCallbackException(CurrentFailure());
  }
}

Ref<BasePromise> BasePromise::AddSuccess(AnyListener listener) {
  auto self = shared_from_this();
  if (!Keep(onSuccess_, listener) && state_ == PromiseState::Fulfilled) {
    Guard([&] { CallWithValues(listener); });
    Complete();
  }
  return self;
}

Ref<BasePromise> BasePromise::AddProgress(Listener<float> listener) {
  Keep(onProgress_, listener);
  return shared_from_this();
}

Ref<BasePromise> BasePromise::AddFail(Listener<Failure> listener) {
  auto self = shared_from_this();
  if (!Keep(onFail_, listener) && state_ == PromiseState::Failed) Guard([&] { listener(failure_); });
  return self;
}

Ref<BasePromise> BasePromise::AddFinally(Listener<> listener) {
  auto self = shared_from_this();
  if (!Keep(onFinally_, listener)) Guard(listener);
  return self;
}

void BasePromise::RemoveListeners() { Take(onSuccess_); }

void BasePromise::RemoveAllListeners() {
  Take(onSuccess_);
  Take(onProgress_);
  Take(onFail_);
  Take(onFinally_);
}

std::unique_lock<std::mutex> BasePromise::WhilePending() {
  std::unique_lock lock(mutex_);
  if (state_ != PromiseState::Pending) lock.unlock();
  return lock;
}

void BasePromise::Fulfil(std::unique_lock<std::mutex> pending) {
  const auto self = shared_from_this();
  progress_ = 1;
  state_ = PromiseState::Fulfilled;
  pending.unlock();

  const auto listeners = Take(onSuccess_);
  Guard([&] {
    for (const auto& listener : listeners) CallWithValues(listener);
  });
  Complete();
}

void BasePromise::ReportFail(const Failure& failure) { TryFail(failure); }

bool BasePromise::TryFail(const Failure& failure) {
  const auto self = shared_from_this();
  auto pending = WhilePending();
  if (!pending) return false;
  failure_ = failure;
  state_ = PromiseState::Failed;
  pending.unlock();

  const auto listeners = Take(onFail_);
  Guard([&] {
    for (const auto& listener : listeners) listener.Call<Failure>(failure_);
  });
  Complete();
  return true;
}

void BasePromise::Complete() {
  const auto listeners = Take(onFinally_);
  Guard([&] {
    for (const auto& listener : listeners) listener.Call<>();
  });
  RemoveAllListeners();
  Take(abortAction_);
  WhenSettled();
}

void BasePromise::ReportProgress(float progress) {
  const auto self = shared_from_this();
  auto pending = WhilePending();
  if (!pending) return;
  progress_ = progress;
  const auto listeners = onProgress_;
  pending.unlock();

  Guard([&] {
    for (const auto& listener : listeners) listener.Call<float>(progress);
  });
}

void BasePromise::Abort(Text message, Failure inner) {
  const auto self = shared_from_this();
  const auto action = Take(abortAction_);  // before the settlement lets go of it
  if (!TryFail(MakeAbortFailure(std::move(message), std::move(inner)))) return AbortedTooLate();
  aborted_ = true;
  if (action) action();
}

void BasePromise::ReportCallbackException(const Failure& exception) const {
  OnCallbackException.Raise(exception);
}

Failure BasePromise::MakeAbortFailure(Text message, Failure inner) const {
  return MakeFailure<OperationAbortedException>(std::move(message), std::move(inner));
}

void BasePromise::AbortedTooLate() const {
  Log::Info(this, "Attempted to abort an already resolved promise");
}

}  // namespace Veltro
