#pragma once

#include <cstdint>
#include <string>

#include "base/DateTime.h"
#include "base/Event.h"
#include "core/promises/Promise.h"

namespace Veltro {
namespace Websocket {

enum class LogLevel : std::int32_t { Trace, Debug, Info, Warning, Error, Fatal };

// Before a lost connection, or a handshake that has failed, is tried again. Retries count from 0.
TimeSpan WaitBeforeRetry(std::int32_t retry);

}  // namespace Websocket

// A connection to one address that comes back by itself after it was lost, until it is closed. It belongs to
// the main thread, and ends with its last reference.
class IWebsocketConnection {
 public:
  virtual ~IWebsocketConnection() = default;

  Event<> OnOpen;
  Event<> OnClose;  // also after each attempt that fails
  Event<std::string> OnMessage;
  Event<> OnRecover;  // goes before OnOpen
  Event<Websocket::LogLevel, std::string> OnLog;

  // Fulfilled by the first attempt that succeeds, and failed only by whoever closes before.
  virtual Ref<Promise<>> Open() = 0;
  virtual Ref<Promise<>> Send(std::string text) = 0;
  virtual Ref<Promise<>> Close() = 0;

  // After so long a silence, and a little longer, it looks whether the server is still there.
  virtual void SetPingTimeout(TimeSpan timeout) = 0;
  virtual void StartPeriodicPing() = 0;
};

class IWebsocketConnectionFactory {
 public:
  virtual ~IWebsocketConnectionFactory() = default;
  virtual Ref<IWebsocketConnection> Create(const std::string& url) = 0;
};

}  // namespace Veltro
