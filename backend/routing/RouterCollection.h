#pragma once

#include <memory>
#include <typeindex>
#include <unordered_map>
#include <vector>

#include "base/Event.h"
#include "base/Exception.h"
#include "base/TypeName.h"

namespace Veltro {

// Many records of one type. For the router that is a type of its own.
template <class T>
using Sequence = const std::vector<Ref<T>>;

// Published when a subscriber throws: whose data it was, and what it threw.
class DataRouterException : public Exception {
 public:
  DataRouterException(const std::string& type, Failure inner);
};

// The subscribers of one type of record, in the order of subscribing.
template <class T>
class Router {
 public:
  using Record = Ref<const T>;

  Event<Record> Actions;

  // What a subscriber throws reaches the caller; the subscribers behind it aren't called.
  void Publish(const Record& record) const { Actions.Raise(record); }

  bool TryPublish(const Record& record, Failure& exception) const {
    try {
      Publish(record);
      return true;
    } catch (...) {
      exception = CurrentFailure();
      return false;
    }
  }
};

// Routers by type of record. The type named in the call counts, not that of the object; a record and its
// read-only interface are the same type.
class RouterCollection {
 public:
  template <class T, class... Named>
  void Subscribe(Named&&... handler) {
    RouterOf<T>().Actions.Add(std::forward<Named>(handler)...);
  }
  template <class T, class... Named>
  void Unsubscribe(Named&&... handler) {
    RouterOf<T>().Actions.Remove(std::forward<Named>(handler)...);
  }

  template <class T>
  void Publish(const Ref<const T>& record) {
    Failure thrown;
    if (RouterOf<T>().TryPublish(record, thrown)) return;
    RouterOf<DataRouterException>().Publish(
        MakeRef<const DataRouterException>(NameOf(record), std::move(thrown)));
  }

 private:
  template <class T>
  static std::string NameOf(const Ref<T>&) {
    return TypeName<T>();
  }
  template <class T>
  static std::string NameOf(const List<Ref<T>>&) {
    return "Sequence<" + TypeName<T>() + ">";
  }

  template <class T>
  Router<std::remove_const_t<T>>& RouterOf() {
    using Kept = Router<std::remove_const_t<T>>;
    std::shared_ptr<void>& router = routers_[typeid(Kept*)];
    if (!router) router = std::make_shared<Kept>();
    return *static_cast<Kept*>(router.get());
  }

  std::unordered_map<std::type_index, std::shared_ptr<void>> routers_;
};

// For whoever brings records to others.
class RecordSource {
 public:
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

 protected:
  ~RecordSource() = default;
  virtual RouterCollection& Routers() = 0;
};

}  // namespace Veltro
