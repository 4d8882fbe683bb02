#pragma once

#include <string>
#include <vector>

#include "backend/api/IAnalyticsEventService.h"
#include "contracts/analytics/EventData.h"
#include "core/promises/PromiseFactory.h"

namespace Veltro {

// Writes down the events that are sent by their parts, each as "type id".
class TestAnalyticsEvents final : public IAnalyticsEventService {
 public:
  std::vector<std::string> Sent;

  Ref<Promise<>> LogCrmAction(Text eventType, Text offerId, Ref<TextMap>, Text) override {
    return SendAnalyticsEvent(eventType, {}, offerId, {}, {}, {});
  }
  Ref<Promise<>> SendAnalyticsEvent(Ref<EventData> event) override {
    return SendAnalyticsEvent(event->ActionType, {}, event->ItemId, {}, {}, {});
  }
  Ref<Promise<>> SendAnalyticsEvent(Text actionType, Text, Text itemId, Text, std::optional<std::int32_t>,
                                    std::optional<std::int32_t>) override {
    Sent.push_back(*actionType + " " + itemId.value_or(""));
    return PromiseUtil::CreateSuccessfulPromise();
  }
  void SetLocation(Text) override {}
};

}  // namespace Veltro
