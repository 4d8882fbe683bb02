/*
 * Fills the pushed messages from JSON. A derived Read lets its base read first and then takes its
 * own members from the same object. A member that can't be used gets its empty value while the
 * others are still read, so receivers must expect null texts and null objects.
 */
#include "app/liveops/events/LiveOpsMessages.h"

#include "app/liveops/events/JsonExtensions.h"

namespace Veltro {

void LiveOpsEventBase::Read(const JsonValue& json) {
  Id = ParseValueToStringByKey(json, "id");
  InternalName = ParseValueToStringByKey(json, "internal_name");
  // Read as the concrete class but kept as the interface. It is null if the member is missing or
  // no object.
  Progress = ParseValueToObjectByKey<LiveOps::Progress>(json, "progress");
}

void LiveOpsEventUpdate::Read(const JsonValue& json) {
  LiveOpsEventBase::Read(json);
  UncollectedRewards = ParseValueToIntByKey(json, "uncollected_rewards");
  UnseenCollectibles = ParseValueToIntByKey(json, "unseen_collectibles");
  Balance = ParseValueToObjectByKey<LiveOps::Balance>(json, "balance");
}

void LiveOpsEventBaseMessage::Read(const JsonValue& json) {
  Timestamp = ParseValueToDateTimeByKey(json, "timestamp");
}

void LiveOpsEventUpdateMessage::Read(const JsonValue& json) {
  LiveOpsEventBaseMessage::Read(json);
  LiveOpsEvent = ParseValueToObjectByKey<LiveOpsEventUpdate>(json, "liveops_event");
}

void LiveOpsEventProgressMessage::Read(const JsonValue& json) {
  LiveOpsEventBaseMessage::Read(json);
  // LiveOpsEventProgress has no Read of its own, so the base's three members are all that is
  // taken.
  LiveOpsEvent = ParseValueToObjectByKey<LiveOpsEventProgress>(json, "liveops_event");
  EventName = ParseValueToStringByKey(json, "event");
}

}  // namespace Veltro
