#pragma once

#include "bridges/firebase/IFirebase.h"

namespace Veltro {

// Stands in where there is no plug-in: it knows no id, and says so at once.
class FirebaseNativeStub final : public IFirebaseNative {
 public:
  void SetLogLevel(LogLevel level) override;
  void GetInstanceId(const InstanceIdGetHandler& handler) override;
  void DeleteInstanceId(const InstanceIdDeleteHandler& handler) override;
  void GetAppInstanceId(const AppInstanceIdGetHandler& handler) override;
  void SetAnalyticsCollectionEnabled(bool enabled) override;

  void SetOnPushTokenReceiveHandler(const PushTokenReceiveHandler& handler);
  void SetInstanceIdRefreshHandler(const InstanceIdRefreshHandler& handler);
};

}  // namespace Veltro
