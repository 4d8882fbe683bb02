#pragma once

#include "backend/realtime/IWebsocketConnection.h"

namespace Veltro {

// The player's live events, which a server of their own runs and a web page shows.
class ILiveOpsService {
 public:
  virtual ~ILiveOpsService() = default;

  // The backend has told what the player has after a purchase on the page, or after the page was closed.
  Event<> OnUserUpdated;

  virtual void SetWebsocketLogLevel(Websocket::LogLevel level) = 0;
  // Fulfilled when the page is closed, and failed if it can't be shown. While one is there, the same promise.
  virtual Ref<Promise<>> ShowEventsProgress(std::optional<std::int32_t> eventId = {}) = 0;
  virtual void SetIsDebug(bool isDebug) = 0;  // of the page
};

}  // namespace Veltro
