/*
 * Passes the lobby's calls on to the page's connection and the page's events to the lobby's
 * callback. Touches stop here and are answered with success.
 */
#include "games/kit/native/HaldenPlatform.h"

#include "games/engineclient/host/TovianNativeFactory.h"
#include "games/kit/native/PavexMethod.h"

namespace Veltro {

// The factory makes the connection, set up for Android.
HaldenPlatform::HaldenPlatform()
    : HaldenPlatform(TovianNativeFactory::Setup(Lumen::RuntimePlatform::Android, false)) {}

Text HaldenPlatform::LumenHandleCall(const std::string& method, const std::string& parameters) {
  if (PavexMethod::IsTouch(method)) return ResponseSuccess;  // the page follows the fingers by itself
  return connection_->MessageFromLobby(method, parameters);
}

void HaldenPlatform::LumenSetEventCallbackFunction(PavexEventCallback callback) {
  connection_->SetCallbackHandler(callback);
}

}  // namespace Veltro
