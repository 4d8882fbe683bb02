/*
 * Passes calls on to an IAppsFlyer and turns what it throws into a logged warning and a raised
 * event. Each SDK call runs through Try, so a failure ends that call alone and the method goes on.
 * The factory makes the scene object, and Initialise configures, initialises and starts the SDK
 * before the tracker is handed out. Events also depend on isReporting_, which the other calls
 * don't look at.
 */
#include "bridges/attribution/AppsFlyerTrackers.h"

#include "base/Classes.h"
#include "base/Redact.h"
#include "core/log/Log.h"
#include "lumen/scene/Object.h"

namespace Veltro {

// The four listed names have to match the messages that the SDK sends to its receiver object.
DESCRIBE(AppsFlyerTracker, (Lumen::Component),
         (onConversionDataSuccess, onConversionDataFail, onAppOpenAttribution, onAppOpenAttributionFailure))
DESCRIBE(AppsFlyerAndroidTracker, (AppsFlyerTracker), ())
DESCRIBE(AppsFlyerIosTracker, (AppsFlyerTracker), ())

void AppsFlyerTracker::Initialise(Ref<IAppsFlyer> appsFlyer, const std::string& developerKey,
                                  const std::string& appId, bool isDebug) {
  // Must come first, because Try dereferences appsFlyer_.
  appsFlyer_ = std::move(appsFlyer);
  Try("AppsFlyer.setIsDebug", [&](IAppsFlyer& sdk) { sdk.SetIsDebug(isDebug); });
  // The owner's name is where AppsFlyer sends its later answers, so the object must have its name
  // before this call.
  Try("AppsFlyer.initSDK", [&](IAppsFlyer& sdk) { sdk.InitSdk(developerKey, appId, Owner().Name()); });
  Try("AppsFlyer.startSDK", [](IAppsFlyer& sdk) { sdk.StartSdk(); });
}

void AppsFlyerTracker::SetUserId(Text id) {
  Try("AppsFlyer.setCustomerUserId", [&](IAppsFlyer& sdk) { sdk.SetCustomerUserId(id); });
}

void AppsFlyerTracker::SetCurrencyCode(std::string code) {
  Try("AppsFlyer.setCurrencyCode", [&](IAppsFlyer& sdk) { sdk.SetCurrencyCode(code); });
}

std::string AppsFlyerTracker::AppsFlyerId() const {
  // Stays empty when the SDK throws, so callers get "" and no exception.
  std::string id;
  Try("AppsFlyer.getAppsFlyerId", [&](IAppsFlyer& sdk) { id = sdk.GetAppsFlyerId(); });
  return id;
}

void AppsFlyerTracker::TrackPayment(std::string_view currency, std::string_view price,
                                    std::int32_t quantity) {
  TrackEvent("af_purchase", {{"af_currency", std::string(currency)},
                             {"af_revenue", std::string(price)},
                             {"af_quantity", ToText(quantity)}});
}

void AppsFlyerTracker::TrackEvent(const std::string& eventName, const TextMap& eventPayload) {
  // Events that come while reporting is off are dropped, not kept for later.
  if (!isReporting_) return;
  TextMap payload;
  // Null values stay null and the others are redacted in a copy; the names go out unchanged.
  for (const auto& [name, value] : eventPayload) payload.Set(name, value ? Redact(*value) : value);
  Try("AppsFlyer.sendEvent", [&](IAppsFlyer& sdk) { sdk.SendEvent(eventName, payload); });
}

void AppsFlyerTracker::Report(const char* method, Failure why) const {
  const auto error = MakeRef<const AppsFlyerException>(method, "AppsFlyer Internal Error", std::move(why));
  Log::Warn(this, "{0}: {1}", *error, error->Inner());
  AppsFlyerInternalError.Raise(error);
}

void AppsFlyerAndroidTracker::UpdatePushDeviceToken(const Text& token) {
  // Null and empty tokens are both ignored, so *token below has a value.
  if (token.value_or("").empty()) return;
  Try("AppsFlyerAndroid.updateServerUninstallToken",
      [&](IAppsFlyer& sdk) { sdk.UpdateServerUninstallToken(*token); });
}

Lumen::Handle<IAppsFlyerTracker> AppsFlyerTrackerFactory::Create(const std::string& developerKey,
                                                                 const std::string& appId, bool isDebug) {
  const auto object = Lumen::Object::Make("AppsFlyerTracker");
  object->Persist();
  const auto tracker = object->Add<AppsFlyerAndroidTracker>();
  tracker->Initialise(appsFlyer_, developerKey, appId, isDebug);
  return tracker;
}

}  // namespace Veltro
