/*
 * Reports the push token and opened notifications to the backend, and schedules reminders around a
 * blackout. Until Initialise is called nothing is sent, and the data of an opened notification
 * waits in pendingPayload_. Afterwards a registration leads to ReportToken, and a click goes
 * straight to the second sender. On Android waiting data is sent at once; elsewhere it is joined
 * to the authorisation status. Without settings a reminder keeps its delay.
 */
#include "bridges/notifications/NotificationsService.h"

#include "contracts/configuration/ABTestExtensions.h"
#include "contracts/configuration/AbTest.h"
#include "contracts/configuration/ServerSettings.h"
#include "core/log/Log.h"
#include "core/utilities/Time.h"

namespace Veltro {
namespace {

// All 32 bits are set, 0xFFFFFFFF, which is opaque white in Android's packed colours.
constexpr std::int32_t White = -1;

// A text without a value counts like an empty one; one of blanks doesn't count as missing.
bool IsMissing(const Text& text) { return text.value_or("").empty(); }

// What would come within a blackout comes at its end. The one of the evening before may still last.
std::int32_t AfterBlackout(std::int32_t seconds, INotificationsSettings& blackout, DateTime now) {
  const DateTime due = now + TimeSpan::FromSeconds(seconds);
  const TimeSpan day = TimeSpan::FromDays(1);
  // A blackout across midnight ends at a smaller time than it starts: 22 to 6 gives 6 - 22 + 24 =
  // 8 hours. Equal times give 0, and so no blackout.
  const TimeSpan length = blackout.BlackoutEndTime - blackout.BlackoutStartTime +
                          (blackout.BlackoutStartTime > blackout.BlackoutEndTime ? day : TimeSpan());
  // At 2 o'clock, with 22 to 6 and a delay of one hour, the reminder is due at 3. Today's blackout
  // starts only at 22, but yesterday's ends at 6, so the result is 4 hours.
  for (const DateTime midnight : {due.Date() - day, due.Date()}) {
    const DateTime start = midnight + blackout.BlackoutStartTime;
    const DateTime end = start + length;
    // Both bounds are exclusive: what is due exactly at the start or the end keeps its delay. The
    // result counts from now, not from the time it was due.
    if (start < due && due < end) return static_cast<std::int32_t>((end - now).TotalSeconds());
  }
  return seconds;
}

}  // namespace

// Each reminder is scheduled on this channel. Android shows nothing on a channel that doesn't
// exist, so the constructor creates it before anything can be scheduled.
const NotificationChannel NotificationsService::DefaultLocalChannel("DefaultLocalChannel",
                                                                    "Local Notifications",
                                                                    "Local Notifications", White,
                                                                    Notifications::ImportanceLevel::Default,
                                                                    true);
const NotificationChannel NotificationsService::DefaultPushChannel("DefaultPushChannel", "Push Notifications",
                                                                   "Push Notifications", White,
                                                                   Notifications::ImportanceLevel::High,
                                                                   true);

NotificationsService::NotificationsService(PayloadSender sendMobilePayload, PayloadSender sendOpened,
                                           Ref<INotifications> client, Ref<ITime> clock, bool isAndroid)
    : sendMobilePayload_(std::move(sendMobilePayload)),
      sendOpened_(std::move(sendOpened)),
      client_(std::move(client)),
      clock_(std::move(clock)),
      isAndroid_(isAndroid) {
  // The client may have registered before this line. The backend still gets that id, because
  // Initialise calls ReportToken, which reads it from the client.
  client_->Registered.Add(this, &NotificationsService::OnRegistered);
  client_->NotificationClicked.Add(this, &NotificationsService::OnNotificationClicked);
  Log::Debug(this, "PushNotifications are {0}", client_->Enabled() ? "enabled" : "disabled");
  if (isAndroid_) {
    client_->CreateNotificationChannel(DefaultLocalChannel);
    client_->CreateNotificationChannel(DefaultPushChannel);
    // Comes after the channel's creation, so that the id names one that exists.
    client_->SetRemoteNotificationChannel(DefaultPushChannel.Id);
  }
  // Reminders must therefore be scheduled after the service is built, or they are lost here.
  client_->CancelAllNotifications();  // ids begin anew with each run
}

void NotificationsService::SetEnabled(bool enabled) {
  client_->SetEnabled(enabled);
  // Disabling doesn't reset isEnabled_, so switching off and on again doesn't initialise twice. If
  // Initialize fails, the field stays false and the next call tries again.
  if (!enabled || isEnabled_) return;
  Log::Info(this, "Enabling Notifications Service");
  isEnabled_ = client_->Initialize();
}

void NotificationsService::SetUseBigAsk(bool use) {
  // Without this, each list of tests that arrives would initialise the client again.
  if (use == client_->UseBigAsk()) return;
  client_->SetUseBigAsk(use);
  Log::Info(this, "UseBigAsk has been changed to {0}, reinit notifications service", use);
  // The result isn't kept: isEnabled_ belongs to SetEnabled, which may still initialise later.
  client_->Initialize();
}

void NotificationsService::TakeAbTests(const List<Ref<IAbTest>>& tests) {
  const auto test = ABTestExtensions::Get(tests, "provisional_notification");
  // Case doesn't matter, so "bigASK" counts. A missing test, or one without a value, gives false
  // and takes back an earlier BIGASK.
  SetUseBigAsk(test && ToUpper(test->Value.value_or("")) == "BIGASK");
}

void NotificationsService::Initialise(Ref<INotificationsSettings> settings) {
  settings_ = std::move(settings);
  // Must be set before ReportToken, which sends nothing while it is false.
  isBackendInitialised_ = true;
  ReportToken();
  if (!pendingPayload_) return;
  if (isAndroid_) {
    // The field is emptied before the sender runs, so another Initialise can't send the same data
    // twice. The sender wants a map it may change, hence the copy.
    sendOpened_(MakeRef<TextMap>(*std::exchange(pendingPayload_, nullptr)));
  } else {
    // The data stays pending until the status is known, and then both go out in one payload.
    ReportStatus();
  }
}

void NotificationsService::OnRegistered(const std::string& provider, const std::string& id) {
  ReportToken();
  Registered.Raise(provider, id);
}

void NotificationsService::ReportToken() {
  // The id and the session may come in either order. OnRegistered and Initialise both call this,
  // and the later of the two gets the token through.
  if (!isBackendInitialised_ || !client_->RegistrationId()) return;
  sendMobilePayload_(TextMap::Of({{"push_token", RegistrationId()},
                                  {"push_native_popup_seen", Text(client_->Enabled() ? "true" : "false")}}));
}

void NotificationsService::OnNotificationClicked(const Ref<INotificationData>& notification) {
  if (isBackendInitialised_) {
    sendOpened_(MakeRef<TextMap>(*notification->UserData));
  } else {
    // Holds a single entry: if A and then B are opened before the session, only B is sent.
    pendingPayload_ = notification->UserData;
  }
}

void NotificationsService::ReportStatus() {
  if (!isBackendInitialised_) return;
  // The answer may come later, so the pending data is taken when it arrives, not when it is asked
  // for. Of two answers the first takes the data; the second carries only the status.
  client_->GetAuthorisationStatus(Listener<std::int32_t>(this, [this](std::int32_t status) {
    const auto pending = std::exchange(pendingPayload_, nullptr);
    // Copied because the status is added, and the notification's own map is const.
    const auto payload = pending ? MakeRef<TextMap>(*pending) : MakeRef<TextMap>();
    payload->Set("notification_authorization_status", ToText(status));
    (pending ? sendOpened_ : sendMobilePayload_)(payload);
  }));
}

std::optional<std::int32_t> NotificationsService::TryScheduleNotification(const Text& title, const Text& text,
                                                                          const Ref<const TextMap>& userData,
                                                                          const Text& profile,
                                                                          std::int32_t secondsDelay,
                                                                          const Text&, const Text&) {
  // Returns before the client is asked, so no id is used up.
  if (IsMissing(title) || IsMissing(text)) return {};
  // A blackout is given in times of day, so it is compared with the local clock.
  if (settings_) secondsDelay = AfterBlackout(secondsDelay, *settings_, clock_->LocalTime());
  const auto id =
      client_->ScheduleNotification(DefaultLocalChannel.Id, title, text, userData, profile, secondsDelay);
  if (id) Log::Info(this, "Scheduling local notification with id {0}", *id);
  return id;
}

}  // namespace Veltro
