#pragma once

#include <boost/describe/class.hpp>

#include "base/TypeName.h"
#include "lumen/scene/Object.h"

namespace Veltro {

// A component that exists once and makes itself when it is first asked for, on an object that survives scene
// loads.
template <class T>
class SingletonBehaviour : public Lumen::Component {
 public:
  static Lumen::Handle<T> Instance() {
    if (!instance_) {
      const Lumen::Handle<Lumen::Object> object = Lumen::Object::Make("(singleton) " + TypeName<T>());
      object->Persist();
      instance_ = object->Add<T>();
    }
    return instance_;
  }

 protected:
  void WhenCreated() override {
    if (!instance_) instance_ = static_cast<T*>(this);
  }

 private:
  static inline Lumen::Handle<T> instance_;

  BOOST_DESCRIBE_CLASS(SingletonBehaviour, (Lumen::Component), (), (), ())
};

}  // namespace Veltro
