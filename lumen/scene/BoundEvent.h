#pragma once

#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "base/Event.h"
#include "base/Fields.h"
#include "lumen/scene/Handle.h"

namespace Veltro {
struct MethodInfo;
}

namespace Lumen {

class Object;

// The described method of that name on the first of an object's components that has one, and what to call it
// on; none if there is no such.
std::pair<const Veltro::MethodInfo*, void*> FindMethod(const Object& object, std::string_view name);

// A call that a template attaches to an event: a described method, looked up by name on the components of an
// object when the event fires, since some of them are added later than the template is made.
struct BoundCall {
  Handle<Object> Target;
  std::string Method;
  Veltro::KeptJson Argument;      // null: the event's own value
  Handle<Object> ArgumentObject;  // what a path in the argument led to

  void Run(const Veltro::FieldType* type, const void* value) const;
};

void ReadField(BoundCall& call, Veltro::JsonValue json, Veltro::FieldContext& context);
void CopyField(BoundCall& to, const BoundCall& from, Veltro::FieldContext& context);

// An event of a widget. Calls bound in its template come before the listeners that code adds, and stay when
// those are removed.
template <class... Arguments>
class BoundEvent {
 public:
  template <class... Listening>
  void Add(Listening&&... listener) {
    listeners_.Add(std::forward<Listening>(listener)...);
  }
  template <class... Listening>
  void Remove(Listening&&... listener) {
    listeners_.Remove(std::forward<Listening>(listener)...);
  }
  void RemoveAll() { listeners_.RemoveAll(); }

  void Raise(Veltro::Passed<Arguments>... arguments) const {
    const auto bound = bound_;  // a call may destroy the widget
    for (const BoundCall& call : bound) {
      if constexpr (sizeof...(Arguments) == 1) {
        (call.Run(&Veltro::FieldType::Of<Arguments>(), &arguments), ...);
      } else {
        call.Run(nullptr, nullptr);
      }
    }
    listeners_.Raise(arguments...);
  }

  friend void ReadField(BoundEvent& event, Veltro::JsonValue json, Veltro::FieldContext& context) {
    Veltro::ReadField(event.bound_, json, context);
  }
  friend void CopyField(BoundEvent& to, const BoundEvent& from, Veltro::FieldContext& context) {
    Veltro::CopyField(to.bound_, from.bound_, context);
  }

 private:
  std::vector<BoundCall> bound_;
  Veltro::Event<Arguments...> listeners_;
};

}  // namespace Lumen
