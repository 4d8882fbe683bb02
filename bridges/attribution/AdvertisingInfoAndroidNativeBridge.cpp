/*
 * Gets the advertising identifier and whether tracking is enabled, either from the system request
 * given to the constructor or, if that returns false, from the secure settings through Java. Both
 * ways end in the same promise, as an answer or as a failure.
 */
#include "bridges/attribution/AdvertisingInfoAndroidNativeBridge.h"

#include "lumen/device/Java.h"

namespace Veltro {
namespace {

using Lumen::Java;

void ReadSecureSettings(Promise<Text, bool>& answer) {
  constexpr const char* Settings = "android.provider.Settings$Secure";
  try {
    const auto resolver = Java::Activity()->Call<Ref<Java::Object>>("getContentResolver");
    const Text id = Java::CallStatic<Text>(Settings, "getString", resolver, "advertising_id");
    const auto limit = Java::CallStatic<std::int64_t>(Settings, "getInt", resolver, "limit_ad_tracking");
    // The setting is a limit: 0 means that tracking is enabled.
    answer.Dispatch(id, limit == 0);
  } catch (...) {
    answer.ReportFail(CurrentFailure());
  }
}

}  // namespace

Ref<Promise<Text, bool>> AdvertisingInfoAndroidNativeBridge::RequestAdvertisingIdentifier() {
  const auto answer = MakeRef<Promise<Text, bool>>();
  const bool isAsked = ask_([answer](const Text& id, bool isTrackingEnabled, const Text& error) {
    if (error.value_or("").empty()) return answer->Dispatch(id, isTrackingEnabled);
    answer->ReportFail(MakeFailure<Exception>(error));
  });
  if (!isAsked) ReadSecureSettings(*answer);
  return answer;
}

}  // namespace Veltro
