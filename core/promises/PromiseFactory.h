#pragma once

#include "core/promises/Promise.h"

namespace Veltro {

// Promises whose outcome is known from the start. Listeners of that outcome run as soon as they are added.
class PromiseFactory {
 public:
  template <class... T>
  static Ref<Promise<T...>> CreateFulfilledPromise(T... values) {
    const auto promise = MakeRef<Promise<T...>>();
    promise->Dispatch(std::move(values)...);
    return promise;
  }

  template <class... T>
  static Ref<Promise<T...>> CreateFailedPromise(const Failure& exception) {
    const auto promise = MakeRef<Promise<T...>>();
    promise->ReportFail(exception);
    return promise;
  }
  template <class... T>
  static Ref<Promise<T...>> CreateFailedPromise(std::string message) {
    return CreateFailedPromise<T...>(MakeFailure<Exception>(std::move(message)));
  }
};

class PromiseUtil {
 public:
  static Ref<Promise<>> CreateSuccessfulPromise() { return PromiseFactory::CreateFulfilledPromise(); }
  static Ref<Promise<>> CreateFailedPromise(const Failure& exception) {
    return PromiseFactory::CreateFailedPromise(exception);
  }
};

}  // namespace Veltro
