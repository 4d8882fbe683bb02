/*
 * Puts each question about the connection to a static method of one Java class, anew on every
 * call, so nothing is remembered between two answers.
 */
#include "platform/device/network/AndroidNetworking.h"

#include "lumen/device/Java.h"

namespace Veltro {
namespace {

// Result has to fit what the Java method returns: a text where a bool is expected throws.
template <class Result>
Result Ask(const char* method) {
  return Lumen::Java::CallStatic<Result>("com.kelvane.android.Connectivity", method);
}

}  // namespace

bool AndroidNetworking::IsFastConnection() { return Ask<bool>("isConnectedFast"); }
bool AndroidNetworking::IsWiFi() { return Ask<bool>("isConnectedWifi"); }
bool AndroidNetworking::IsMobileData() { return Ask<bool>("isConnectedMobile"); }
bool AndroidNetworking::IsConnected() { return Ask<bool>("isConnected"); }
Text AndroidNetworking::ConnectionType() { return Ask<Text>("ConnectionType"); }

}  // namespace Veltro
