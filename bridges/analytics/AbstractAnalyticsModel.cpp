#include "bridges/analytics/AbstractAnalyticsModel.h"

#include "app/economy/IWalletModel.h"
#include "backend/api/IAnalyticsEventService.h"
#include "platform/context/IVeltroContext.h"

namespace Veltro {

std::int64_t AbstractAnalyticsModel::Balance() const { return Get<IWalletModel>()->ServerBalance().Value(); }

Ref<IEventData> AbstractAnalyticsModel::CreateDefaultEvent() const {
  const auto event = MakeRef<EventData>();
  event->ArgumentType = "balance";
  event->ArgumentNewValue = Balance();
  return event;
}

void AbstractAnalyticsModel::LogEvent(const Ref<IEventData>& event) {
  VeltroContext()->AnalyticsEvents()->SendAnalyticsEvent(event);
}

void AbstractAnalyticsModel::LogEvent(const char* actionType, const char* itemType, Text itemId) {
  const auto event = CreateDefaultEvent();
  if (itemType) event->ItemType = itemType;
  event->ItemId = std::move(itemId);
  event->ActionType = actionType;
  LogEvent(event);
}

}  // namespace Veltro
