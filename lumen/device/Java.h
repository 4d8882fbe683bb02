#pragma once

#include <concepts>
#include <cstdint>
#include <functional>
#include <map>
#include <span>
#include <string>
#include <string_view>
#include <utility>
#include <variant>
#include <vector>

#include "base/Exception.h"
#include "base/Ref.h"
#include "base/TextMap.h"

namespace Lumen {

class JavaException : public Veltro::Exception {
 public:
  using Exception::Exception;
};

// Android classes and their objects. A host answers for them, where there is one, on any thread. What can't
// be called, and what answers something else than is asked for, throws a JavaException.
//
//   if (Java::CallStatic<bool>("com.kelvane.android.Connectivity", "isConnected")) ...
//   const auto box = Java::CallStatic<Ref<Java::Object>>("com.kelvane.android.NativeMessageBox", "instance");
//   Java::OnUiThread([box] { box->Call("showMessage", Java::Activity(), "Veltro", "Hello", "OK"); });
class Java {
 public:
  class Object;

  // What is passed and answered: nothing, or one of these. Numbers come in one width, and need no box. A text
  // can be absent.
  using Value = std::variant<std::monostate, bool, std::int64_t, double, Veltro::Text,
                             std::vector<std::string>, Veltro::Ref<Object>>;

  // Released with the last reference to it.
  class Object {
   public:
    virtual ~Object() = default;

    template <class Result = void, class... Arguments>
    Result Call(std::string_view method, const Arguments&... arguments) {
      return As<Result>(Answer(method, std::vector<Value>{ToValue(arguments)...}), method);
    }

   protected:
    virtual Value Answer(std::string_view method, std::span<const Value> arguments) = 0;
  };

  class Host {
   public:
    virtual ~Host() = default;

    virtual Value CallStatic(std::string_view type, std::string_view method,
                             std::span<const Value> arguments) = 0;
    virtual Value GetStatic(std::string_view type, std::string_view field) = 0;
    virtual Veltro::Ref<Object> Activity() = 0;
    virtual void OnUiThread(std::function<void()> work) = 0;
  };
  static void SetHost(Veltro::Ref<Host> host);

  template <class Result = void, class... Arguments>
  static Result CallStatic(std::string_view type, std::string_view method, const Arguments&... arguments) {
    return As<Result>(Answering(type)->CallStatic(type, method, std::vector<Value>{ToValue(arguments)...}),
                      method);
  }
  // A constructor is to the host the static method "new", a name that no other can have.
  template <class... Arguments>
  static Veltro::Ref<Object> New(std::string_view type, const Arguments&... arguments) {
    return CallStatic<Veltro::Ref<Object>>(type, "new", arguments...);
  }
  // A java.util.HashMap.
  static Veltro::Ref<Object> NewMap(const Veltro::NamedValues<Value>& entries);
  template <class Result>
  static Result GetStatic(std::string_view type, std::string_view field) {
    return As<Result>(Answering(type)->GetStatic(type, field), field);
  }

  static Veltro::Ref<Object> Activity();               // the app's window on the device
  static void OnUiThread(std::function<void()> work);  // the device's own dialogs belong to that thread

  // An object that runs these functions, for a class that wants to be called back.
  using Methods = std::map<std::string, std::function<void(std::span<const Value> arguments)>, std::less<>>;
  static Veltro::Ref<Object> Implement(std::string type, Methods methods);

 private:
  static Veltro::Ref<Host> Answering(std::string_view type);
  [[noreturn]] static void ThrowOtherType(std::string_view member);

  template <class Argument>
  static Value ToValue(const Argument& argument) {
    if constexpr (std::integral<Argument> && !std::same_as<Argument, bool>) {
      return static_cast<std::int64_t>(argument);
    } else if constexpr (std::floating_point<Argument>) {
      return static_cast<double>(argument);
    } else if constexpr (std::convertible_to<Argument, std::string_view>) {
      return Veltro::Text(std::string_view(argument));
    } else if constexpr (std::convertible_to<Argument, Veltro::Ref<Object>>) {
      return Veltro::Ref<Object>(argument);
    } else {
      return argument;
    }
  }
  template <class Result>
  static Result As(Value answer, std::string_view member) {
    if constexpr (!std::is_void_v<Result>) {
      if (auto* result = std::get_if<Result>(&answer)) return std::move(*result);
      ThrowOtherType(member);
    }
  }
};

}  // namespace Lumen
