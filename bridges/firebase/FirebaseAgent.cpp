/*
 * Turns the callbacks of the native Firebase into promises and picks that native side when the
 * agent is made. When the device reports a refreshed id, refresh_ asks for it through
 * GetAppInstanceId, and a success is raised as an event. Calls made by the app take the same path
 * but raise no event.
 */
#include "bridges/firebase/FirebaseAgent.h"

#include "bridges/firebase/FirebaseAndroid.h"
#include "bridges/firebase/FirebaseNativeStub.h"
#include "core/promises/ToolkitLog.h"

namespace Veltro {
namespace {

using ToolkitLog = Oxbel::Logging::Log;

// Settles the promise with an id, or with why there is none.
Listener<Text, Text> AnswerTo(const Ref<IFirebase::Promise<std::string>>& promise, const char* line) {
  return [promise, line](const Text& id, const Text& error) {
    ToolkitLog::Debug(line, id, error);
    // The id alone decides: null or empty is a failure with the error as its message, while "A1"
    // counts even if an error comes along.
    if (id.value_or("").empty()) return promise->ReportFail(MakeFailure<Exception>(error));
    promise->Dispatch(*id);
  };
}

}  // namespace

// refresh_ has to be built before firebaseNative_, because MakeNative gives its address to the
// refresh handler. The request itself uses firebaseNative_, so it must not run until the
// constructor is done. A failed attempt is repeated after two seconds.
FirebaseAgent::FirebaseAgent()
    : refresh_(TimeSpan::FromSeconds(2),
               [this] {
                 return GetAppInstanceId()->Then(
                     this, [this](const std::string& id) { appInstanceIdRefreshed_.Raise(id); });
               }),
      firebaseNative_(MakeNative()) {}

Ref<IFirebaseNative> FirebaseAgent::MakeNative() {
  try {
    if (FirebaseAndroid::IsFirebaseAvailable()) {
      return MakeRef<FirebaseAndroid>(InstanceIdRefreshHandler(&refresh_, &RepeatedRequest::Ask));
    }
  } catch (const Lumen::JavaException& exception) {
    // The exception ends here, and the stub below is used as if Firebase were merely unavailable.
    Log::Warn(this, "The device has no Firebase: {0}", exception.what());
  }
  return MakeRef<FirebaseNativeStub>();
}

Ref<IFirebase::Promise<std::string>> FirebaseAgent::GetAppInstanceId() {
  ToolkitLog::Debug("GetAppInstanceId");
  const auto answer = MakeRef<Promise<std::string>>();
  firebaseNative_->GetAppInstanceId(AnswerTo(answer, "GetAppInstanceIdHandler appInstanceId:{0} error:{1}"));
  return answer;
}

Ref<IFirebase::Promise<std::string>> FirebaseAgent::GetInstanceId() {
  ToolkitLog::Debug("GetInstanceId");
  const auto answer = MakeRef<Promise<std::string>>();
  firebaseNative_->GetInstanceId(AnswerTo(answer, "GetInstanceIdHandler instanceId:{0} error:{1}"));
  return answer;
}

Ref<IFirebase::Promise<>> FirebaseAgent::DeleteInstanceId() {
  ToolkitLog::Debug("DeleteInstanceId");
  const auto answer = MakeRef<Promise<>>();
  firebaseNative_->DeleteInstanceId([answer](const Text& error) {
    ToolkitLog::Debug("DeleteInstanceIdHandler error {0}", error);
    // There is no id to judge by, so here a null or empty error means success.
    if (error.value_or("").empty()) return answer->Dispatch();
    answer->ReportFail(MakeFailure<Exception>(error));
  });
  return answer;
}

void FirebaseAgent::SetAnalyticsCollectionEnabled(bool enabled) {
  ToolkitLog::Debug("SetAnalyticsCollectionEnabled enabled:{0}", enabled);
  firebaseNative_->SetAnalyticsCollectionEnabled(enabled);
}

}  // namespace Veltro
