#pragma once

#include <string>
#include <vector>

#include "backend/api/IAnalyticsEventService.h"
#include "base/Event.h"
#include "contracts/analytics/EventData.h"
#include "contracts/campaigns/Crm.h"
#include "contracts/player/Player.h"
#include "core/promises/Follow.h"
#include "core/promises/PromiseFactory.h"

namespace Veltro {

// As the backend answers a click for which it may have paid.
inline Ref<ICrmActionLoggedData> LoggedForPlayer() {
  const auto answer = MakeRef<CrmActionLoggedData>();
  answer->User = MakeRef<IPlayer>();
  return answer;
}

// Writes down the events, each as "action type id" without what it lacks.
class TestAnalyticsEvents final : public IAnalyticsEventService {
 public:
  std::vector<std::string> Sent;
  Ref<EventData> Latest;
  Event<std::string> Arrived;
  bool IsOff = false;  // then each one is lost
  int Lost = 0;

  Ref<Promise<Ref<ICrmActionLoggedData>>> LogCrmAction(Text eventType, Text offerId, Ref<TextMap>,
                                                       Text) override {
    // The offer becomes an item of type "offer_id", so "click" with offer "7" is written as "click
    // offer_id 7". The map and the last text are ignored.
    return Following<Ref<ICrmActionLoggedData>>(
        SendAnalyticsEvent(std::move(eventType), "offer_id", std::move(offerId)), &LoggedForPlayer);
  }
  Ref<Promise<>> SendAnalyticsEvent(Ref<EventData> event) override {
    // A lost event is only counted: Sent and Latest stay as they were, and Arrived isn't raised.
    if (IsOff) {
      ++Lost;
      return PromiseFactory::CreateFailedPromise("off");
    }
    // The action is required, and value() throws without it. Absent parts add no space either.
    std::string text = event->ActionType.value();
    for (const Text& part : {event->ItemType, event->ItemId}) text += part ? " " + *part : "";
    Latest = std::move(event);
    Sent.push_back(text);
    // Raised last, so a listener already finds the event in Sent and Latest.
    Arrived.Raise(text);
    return PromiseFactory::CreateFulfilledPromise();
  }
  Ref<Promise<>> SendAnalyticsEvent(Text actionType, Text itemType, Text itemId, Text = {},
                                    std::optional<std::int32_t> = {},
                                    std::optional<std::int32_t> = {}) override {
    const auto event = MakeRef<EventData>();
    event->ActionType = std::move(actionType);
    event->ItemType = std::move(itemType);
    event->ItemId = std::move(itemId);
    return SendAnalyticsEvent(event);
  }
  void SetLocation(Text) override {}
};

}  // namespace Veltro
