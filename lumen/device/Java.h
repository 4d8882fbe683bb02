#pragma once

#include <cstdint>
#include <span>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

#include "base/Exception.h"
#include "base/Ref.h"
#include "base/Text.h"

namespace Lumen {

class JavaException : public Veltro::Exception {
 public:
  using Exception::Exception;
};

// Calls to Android classes. A host answers them, where there is one.
//
//   if (Java::CallStatic<bool>("com.kelvane.android.Connectivity", "isConnected")) ...
class Java {
 public:
  // Numbers come in one width. A text can be absent.
  using Answer = std::variant<std::monostate, bool, std::int64_t, Veltro::Text>;

  class Host {
   public:
    virtual ~Host() = default;
    // On any thread. Throws a JavaException when there is no such class or method.
    virtual Answer CallStatic(std::string_view type, std::string_view method,
                              std::span<const std::string> texts) = 0;
  };
  static void SetHost(Veltro::Ref<Host> host);

  // Throws a JavaException when the call can't be made, also when there is no host, and when the answer is of
  // another type.
  template <class Result = void, class... Texts>
  static Result CallStatic(std::string_view type, std::string_view method, const Texts&... texts) {
    Answer answer = Call(type, method, std::vector<std::string>{std::string(texts)...});
    if constexpr (!std::is_void_v<Result>) {
      if (auto* result = std::get_if<Result>(&answer)) return std::move(*result);
      ThrowOtherType(type, method);
    }
  }

 private:
  static Answer Call(std::string_view type, std::string_view method, std::span<const std::string> texts);
  [[noreturn]] static void ThrowOtherType(std::string_view type, std::string_view method);
};

}  // namespace Lumen
