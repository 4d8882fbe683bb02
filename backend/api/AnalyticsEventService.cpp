/*
 * Stamps analytics events with device, location, time and network and passes them to IEbrix, but
 * holds them back until a session has started. Before Initialise they gather in held_, each with a
 * promise for its caller; SendHeld then sends them singly, and the end of one starts the next.
 * Later events skip the queue and go straight out, even while held ones are still leaving.
 * Campaign actions don't wait for a session.
 */
#include "backend/api/AnalyticsEventService.h"

#include "backend/api/IEbrix.h"
#include "base/Clock.h"
#include "base/Json.h"
#include "base/Redact.h"
#include "contracts/analytics/EventData.h"
#include "contracts/campaigns/Crm.h"
#include "core/promises/Follow.h"
#include "core/threads/LumenHelper.h"
#include "platform/device/facts/IApplicationInfoUtils.h"
#include "platform/device/network/IReachability.h"

namespace Veltro {

AnalyticsEventService::AnalyticsEventService(Text deviceOs, Text deviceHighLevel, Ref<IEbrix> ebrix,
                                             Ref<IApplicationInfoUtils> applicationInfo,
                                             Ref<ILumenApplication> application,
                                             Ref<IReachability> reachability,
                                             std::function<std::string()> diskUsage)
    : deviceOs_(std::move(deviceOs)),
      deviceHighLevel_(std::move(deviceHighLevel)),
      ebrix_(std::move(ebrix)),
      applicationInfo_(std::move(applicationInfo)),
      application_(std::move(application)),
      reachability_(std::move(reachability)),
      diskUsage_(std::move(diskUsage)) {}

void AnalyticsEventService::Initialise() {
  if (diskUsage_) SendAnalyticsEvent("app_initialising", "app_disk_usage", diskUsage_());
  if (!application_->IsIos()) {
    SendAnalyticsEvent("additional_device_info", "uid",
                       std::to_string(applicationInfo_->ProcessCountWithSameUID()));
    SendAnalyticsEvent("additional_device_info", "path", applicationInfo_->AppDataPath());
  }
  // Set after the events above, so in the first session they join held_ behind the earlier ones.
  // In a later session the flag is already true and they go out directly.
  isInitialised_ = true;
  SendHeld();
}

Ref<Promise<Ref<ICrmActionLoggedData>>> AnalyticsEventService::LogCrmAction(Text eventType, Text offerId,
                                                                            Ref<TextMap> data, Text token) {
  // Null data gives an empty payload, so the JSON then has just device_os, device_high_level and
  // network.
  TextMap payload = data ? *data : TextMap();
  payload.Set("device_os", deviceOs_);
  payload.Set("device_high_level", deviceHighLevel_);
  payload.Set("network", reachability_->NetworkType());
  JsonWriter json;
  json.BeginObject();
  for (const auto& [name, value] : payload) json.Key(name).Value(value);
  json.EndObject();
  return ebrix_->LogCrmAction(std::move(eventType), std::move(offerId), json.Text(), std::move(token));
}

Ref<Promise<>> AnalyticsEventService::SendAnalyticsEvent(Ref<EventData> event) {
  // The stamps are taken now, not on sending, so a held event keeps the time, location and network
  // of its own moment. They are written into the caller's object, which must not be null.
  event->Timestamp = Clock::Current().UtcNow();
  event->DeviceOs = deviceOs_;
  event->DeviceHighLevel = deviceHighLevel_;
  event->Location = location_;
  event->Network = reachability_->NetworkType();
  if (event->ItemId) event->ItemId = Redact(*event->ItemId);  // errors repeat what was sent
  if (isInitialised_) return ebrix_->LogEvent(event);
  // The caller gets this fresh promise, and SendHeld ties it to the real one when the event's turn
  // comes.
  return held_.emplace_back(event, MakeRef<Promise<>>()).outcome;
}

Ref<Promise<>> AnalyticsEventService::SendAnalyticsEvent(Text actionType, Text itemType, Text itemId,
                                                         Text argumentType,
                                                         std::optional<std::int32_t> argumentChange,
                                                         std::optional<std::int32_t> argumentNewValue) {
  const auto event = MakeRef<EventData>();
  event->ActionType = std::move(actionType);
  event->ItemType = std::move(itemType);
  event->ItemId = std::move(itemId);
  // Without an argument type both numbers are dropped, even if given. With "balance", no change
  // and a new value of 500, the event gets 0 and 500.
  if (argumentType) {
    event->ArgumentType = std::move(argumentType);
    event->ArgumentChange = argumentChange.value_or(0);
    event->ArgumentNewValue = argumentNewValue.value_or(0);
  }
  return SendAnalyticsEvent(event);
}

// One at a time, so that they keep their order.
void AnalyticsEventService::SendHeld() {
  // The second condition keeps a repeated Initialise from sending another held event beside one
  // that is still open. Replies that are settled at once are dealt with by the loop itself.
  while (!held_.empty() && !(sending_ && sending_->State() == PromiseState::Pending)) {
    const Held next = std::move(held_.front());
    held_.pop_front();
    const Ref<Promise<>> sent = sending_ = ebrix_->LogEvent(next.event);
    Follow(sent, next.outcome);
    // Finally runs after a failure too, so a refused event doesn't block those behind it.
    if (sent->State() == PromiseState::Pending) sent->Finally(this, &AnalyticsEventService::SendHeld);
  }
}

}  // namespace Veltro
