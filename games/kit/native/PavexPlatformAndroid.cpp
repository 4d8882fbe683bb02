/*
 * Forwards platform calls to functions that are looked up by name in the native library
 * "Ferrowane". The constructor first runs the start functions of other native libraries. The three
 * methods then find their engine function at the first call and keep it in a static, so all
 * instances share what was found.
 */
#include "games/kit/native/PavexPlatformAndroid.h"

#include "base/Exception.h"
#include "lumen/device/NativeLibrary.h"

namespace Veltro {
namespace {

// Whoever asks for it keeps it, since each call and frame needs one.
template <class Function>
Function* InEngine(const char* name) {
  return Lumen::NativeLibrary::Find<Function>("Ferrowane", name);
}

}  // namespace

PavexPlatformAndroid::PavexPlatformAndroid() {
  // The engine counts on these where a device has them.
  constexpr std::pair<const char*, const char*> Starts[] = {{"log", "logInit"},
                                                            {"z", "zInit"},
                                                            {"GLESv2", "glesInit"},
                                                            {"crystax", "crystaxInit"},
                                                            {"fmodex", "fmodInit"}};
  // An InvalidOperationException skips just its own entry, so a failure at "crystax" still lets
  // "fmodInit" run. Other exceptions leave the constructor.
  for (const auto& [library, start] : Starts) {
    try {
      Lumen::NativeLibrary::Find<void()>(library, start)();
    } catch (const InvalidOperationException&) {
      continue;
    }
  }
}

Text PavexPlatformAndroid::LumenHandleCall(const std::string& method, const std::string& parameters) {
  // If the lookup throws, the static stays unset and the next call looks again.
  static const auto handleCall = InEngine<const char*(const char*, const char*)>("lumenHandleCall");
  const char* answer = handleCall(method.c_str(), parameters.c_str());
  // A null pointer becomes a Text without a value, which callers can tell from an empty answer.
  return answer ? Text(answer) : Text();
}

void PavexPlatformAndroid::LumenSetEventCallbackFunction(PavexEventCallback callback) {
  static const auto setCallback = InEngine<void(PavexEventCallback)>("lumenSetEventCallbackFunction");
  setCallback(callback);
}

PavexRenderFunction PavexPlatformAndroid::LumenGetRenderEventFunc() {
  static const auto getFunction = InEngine<PavexRenderFunction()>("GetRenderEventFunc");
  return getFunction();
}

}  // namespace Veltro
