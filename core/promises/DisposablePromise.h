#pragma once

#include "core/promises/Promise.h"

namespace Veltro {

class IDisposablePromise {
 public:
  virtual ~IDisposablePromise() = default;

  // Lets go of all listeners. The promise itself stays as it is.
  virtual void Dispose() = 0;
};

// Knows the disposable promises that are still pending, and keeps them alive: often nobody else does.
class DisposablePromiseWrapper {
 public:
  static void Register(Ref<IDisposablePromise> promise);
  static void Dispose(const IDisposablePromise& promise);
  static void DisposeAll();  // in the order of making
};

// A promise that the restart of the app disposes of, so that nothing from before it is called afterwards.
template <class... T>
class DisposablePromise : public Promise<T...>, public IDisposablePromise {
 public:
  static Ref<DisposablePromise> Make() { return Registered(new DisposablePromise); }

  static void DisposeAll() { DisposablePromiseWrapper::DisposeAll(); }
  void Dispose() override {
    const auto self = this->shared_from_this();
    DisposablePromiseWrapper::Dispose(*this);
    this->RemoveAllListeners();
  }

 protected:
  DisposablePromise() = default;

  // Only a finished object can be registered, so each class that derives from this one has its own Make.
  template <class Made>
  static Ref<Made> Registered(Made* made) {
    const std::shared_ptr<Made> promise(made);
    DisposablePromiseWrapper::Register(promise);
    return promise;
  }

  void WhenSettled() override { DisposablePromiseWrapper::Dispose(*this); }
};

// A listener for a promise that follows another one: it does nothing once the follower is gone, and keeps it
// alive during the call only.
template <class Follower, class Function>
auto WhileAlive(Follower* follower, Function function) {
  std::weak_ptr<Follower> weak = std::static_pointer_cast<Follower>(follower->shared_from_this());
  return [weak = std::move(weak), function](const auto&... values) {
    if (const auto alive = weak.lock()) std::invoke(function, *alive, values...);
  };
}

}  // namespace Veltro
