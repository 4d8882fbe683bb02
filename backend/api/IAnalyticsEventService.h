#pragma once

#include <optional>

#include "base/TextMap.h"
#include "core/promises/Promise.h"

namespace Veltro {

struct CrmActionLoggedData;
struct EventData;

// Sends the app's events to the backend. Those from before the first session wait for it.
class IAnalyticsEventService {
 public:
  virtual ~IAnalyticsEventService() = default;

  virtual Ref<Promise<Ref<const CrmActionLoggedData>>> LogCrmAction(Text eventType, Text offerId,
                                                                    Ref<TextMap> data, Text token) = 0;
  virtual Ref<Promise<>> SendAnalyticsEvent(Ref<EventData> event) = 0;  // which is stamped first
  virtual Ref<Promise<>> SendAnalyticsEvent(Text actionType, Text itemType, Text itemId,
                                            Text argumentType = {},
                                            std::optional<std::int32_t> argumentChange = {},
                                            std::optional<std::int32_t> argumentNewValue = {}) = 0;
  virtual void SetLocation(Text location) = 0;  // where in the app the player is
};

}  // namespace Veltro
