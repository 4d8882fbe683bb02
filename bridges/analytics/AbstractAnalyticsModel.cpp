/*
 * Builds analytics events that carry the player's server balance and passes them to the context's
 * event service. The overload that takes an action fills in a default event and hands it to the
 * one that takes an event, so both go out by the same call.
 */
#include "bridges/analytics/AbstractAnalyticsModel.h"

#include "app/economy/IWalletModel.h"
#include "backend/api/IAnalyticsEventService.h"
#include "platform/context/IVeltroContext.h"

namespace Veltro {

std::int64_t AbstractAnalyticsModel::Balance() const { return Get<IWalletModel>()->ServerBalance().Value(); }

Ref<IEventData> AbstractAnalyticsModel::CreateDefaultEvent() const {
  const auto event = MakeRef<EventData>();
  event->ArgumentType = "balance";
  // Read as the event is made; a caller with a better figure overwrites it before logging.
  event->ArgumentNewValue = Balance();
  return event;
}

void AbstractAnalyticsModel::LogEvent(const Ref<IEventData>& event) {
  VeltroContext()->AnalyticsEvents()->SendAnalyticsEvent(event);
}

void AbstractAnalyticsModel::LogEvent(std::string actionType, Text itemType, Text itemId,
                                      decltype(EventData::CustomArguments) arguments) {
  const auto event = CreateDefaultEvent();
  event->ItemType = std::move(itemType);
  event->ItemId = std::move(itemId);
  event->ActionType = std::move(actionType);
  event->CustomArguments = std::move(arguments);
  LogEvent(event);
}

}  // namespace Veltro
