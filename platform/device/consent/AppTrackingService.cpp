/*
 * Settles the tracking permission and then passes the device's advertising identifier to the
 * backend. A permission request either answers at once from the manager's status or waits for the
 * system prompt, with an analytics event before and after it. Both ways end in asking
 * advertisingId_, which fetches the identifier, repeats after a failure and leads to SendPayload.
 */
#include "platform/device/consent/AppTrackingService.h"

#include "base/Format.h"
#include "base/WireNames.h"
#include "bridges/attribution/IAdvertisingInfo.h"
#include "contracts/analytics/EventData.h"
#include "contracts/registry/Registry.h"

namespace Veltro {
namespace {

using Status = AppTrackingStatus;

constexpr auto StatusNames = NamesOf<Status>({{Status::Unknown, "unknown"},
                                              {Status::Denied, "denied"},
                                              {Status::Restricted, "restricted"},
                                              {Status::Authorized, "authorized"},
                                              {Status::NotDetermined, "notDetermined"}});

Ref<EventData> EventOf(const char* actionType) {
  const auto event = Factory<IEventData>::CreateType();
  event->ActionType = actionType;
  return event;
}

}  // namespace

std::string AppTrackingStatusExtensions::AsString(AppTrackingStatus status) {
  const std::string_view text = StatusNames.Text(status);
  // A value outside StatusNames has no text and throws, so a new status needs its name in the
  // table first.
  if (text.empty()) throw KeyNotFoundException(Format("{0} has no text", static_cast<std::int64_t>(status)));
  return std::string(text);
}

AppTrackingService::AppTrackingService(std::function<void(Ref<TextMap>)> sendMobilePayload,
                                       std::function<void(Ref<EventData>)> logEvent,
                                       Ref<IAdvertisingInfo> advertisingInfo,
                                       Ref<IAppTrackingManager> manager)
    : sendMobilePayload_(std::move(sendMobilePayload)),
      logEvent_(std::move(logEvent)),
      advertisingInfo_(std::move(advertisingInfo)),
      manager_(std::move(manager)),
      advertisingId_(TimeSpan::FromSeconds(2), [this] {
        return advertisingInfo_->RequestAdvertisingIdentifier()->Then(this, &AppTrackingService::SendPayload);
      }) {}

void AppTrackingService::Initialise() {
  if (advertisingInfo_->HasDataAvailable()) advertisingId_.Ask();
}

Ref<Promise<Status>> AppTrackingService::RequestAppTrackingPermission() {
  const auto answer = MakeRef<Promise<Status>>();
  // The prompt is shown only while the status is NotDetermined on a system that requires it. A
  // player who has denied gets that status back and no second prompt.
  if (!manager_->RequiresTrackingTransparency() || manager_->Status() != Status::NotDetermined) {
    answer->Dispatch(manager_->Status());
    advertisingId_.Ask();
    return answer;
  }
  logEvent_(EventOf("idfa_popup_shown"));
  manager_->RequestAuthorisation()->Then(this, [this, answer](Status status) {
    const auto event = EventOf("idfa_permission_set");
    event->ItemType = "idfa_permission_status";
    // The event reads the status from the manager, while the caller gets the one from the promise,
    // so the manager has to be up to date before the promise ends.
    event->ItemId = AppTrackingStatusExtensions::AsString(manager_->Status());
    logEvent_(event);
    answer->Dispatch(status);
    advertisingId_.Ask();
  });
  return answer;
}

void AppTrackingService::SendPayload() {
  // Data may be lacking here, because a permission request asks without the check that Initialise
  // makes.
  if (!advertisingInfo_->HasDataAvailable()) return;
  const auto payload = TextMap::Of({{"advertising_id", advertisingInfo_->AdvertisingId()},
                                    {"advertising_tracking_enabled",
                                     advertisingInfo_->IsAdvertisingTrackingEnabled() ? "True" : "False"}});
  // Unknown has a name, but is left out of the payload.
  if (const Status status = manager_->Status(); status != Status::Unknown) {
    payload->Set("advertising_authorization_status", AppTrackingStatusExtensions::AsString(status));
  }
  sendMobilePayload_(payload);
}

}  // namespace Veltro
