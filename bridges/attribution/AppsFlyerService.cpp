/*
 * Starts the AppsFlyer tracker once and keeps it told of the player, the push token and whether
 * events are reported. The constructor subscribes before there is a tracker, so handlers that need
 * one check for it. In the other direction, the first conversion data to arrive become a text map,
 * which sending_ brings to the backend.
 */
#include "bridges/attribution/AppsFlyerService.h"

#include "backend/api/IEbrixService.h"
#include "backend/routing/DataRouterService.h"
#include "backend/routing/FirstSessions.h"
#include "backend/routing/IUserService.h"
#include "base/Json.h"
#include "bridges/notifications/INotificationsService.h"
#include "contracts/player/Player.h"
#include "contracts/session/ServerConfiguration.h"
#include "core/log/Log.h"

namespace Veltro {
namespace {

// As far as it can be read.
Ref<TextMap> ReadConversionData(const std::string& data) {
  const auto payload = MakeRef<TextMap>();
  try {
    const auto json = KeptJson::Parse(data);
    for (const auto& [name, value] : json->EachMember()) payload->Set(name, value.AsText());
  } catch (const JsonException& exception) {
    // Text that isn't JSON gives an empty map and not null, so SendConversionData can still add
    // its own entries.
    Log::Debug("AppsFlyer", "{0}", exception);
  }
  return payload;
}

}  // namespace

AppsFlyerService::AppsFlyerService(Ref<IAppsFlyerTrackerFactory> trackers,
                                   PaymentsStarter startTrackingPayments, Ref<IEbrixService> ebrix,
                                   const Ref<IDataRouterService>& router, const Ref<IUserService>& user,
                                   Ref<INotificationsService> notifications)
    : trackers_(std::move(trackers)),
      startTrackingPayments_(std::move(startTrackingPayments)),
      ebrix_(std::move(ebrix)),
      notifications_(std::move(notifications)),
      sending_(TimeSpan::FromSeconds(2),
               [this] { return ebrix_->SendMobilePayload(conversionData_, "appsflyer"); }) {
  router->Subscribe<IAppsflyerConfiguration>(this, [this](const Ref<IAppsflyerConfiguration>& settings) {
    Log::Info(this, "Event tracking enabled {0}", settings->EventReportingEnabled);
    if (tracker_) tracker_->SetEventReportingEnabled(settings->EventReportingEnabled);
  });
  router->Subscribe<IInitData>(this, [this, isFirst = FirstSessions()](const auto& session) mutable {
    // isFirst is asked before conversionData_ is looked at, so it also sees the sessions that
    // start before the data are there.
    if (isFirst(session) && conversionData_) sending_.Ask();
  });
  user->UserChanged.Add(this, [this](const Ref<IPlayer>& player) {
    Log::Info(this, "Update tracking user id {0}", player->PlatformAccountId);
    // An empty id is passed over, and the tracker keeps the one it had.
    if (tracker_ && !player->PlatformAccountId.value_or("").empty()) {
      tracker_->SetUserId(player->PlatformAccountId);
    }
  });
  if (notifications_) {
    notifications_->Registered.Add(
        this, [this](const std::string&, const std::string&) { UpdatePushDeviceToken(); });
  }
}

void AppsFlyerService::Initialise(const Text& platformAccountId,
                                  const Ref<IAppsflyerConfiguration>& configuration) {
  // A second call changes nothing, even with another player or other settings. Those come through
  // the subscriptions.
  if (tracker_) return;
  // The debug flag is read here alone, so SetEnableDebug has to be called before.
  tracker_ =
      trackers_->Create(configuration->DeveloperKey.value(), configuration->AppId.value(), enableDebug_);
  ListenTo(*tracker_);
  tracker_->SetUserId(platformAccountId);
  tracker_->SetEventReportingEnabled(configuration->EventReportingEnabled);
  startTrackingPayments_(tracker_);
  // Catches up on a token that was registered before there was a tracker.
  UpdatePushDeviceToken();
}

void AppsFlyerService::ListenTo(IAppsFlyerTracker& tracker) {
  tracker.DidReceiveConversionData.Add(this, &AppsFlyerService::SendConversionData);
  tracker.DidReceiveConversionDataWithError.Add(this, [this](const std::string& error) {
    // Once data have come, a later error costs nothing and isn't logged.
    if (!conversionData_) Log::Warn(this, "OnDidReceiveConversionDataWithError {0}", error);
  });
  tracker.OnAppOpenAttribution.Add(
      this, [this](const std::string& data) { Log::Debug(this, "OnAppOpenAttribution {0}", data); });
  tracker.OnAppOpenAttributionFailure.Add(
      this, [this](const std::string& error) { Log::Warn(this, "OnAppOpenAttributionFailure {0}", error); });
}

void AppsFlyerService::UpdatePushDeviceToken() {
  if (tracker_ && notifications_) tracker_->UpdatePushDeviceToken(notifications_->RawDeviceToken());
}

void AppsFlyerService::SendConversionData(const std::string& data) {
  // The first data win: a second message is dropped, whatever it holds.
  if (conversionData_) return;
  Log::Debug(this, "OnDidReceiveConversionData {0}", data);
  conversionData_ = ReadConversionData(data);
  conversionData_->Set("is_conversion_data", "true");
  // The tracker exists, as only its own event leads here.
  if (const std::string id = tracker_->AppsFlyerId(); !id.empty()) {
    conversionData_->Set("appsflyer_device_id", id);
  }
  // Comes last, because the request sends conversionData_ and the map has to be complete by then.
  sending_.Ask();
}

}  // namespace Veltro
