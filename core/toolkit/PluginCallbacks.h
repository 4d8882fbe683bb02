#pragma once

#include <atomic>
#include <concepts>

#include "lumen/device/Java.h"

namespace Veltro {

// For Java::Implement: a function that passes the texts of a plug-in on to a method, at once and on its
// thread.
//
//   Java::Implement("com.kelvane.android.facebooklogin.NativeCallback",
//                   {{"onLoginResponse", PassTo(callbacks, &IFacebookLoginNativeCallbacks::LoginComplete)}});
template <class Callbacks, class Declaring, class... Texts>
auto PassTo(const Ref<Callbacks>& callbacks, void (Declaring::*answer)(Texts...)) {
  return [=](std::span<const Lumen::Java::Value> texts) {
    [&]<std::size_t... Index>(std::index_sequence<Index...>) {
      ((*callbacks).*answer)(std::get<Text>(texts[Index])...);
    }
    (std::index_sequence_for<Texts...>());
  };
}

// A plug-in for iOS calls plain functions, which can't tell whom an answer is for: the callbacks of the
// latest bridge get them all. A text that is absent is a null pointer there.
template <class Callbacks>
class LatestCallbacks {
 public:
  void Set(Ref<Callbacks> callbacks) { latest_ = std::move(callbacks).Shared(); }
  Ref<Callbacks> Get() const { return latest_.load(); }

  template <class Declaring, class... Texts>
  void Pass(void (Declaring::*answer)(Texts...), const std::same_as<const char*> auto... texts) const {
    if (const auto callbacks = latest_.load()) {
      ((*callbacks).*answer)((texts ? Text(texts) : Text())...);
    }
  }

 private:
  std::atomic<std::shared_ptr<Callbacks>> latest_;
};

// What plug-ins answer is read on the main thread. An answer that can't be read is the error of its
// operation, unless the plug-in itself tells one.
template <class Error, class Read>
auto ReadAnswer(Ref<Error>& error, const Read& read) -> decltype(read()) {
  try {
    return read();
  } catch (...) {
    if (!error) error = Error::From(CurrentFailure());
    return nullptr;
  }
}
template <class ObjectFactory>
auto ReadError(const ObjectFactory& factory, const Text& json) -> decltype(factory.CreateError(json)) {
  decltype(factory.CreateError(json)) unreadable;
  const auto error = ReadAnswer(unreadable, [&] { return factory.CreateError(json); });
  return error ? error : unreadable;
}

// How a plug-in for iOS takes a list of texts: valid during the call only.
inline std::vector<const char*> ToNative(const std::vector<std::string>& texts) {
  std::vector<const char*> pointers;
  for (const auto& text : texts) pointers.push_back(text.c_str());
  return pointers;
}

}  // namespace Veltro
