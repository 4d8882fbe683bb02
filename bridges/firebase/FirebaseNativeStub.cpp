/*
 * Answers without a device: requests for an id get an empty text and no error, and the two plain
 * settings only write to the log. Handlers run before the method returns, so a caller has to be
 * ready for the answer before it asks.
 */
#include "bridges/firebase/FirebaseNativeStub.h"

#include "core/promises/ToolkitLog.h"

namespace Veltro {

using ToolkitLog = Oxbel::Logging::Log;

void FirebaseNativeStub::SetLogLevel(LogLevel level) {
  ToolkitLog::Debug("LogLevel set:{0}", static_cast<std::int32_t>(level));
}

void FirebaseNativeStub::GetInstanceId(const InstanceIdGetHandler& handler) {
  ToolkitLog::Debug("GetInstanceId called");
  // The id is present but empty, while the error is absent, so a caller that looks at the error
  // alone takes this for success.
  handler("", {});
}

void FirebaseNativeStub::DeleteInstanceId(const InstanceIdDeleteHandler& handler) {
  ToolkitLog::Debug("DeleteInstanceId called");
  handler({});
}

void FirebaseNativeStub::GetAppInstanceId(const AppInstanceIdGetHandler& handler) {
  ToolkitLog::Debug("GetAppInstanceId called");
  handler("", {});
}

void FirebaseNativeStub::SetAnalyticsCollectionEnabled(bool enabled) {
  ToolkitLog::Debug("SetAnalyticsCollectionEnabled called enabled:{0}", enabled);
}

void FirebaseNativeStub::SetOnPushTokenReceiveHandler(const PushTokenReceiveHandler& handler) {
  ToolkitLog::Debug("SetOnPushTokenReceiveHandler called");
  handler("", {});
}

void FirebaseNativeStub::SetInstanceIdRefreshHandler(const InstanceIdRefreshHandler& handler) {
  ToolkitLog::Debug("SetInstanceIdRefreshHandler called");
  // Runs once during registration, not upon a later change.
  handler();
}

}  // namespace Veltro
