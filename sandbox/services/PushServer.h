#pragma once

#include <memory>
#include <string>

#include "sandbox/server/Server.h"

namespace Veltro {

// Pushes in the Bayeux protocol, as "/faye": by long polling and, unless they are forbidden, over websockets.
class PushServer {
 public:
  enum class Transports { All, LongPolling };

  explicit PushServer(Server& server, Transports transports = Transports::All);

  void Push(const std::string& channel, const JsonValue& data);  // to its subscribers
  void Refuse(const std::string& channel);                       // from now on
  // What handshakes are answered with from now on; null is no advice.
  void SetAdvice(const JsonValue& advice);
  void SetSilent(bool isSilent);  // takes what comes, but says nothing

 private:
  struct State;
  std::shared_ptr<State> state_;
};

}  // namespace Veltro
