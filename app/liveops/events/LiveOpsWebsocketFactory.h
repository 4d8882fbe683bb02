/*
 * Gives callers a ready-made websocket client without showing them its parts.
 */
#pragma once

#include "backend/realtime/IWebsocketClient.h"
#include "core/threads/IDeferredCall.h"

namespace Veltro {

struct LiveOpsWebsocketFactory {
  static Ref<IWebsocketClient> Create(const Ref<IDeferredCallFactory>& deferredCalls);
};

}  // namespace Veltro
