#pragma once

#include <string_view>

namespace Lumen {

// The native libraries that come with the app. They lie in its folder for them, and stay loaded.
class NativeLibrary {
 public:
  // A function by the library's short name: "z" is libz.so. Throws when either is missing.
  //
  //   const auto version = NativeLibrary::Find<const char*()>("z", "zlibVersion");
  template <class Function>
  static Function* Find(std::string_view library, const char* function) {
    return reinterpret_cast<Function*>(FindAddress(library, function));
  }

 private:
  static void* FindAddress(std::string_view library, const char* function);
};

}  // namespace Lumen
