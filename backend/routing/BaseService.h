#pragma once

#include "backend/routing/DataRouterService.h"

namespace Veltro {

class IEbrix;

// The base of the services that stand between the backend and one part of the app.
class BaseService : public Tracked {
 public:
  void Dispose() {
    if (std::exchange(isDisposed_, true)) throw InvalidOperationException("Service already disposed!");
  }

 protected:
  BaseService(Ref<IEbrix> ebrix, Ref<IDataRouterService> router)
      : ebrix_(std::move(ebrix)), router_(std::move(router)) {}

  const Ref<IEbrix>& Ebrix() const { return ebrix_; }
  const Ref<IDataRouterService>& Router() const { return router_; }

 private:
  const Ref<IEbrix> ebrix_;
  const Ref<IDataRouterService> router_;
  bool isDisposed_ = false;
};

// With the model that it writes into.
template <class T>
class BaseServiceOf : public BaseService {
 protected:
  BaseServiceOf(Ref<T> model, Ref<IEbrix> ebrix, Ref<IDataRouterService> router)
      : BaseService(std::move(ebrix), std::move(router)), model_(std::move(model)) {}

  const Ref<T>& Model() const { return model_; }

 private:
  const Ref<T> model_;
};

}  // namespace Veltro
