#pragma once

#include "backend/routing/RouterCollection.h"

namespace Veltro {

// Brings every part of a backend answer, and every push, to whoever wants records of its type. Subscribers
// are called inside Publish. When one throws, the publisher doesn't notice: a DataRouterException is
// published.
//
//   router->Subscribe<IPlayer>(this, &LevelModel::TakePlayer);           // a const Ref<IPlayer>&
//   router->Subscribe<Sequence<ILevel>>(this, &LevelModel::TakeLevels);  // a const List<Ref<ILevel>>&
class IDataRouterService : public RecordSource {
 public:
  virtual ~IDataRouterService() = default;

  // Publishes the value as a T if it is one. False means that it isn't.
  template <class T, class Declared>
  bool TryPublish(const Ref<Declared>& value) {
    const auto record = dynamic_pointer_cast<const T>(value);
    if (record) Publish<T>(record);
    return static_cast<bool>(record);
  }
};

// All instances share their subscribers.
class DataRouterService : public IDataRouterService {
 protected:
  RouterCollection& Routers() override;
};

}  // namespace Veltro
