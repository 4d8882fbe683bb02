#pragma once

#include "backend/routing/RouterCollection.h"

namespace Veltro {

// Brings every part of a backend answer, and every push, to whoever wants records of its type. Subscribers
// are called inside Publish. When one throws, the publisher doesn't notice: a DataRouterException is
// published.
//
//   router->Subscribe<IPlayer>(this, &WalletModel::TakePlayer);  // void TakePlayer(const Ref<IPlayer>&)
class IDataRouterService {
 public:
  virtual ~IDataRouterService() = default;

  template <class T, class... Named>
  void Subscribe(Named&&... handler) {
    Routers().Subscribe<T>(std::forward<Named>(handler)...);
  }
  template <class T, class... Named>
  void Unsubscribe(Named&&... handler) {
    Routers().Unsubscribe<T>(std::forward<Named>(handler)...);
  }
  template <class T>
  void Publish(const Ref<const T>& record) {
    Routers().Publish<T>(record);
  }
  // Publishes the value as a T if it is one. False means that it isn't.
  template <class T, class Declared>
  bool TryPublish(const Ref<Declared>& value) {
    const auto record = dynamic_pointer_cast<const T>(value);
    if (record) Publish<T>(record);
    return static_cast<bool>(record);
  }

 protected:
  virtual RouterCollection& Routers() = 0;
};

// All instances share their subscribers.
class DataRouterService : public IDataRouterService {
 protected:
  RouterCollection& Routers() override;
};

}  // namespace Veltro
