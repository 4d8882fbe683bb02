/*
 * Lets code find the classes and methods that carry an attribute, without a central list of them.
 * Each macro defines a static Mark, whose constructor links it into one list for the whole
 * process; ReflectionWrapper walks the list and compares attribute types.
 */
#pragma once

#include <boost/preprocessor/cat.hpp>
#include <string_view>
#include <typeindex>
#include <vector>

#include "base/TypeName.h"

// Attributes on classes and methods: one line beside each marks it.
//
//   MARKED_CLASS(Brum::Bindings::RuntimeBindingsAttribute, ShopBindings)
//   MARKED_METHOD(Brum::Bindings::RuntimeBindingsAttribute, ShopBindings, Bind)
#define MARKED_CLASS(Attribute, Class) MARKED_METHOD_NAMED(Attribute, Class, "")
// The name is otherwise kept only as text, so the static_assert is what makes a misspelt method a
// compile error.
#define MARKED_METHOD(Attribute, Class, Method) \
  static_assert(requires { &Class::Method; });  \
  MARKED_METHOD_NAMED(Attribute, Class, #Method)
// __COUNTER__ gives each mark in a source file its own variable name. BOOST_PP_CAT expands it
// before joining, which ## alone would not.
#define MARKED_METHOD_NAMED(Attribute, Class, Method)                                         \
  [[maybe_unused]] static const ::Veltro::Brum::Utilities::SystemWrappers::Mark BOOST_PP_CAT( \
      mark, __COUNTER__){typeid(Attribute), typeid(Class), Method};

namespace Veltro::Brum {
namespace Bindings {

struct RuntimeBindingsAttribute {};
struct EditorBindingsAttribute {};

}  // namespace Bindings

namespace Utilities::SystemWrappers {

// Must stay at its address, since the list points to it, and so must the text behind Method. The
// macros see to both with static objects and string literals.
struct Mark {
  Mark(std::type_index attribute, std::type_index type, std::string_view method);

  std::type_index Attribute;
  std::type_index Class;
  std::string_view Method;  // empty: the class itself is marked
  const Mark* Next;
};

class ReflectionWrapper {
 public:
  template <class TAttribute>
  static std::vector<const Mark*> GetMethodsMarkedWithAttribute() {
    return Find(typeid(TAttribute), true);
  }
  template <class TAttribute>
  static std::vector<const Mark*> GetClassesWithAttribute() {
    return Find(typeid(TAttribute), false);
  }

 private:
  static std::vector<const Mark*> Find(std::type_index attribute, bool methods);
};

}  // namespace Utilities::SystemWrappers
}  // namespace Veltro::Brum
