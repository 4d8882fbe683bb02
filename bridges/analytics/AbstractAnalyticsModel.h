#pragma once

#include "contracts/analytics/EventData.h"
#include "framework/mvp/Model.h"

namespace Veltro {

// The base of whatever tells the backend's analytics what players do.
class AbstractAnalyticsModel : public Model {
 protected:
  std::int64_t Balance() const;  // as the server knows it

  // Each event tells how many coins the player has.
  Ref<IEventData> CreateDefaultEvent() const;
  // Nobody waits for its delivery.
  void LogEvent(const Ref<IEventData>& event);
  // Most events say no more than what happened, and to which item.
  void LogEvent(std::string actionType, Text itemType = {}, Text itemId = {},
                decltype(EventData::CustomArguments) arguments = {});
};

}  // namespace Veltro
