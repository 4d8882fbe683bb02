#pragma once

#include "base/Exception.h"
#include "games/kit/game/PayloadsFwd.h"

namespace Veltro {

class IDataRouterService;
struct Player;

class HaldenException : public Exception {
 public:
  using Exception::Exception;
};

// Web-hosted games talk to the backend themselves. What it answers them is published as if the app had asked.
class ServerResponseProcessor {
 public:
  // Throws a HaldenException for the answer to an unknown call.
  static void Process(IServerResponsePayload& response, const Player& player, IDataRouterService& router);
};

}  // namespace Veltro
