/*
 * Puts together the realtime client for live ops. One protocol object fills both protocol places
 * of the client, and its connections share the client's deferred calls.
 */
#include "app/liveops/events/LiveOpsWebsocketFactory.h"

#include "app/liveops/events/LiveOpsMessagingProtocol.h"
#include "backend/realtime/WebsocketClient.h"
#include "backend/realtime/WebsocketConnection.h"

namespace Veltro {

Ref<IWebsocketClient> LiveOpsWebsocketFactory::Create(const Ref<IDeferredCallFactory>& deferredCalls) {
  const auto protocol = MakeRef<LiveOpsMessagingProtocol>();
  return MakeRef<WebsocketClient>(MakeRef<WebsocketConnectionFactory>(deferredCalls), protocol, protocol,
                                  deferredCalls);
}

}  // namespace Veltro
