#pragma once

#include <atomic>
#include <cstdint>
#include <functional>
#include <memory>
#include <mutex>
#include <optional>
#include <tuple>
#include <utility>
#include <vector>

#include "base/Event.h"
#include "base/Exception.h"
#include "base/Ref.h"
#include "base/Text.h"

namespace Veltro {

enum class PromiseState : std::int32_t { Fulfilled, Failed, Pending };

// What an aborted promise fails with.
class OperationAbortedException : public Exception {
 public:
  using Exception::Exception;
};

// Something that ends once, well or badly. The call that settles it calls the listeners, in the order of
// adding: first those of the outcome, then those of Finally. After that the promise lets go of them all. A
// listener that comes later runs at once if it fits the outcome, and never if it doesn't.
//
// Listeners are named as in an Event: by a Listener, or by the owner and a method or lambda. Adding an equal
// one again changes nothing.
class BasePromise : public std::enable_shared_from_this<BasePromise> {
 public:
  // Told what listeners throw. An exception of its own reaches whoever settles the promise.
  static Event<Failure> OnCallbackException;

  BasePromise(const BasePromise&) = delete;
  BasePromise& operator=(const BasePromise&) = delete;
  virtual ~BasePromise();

  PromiseState State() const { return state_; }
  float CurrentProgress() const { return progress_; }
  bool Aborted() const { return aborted_; }

  template <class... Named>
  Ref<BasePromise> Progress(Named&&... listener) {
    return AddProgress(Listener<float>(std::forward<Named>(listener)...));
  }
  template <class... Named>
  Ref<BasePromise> Fail(Named&&... listener) {
    return AddFail(Listener<Failure>(std::forward<Named>(listener)...));
  }
  template <class... Named>
  Ref<BasePromise> Finally(Named&&... listener) {
    return AddFinally(Listener<>(std::forward<Named>(listener)...));
  }

  template <class... Named>
  void RemoveProgressListener(Named&&... listener) {
    Remove(onProgress_, Listener<float>(std::forward<Named>(listener)...));
  }
  template <class... Named>
  void RemoveFailListener(Named&&... listener) {
    Remove(onFail_, Listener<Failure>(std::forward<Named>(listener)...));
  }
  template <class... Named>
  void RemoveFinallyListener(Named&&... listener) {
    Remove(onFinally_, Listener<>(std::forward<Named>(listener)...));
  }
  void RemoveListeners();  // those for success only
  void RemoveAllListeners();

  // A settled promise ignores these. Only a late Abort leaves a line in the log.
  void ReportFail(const Failure& failure);
  void ReportProgress(float progress);
  void Abort(Text message = {}, Failure inner = {});

 protected:
  explicit BasePromise(std::function<void()> abortAction);

  // The end of the settlement, when nobody listens any more.
  virtual void WhenSettled() {}

  // The toolkit's promises have an answer of their own to these.
  virtual void ReportCallbackException(const Failure& exception) const;
  virtual Failure MakeAbortFailure(Text message, Failure inner) const;
  virtual void AbortedTooLate() const;

 private:
  template <class... T>
  friend class Promise;

  using Listeners = std::vector<AnyListener>;

  virtual void CallWithValues(const AnyListener& listener) const = 0;

  // They return the promise because the listener may have been the last to hold it.
  Ref<BasePromise> AddSuccess(AnyListener listener);
  Ref<BasePromise> AddProgress(Listener<float> listener);
  Ref<BasePromise> AddFail(Listener<Failure> listener);
  Ref<BasePromise> AddFinally(Listener<> listener);
  bool Keep(Listeners& list, AnyListener& listener);
  void Remove(Listeners& list, const AnyListener& listener);

  // Locked if the promise is pending, which it then stays until the lock is released.
  std::unique_lock<std::mutex> WhilePending();
  void Fulfil(std::unique_lock<std::mutex> pending);
  bool TryFail(const Failure& failure);
  void Complete();

  template <class Member>
  Member Take(Member& member);
  template <class Function>
  void Guard(const Function& function) const;

  // Promises are settled, aborted and disposed of on different threads. Under the lock no code of others
  // runs, so whatever leaves a list is released behind it.
  std::mutex mutex_;
  std::atomic<PromiseState> state_ = PromiseState::Pending;
  std::atomic<float> progress_ = 0;
  std::atomic<bool> aborted_ = false;
  Listeners onSuccess_;
  Listeners onProgress_;
  Listeners onFail_;
  Listeners onFinally_;
  std::function<void()> abortAction_;
  Failure failure_;
};

// A promise of values, or of none: Promise<> only tells that something is done.
//
//   scores->Load()
//       ->Then(this, &ScoreView::Show)
//       ->Fail(this, [this](const Failure& why) { ThrowError(Error::Generic, why); });
template <class... T>
class Promise : public BasePromise {
 public:
  // When the promise is aborted, the action runs after the listeners.
  explicit Promise(std::function<void()> abortAction = {}) : BasePromise(std::move(abortAction)) {}

  template <class... Named>
  Ref<Promise> Then(Named&&... listener) {
    return Self(AddSuccess(Listener<T...>(std::forward<Named>(listener)...)));
  }
  template <class... Named>
  Ref<Promise> Progress(Named&&... listener) {
    return Self(BasePromise::Progress(std::forward<Named>(listener)...));
  }
  template <class... Named>
  Ref<Promise> Fail(Named&&... listener) {
    return Self(BasePromise::Fail(std::forward<Named>(listener)...));
  }
  template <class... Named>
  Ref<Promise> Finally(Named&&... listener) {
    return Self(BasePromise::Finally(std::forward<Named>(listener)...));
  }

  template <class... Named>
  void RemoveListener(Named&&... listener) {
    Remove(onSuccess_, Listener<T...>(std::forward<Named>(listener)...));
  }

  // Fulfils the promise, unless it is settled.
  virtual void Dispatch(T... values) {
    auto pending = WhilePending();
    if (!pending) return;
    values_.emplace(std::move(values)...);
    Fulfil(std::move(pending));
  }

 private:
  void CallWithValues(const AnyListener& listener) const override {
    std::apply([&](const T&... values) { listener.Call<T...>(values...); }, *values_);
  }
  static Ref<Promise> Self(Ref<BasePromise> self) {
    return std::static_pointer_cast<Promise>(std::move(self).Shared());
  }

  std::optional<std::tuple<T...>> values_;
};

}  // namespace Veltro
