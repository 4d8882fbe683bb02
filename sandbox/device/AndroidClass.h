#pragma once

#include <initializer_list>
#include <span>
#include <string_view>
#include <vector>

#include "lumen/device/Java.h"

namespace Veltro {

// What a phone's own classes would answer. Each class stands in a file of its own, with its static methods
// and fields by name; "new" is its constructor:
//
//   const AndroidClass version("android.os.Build$VERSION", {{"SDK_INT", [](auto) -> Value { return 33; }}});
class AndroidClass {
 public:
  using Value = Lumen::Java::Value;
  using Arguments = std::span<const Value>;
  struct Member {
    std::string_view Name;
    Value (*Answer)(Arguments arguments) = nullptr;  // or it answers nothing
  };

  // A class of a third party's service passes its calls to ThirdParty, under the service's name.
  AndroidClass(std::string_view name, std::initializer_list<Member> members, std::string_view service = {});

  // Throws a JavaException when there is no such class or member.
  static Value Answer(std::string_view name, std::string_view member, Arguments arguments);

 private:
  std::string_view name_;
  std::vector<Member> members_;
  std::string_view service_;
  const AndroidClass* next_;
};

}  // namespace Veltro
