/*
 * Wraps AppsFlyer as a scene component: calls go out through Try, and answers come back into the
 * methods named by AppsFlyer, which raise the matching interface events. The two platform classes
 * differ in what they do with a push token. The factory builds a tracker around the IAppsFlyer
 * that it holds.
 */
#pragma once

#include "bridges/attribution/IAppsFlyer.h"
#include "bridges/attribution/IAppsFlyerTracker.h"
#include "bridges/telemetry/AppsFlyerException.h"
#include "lumen/scene/Component.h"

namespace Veltro {

// Tells AppsFlyer, and hears from it by the name of its object. What is refused costs a warning.
class AppsFlyerTracker : public Lumen::Component, public IAppsFlyerTracker {
 public:
  // Raised when a call into the SDK throws. Failures that AppsFlyer finds out later arrive through
  // the events of the interface instead.
  Event<Ref<const AppsFlyerException>> AppsFlyerInternalError;

  void Initialise(Ref<IAppsFlyer> appsFlyer, const std::string& developerKey, const std::string& appId,
                  bool isDebug);

  void SetUserId(Text id) override;
  void SetEventReportingEnabled(bool enabled) override { isReporting_ = enabled; }
  void SetCurrencyCode(std::string code) override;
  std::string AppsFlyerId() const override;

  void TrackPayment(std::string_view currency, std::string_view price, std::int32_t quantity) override;
  // Not part of IAppsFlyerTracker: whoever holds just the interface sends events by TrackPayment.
  void TrackEvent(const std::string& eventName, const TextMap& eventPayload);

  // The names are AppsFlyer's.
  void onConversionDataSuccess(const std::string& data) { DidReceiveConversionData.Raise(data); }
  void onConversionDataFail(const std::string& error) { DidReceiveConversionDataWithError.Raise(error); }
  void onAppOpenAttribution(const std::string& data) { OnAppOpenAttribution.Raise(data); }
  void onAppOpenAttributionFailure(const std::string& error) { OnAppOpenAttributionFailure.Raise(error); }

 protected:
  // Catches whatever the call throws and returns nothing, so a result has to be written to a
  // captured variable, as AppsFlyerId does. Initialise must have run before, since it sets
  // appsFlyer_.
  template <class Call>
  void Try(const char* method, const Call& call) const {
    try {
      call(*appsFlyer_);
    } catch (...) {
      Report(method, CurrentFailure());
    }
  }

 private:
  void Report(const char* method, Failure why) const;

  Ref<IAppsFlyer> appsFlyer_;
  // Off until SetEventReportingEnabled(true) is called.
  bool isReporting_ = false;
};

class AppsFlyerAndroidTracker final : public AppsFlyerTracker {
 public:
  void UpdatePushDeviceToken(const Text& token) override;
};

// Keeps the push token to itself.
class AppsFlyerIosTracker final : public AppsFlyerTracker {
 public:
  void UpdatePushDeviceToken(const Text&) override {}
};

class AppsFlyerTrackerFactory final : public IAppsFlyerTrackerFactory {
 public:
  explicit AppsFlyerTrackerFactory(Ref<IAppsFlyer> appsFlyer) : appsFlyer_(std::move(appsFlyer)) {}

  Lumen::Handle<IAppsFlyerTracker> Create(const std::string& developerKey, const std::string& appId,
                                          bool isDebug) override;

 private:
  // Trackers made by the same factory share this one.
  const Ref<IAppsFlyer> appsFlyer_;
};

}  // namespace Veltro
