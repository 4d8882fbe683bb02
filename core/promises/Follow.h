#pragma once

#include "core/promises/Promise.h"

namespace Veltro {

inline void FailLike(const Ref<BasePromise>& source, const Ref<BasePromise>& target) {
  source->Fail([target](const Failure& failure) { target->ReportFail(failure); });
}
inline void ProgressLike(const Ref<BasePromise>& source, const Ref<BasePromise>& target) {
  source->Progress([target](float progress) { target->ReportProgress(progress); });
}

// Settles one promise like another: with what the function makes of the values, or with the same failure.
// What the function throws becomes the failure.
//
//   Follow(answer, outcome, [](const Ref<LoginAnswer>& login) { return login->Player; });
template <class... From, class... To, class Function>
void Follow(const Ref<Promise<From...>>& source, const Ref<Promise<To...>>& target, Function make) {
  source->Then([target, make](Passed<From>... values) {
    const auto guarded = [&](const auto& call) {
      try {
        call();
        return true;
      } catch (...) {
        target->ReportFail(CurrentFailure());
        return false;
      }
    };
    if constexpr (sizeof...(To) == 0) {
      if (guarded([&] { make(values...); })) target->Dispatch();
    } else {
      std::optional<std::tuple<To...>> made;
      if (guarded([&] { made.emplace(make(values...)); }))
        std::apply([&](To&... to) { target->Dispatch(std::move(to)...); }, *made);
    }
  });
  FailLike(source, target);
}

template <class... T>
void Follow(const Ref<Promise<T...>>& source, const Ref<Promise<T...>>& target) {
  source->Then([target](Passed<T>... values) { target->Dispatch(values...); });
  FailLike(source, target);
}

// The same, and the target tells its progress too.
template <class... T>
Ref<Promise<T...>> RelayTo(const Ref<Promise<T...>>& source, const Ref<Promise<T...>>& target) {
  ProgressLike(source, target);
  Follow(source, target);
  return source;
}
template <class... From, class... To, class Function>
void RelayTo(const Ref<Promise<From...>>& source, const Ref<Promise<To...>>& target, Function function) {
  ProgressLike(source, target);
  Follow(source, target, std::move(function));
}
// Without the values, the target is never fulfilled.
inline Ref<BasePromise> RelayTo(const Ref<BasePromise>& source, const Ref<BasePromise>& target) {
  ProgressLike(source, target);
  FailLike(source, target);
  return source;
}

// A new promise that follows.
//
//   return Following<Ref<IPlayer>>(answer, [](const Ref<LoginAnswer>& login) { return login->Player; });
template <class... To, class... From, class Function>
Ref<Promise<To...>> Following(const Ref<Promise<From...>>& source, Function make) {
  const auto target = MakeRef<Promise<To...>>();
  Follow(source, target, std::move(make));
  return target;
}

// For those whom the values don't concern.
template <class... T>
Ref<Promise<>> OutcomeOf(const Ref<Promise<T...>>& source) {
  return Following<>(source, [](const T&...) {});
}

}  // namespace Veltro
