#pragma once

#include "core/promises/DisposablePromise.h"

namespace Veltro {

class UnfulfilledPromiseException : public Exception {
 public:
  UnfulfilledPromiseException() : Exception("Condition did not fulfill promise") {}
};

// Follows a promise of values as one without: same progress, same failure.
template <class... T>
class PromiseWrapper : public DisposablePromise<> {
 public:
  static Ref<PromiseWrapper> Make(const Ref<Promise<T...>>& promise) {
    const auto wrapper = Registered(new PromiseWrapper);
    wrapper->Wrap(promise);
    return wrapper;
  }

  Ref<IDisposablePromise> Wrap(const Ref<Promise<T...>>& promise) {
    promise->Then(WhileAlive(this, &PromiseWrapper::WhenFulfilled))
        ->Progress(WhileAlive(this, &BasePromise::ReportProgress))
        ->Fail(WhileAlive(this, &BasePromise::ReportFail));
    return std::static_pointer_cast<PromiseWrapper>(shared_from_this());
  }

 protected:
  PromiseWrapper() = default;

  virtual void WhenFulfilled(Passed<T>...) { Dispatch(); }
};

// A wrapper whose outcome a condition decides from the values, by settling it. The condition is named like a
// listener; it gets the values and the wrapper.
template <class... T>
class ConditionalPromiseWrapper : public PromiseWrapper<T...> {
 public:
  template <class... Named>
  static Ref<ConditionalPromiseWrapper> Make(const Ref<Promise<T...>>& promise, Named&&... condition) {
    const auto wrapper = DisposablePromise<>::Registered(new ConditionalPromiseWrapper);
    wrapper->condition_ = {std::forward<Named>(condition)...};
    wrapper->Wrap(promise);
    return wrapper;
  }

 protected:
  ConditionalPromiseWrapper() = default;

  void WhenFulfilled(Passed<T>... values) override {
    if (!condition_) return this->Dispatch();
    condition_(values..., std::static_pointer_cast<Promise<>>(this->shared_from_this()));
    this->ReportFail(MakeFailure<UnfulfilledPromiseException>());  // unless the condition has settled it
  }

 private:
  Listener<T..., Ref<Promise<>>> condition_;
};

// The same for a promise that keeps its values: its first Dispatch asks the condition, which usually
// dispatches again, perhaps with other values.
template <class... T>
class ConditionalPromise : public DisposablePromise<T...> {
 public:
  static Ref<ConditionalPromise> Make() {
    return DisposablePromise<T...>::Registered(new ConditionalPromise);
  }

  template <class... Named>
  Ref<ConditionalPromise> Condition(Named&&... condition) {
    condition_ = {std::forward<Named>(condition)...};
    return Self();
  }

  void Dispatch(T... values) override {
    const auto condition = std::exchange(condition_, {});
    if (!condition) return Promise<T...>::Dispatch(std::move(values)...);
    const auto self = Self();
    condition(values..., self);
    self->ReportFail(MakeFailure<UnfulfilledPromiseException>());
  }

 protected:
  ConditionalPromise() = default;

 private:
  Ref<ConditionalPromise> Self() {
    return std::static_pointer_cast<ConditionalPromise>(this->shared_from_this());
  }

  Listener<T..., Ref<ConditionalPromise>> condition_;
};

}  // namespace Veltro
