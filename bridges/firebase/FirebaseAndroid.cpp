/*
 * Forwards each request to one Java provider object and brings its answers back to C++ listeners.
 * A request that expects an answer wraps its handler in a Java listener made by Proxy. When Java
 * calls that listener, the arguments are copied and handed to the relay, and the work passed there
 * calls the handler.
 */
#include "bridges/firebase/FirebaseAndroid.h"

#include "core/promises/ToolkitLog.h"

namespace Veltro {
namespace {

using Lumen::Java;

constexpr const char* Provider = "com.kelvane.android.firebase.FirebaseProvider";

template <class... Texts, std::size_t... I>
void CallWith(const Listener<Texts...>& handler, const std::vector<Java::Value>& texts,
              std::index_sequence<I...>) {
  handler(std::get<Text>(texts.at(I))...);
}

}  // namespace

bool FirebaseAndroid::IsFirebaseAvailable() {
  return Java::CallStatic<bool>(Provider, "isAvailable", Java::Activity());
}

FirebaseAndroid::FirebaseAndroid(const InstanceIdRefreshHandler& refreshed)
    : firebaseProvider_(Java::CallStatic<Ref<Java::Object>>(Provider, "getInstance")) {
  firebaseProvider_->Call("setOnInstanceIdRefreshedListener",
                          Proxy("OnInstanceIdRefreshedListener", "onInstanceIdRefreshed", refreshed));
}

template <class... Texts>
Ref<Java::Object> FirebaseAndroid::Proxy(const char* type, const char* method,
                                         const Listener<Texts...>& handler) const {
  // The relay is captured by copy, so the Java listener keeps no pointer to this object. The
  // method name is kept as a bare pointer and has to outlive the listener, which the string
  // literals passed here do.
  const auto answer = [relay = relay_, method, handler](std::span<const Java::Value> arguments) {
    // A span owns nothing, so the arguments are copied before the work is handed over.
    relay.Pass([method, handler, texts = std::vector(arguments.begin(), arguments.end())] {
      Oxbel::Logging::Log::Debug(method);
      CallWith(handler, texts, std::index_sequence_for<Texts...>());
    });
  };
  return Java::Implement(std::string("com.kelvane.android.firebase.") + type, {{method, answer}});
}

void FirebaseAndroid::SetLogLevel(LogLevel level) {
  firebaseProvider_->Call("setLogLevel", static_cast<std::int32_t>(level));
}

void FirebaseAndroid::GetInstanceId(const InstanceIdGetHandler& handler) {
  firebaseProvider_->Call("getInstanceId",
                          Proxy("OnInstanceIdReceivedListener", "onInstanceIdReceived", handler));
}

void FirebaseAndroid::DeleteInstanceId(const InstanceIdDeleteHandler& handler) {
  firebaseProvider_->Call("deleteInstanceId",
                          Proxy("OnInstanceIdDeletedListener", "onInstanceIdDeleted", handler));
}

void FirebaseAndroid::GetAppInstanceId(const AppInstanceIdGetHandler& handler) {
  firebaseProvider_->Call("getAppInstanceId", Java::Activity(),
                          Proxy("OnAppInstanceIdReceivedListener", "onAppInstanceIdReceived", handler));
}

void FirebaseAndroid::SetAnalyticsCollectionEnabled(bool enabled) {
  firebaseProvider_->Call("setAnalyticsCollectionEnabled", Java::Activity(), enabled);
}

}  // namespace Veltro
