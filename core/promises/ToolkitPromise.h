#pragma once

#include "core/promises/Promise.h"

namespace Veltro::Oxbel::Types::Exceptions {

class OperationAbortedException : public Exception {
 public:
  using Exception::Exception;
};

}  // namespace Veltro::Oxbel::Types::Exceptions

namespace Veltro::Oxbel::Types::Promises {

using Veltro::PromiseState;

// Told what listeners of the toolkit's promises throw. Nobody in the app listens.
extern Event<Failure> OnCallbackException;

// What the client toolkit returns: a promise that tells nobody of its progress, has its own exception for an
// abort, and says nothing when that comes too late.
template <class... T>
class Promise : public Veltro::Promise<T...> {
  using Core = Veltro::Promise<T...>;

 public:
  explicit Promise(std::function<void()> abortAction = {})
      : Core(abortAction), canBeAborted_(abortAction != nullptr) {}

  static constexpr auto& OnCallbackException = Promises::OnCallbackException;

  bool CanBeAborted() const { return canBeAborted_; }

  template <class... Named>
  Ref<Promise> Then(Named&&... listener) {
    return Self(Core::Then(std::forward<Named>(listener)...));
  }
  template <class... Named>
  Ref<Promise> Fail(Named&&... listener) {
    return Self(Core::Fail(std::forward<Named>(listener)...));
  }
  template <class... Named>
  Ref<Promise> Finally(Named&&... listener) {
    return Self(Core::Finally(std::forward<Named>(listener)...));
  }
  void Progress() = delete;

 protected:
  void ReportCallbackException(const Failure& exception) const override {
    OnCallbackException.Raise(exception);
  }
  Failure MakeAbortFailure(Text message, Failure inner) const override {
    return MakeFailure<Exceptions::OperationAbortedException>(std::move(message), std::move(inner));
  }
  void AbortedTooLate() const override {}

 private:
  static Ref<Promise> Self(const Ref<Core>& self) { return static_pointer_cast<Promise>(self); }

  bool canBeAborted_;
};

}  // namespace Veltro::Oxbel::Types::Promises
