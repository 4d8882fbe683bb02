#pragma once

#include "bridges/firebase/IFirebase.h"
#include "core/threads/RepeatedRequest.h"

namespace Veltro {

// The device's Firebase, or a stub where there is none. When Firebase gets another id, the new one is asked
// for until it comes.
class FirebaseAgent final : public Tracked, public IFirebaseAgent {
 public:
  FirebaseAgent();

  Event<std::string>& AppInstanceIdRefreshedEvent() override { return appInstanceIdRefreshed_; }
  Ref<Promise<std::string>> GetAppInstanceId() override;
  Ref<Promise<std::string>> GetInstanceId();
  Ref<Promise<>> DeleteInstanceId();
  void SetAnalyticsCollectionEnabled(bool enabled) override;
  void SetLogLevel(LogLevel level) { firebaseNative_->SetLogLevel(level); }

 private:
  Ref<IFirebaseNative> MakeNative();

  Event<std::string> appInstanceIdRefreshed_;
  RepeatedRequest refresh_;
  const Ref<IFirebaseNative> firebaseNative_;
};

}  // namespace Veltro
