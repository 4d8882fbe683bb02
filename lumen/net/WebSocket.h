#pragma once

#include <functional>
#include <memory>
#include <string>

#include "base/Exception.h"

namespace Lumen {

// Why there is no websocket, or none any more.
class WebSocketException : public Veltro::Exception {
 public:
  enum class Cause {
    Unreachable,  // nobody answers there
    Untrusted,    // somebody answers, but can't prove who it is
    Refused,      // the server is there and speaks no websocket with us
    Broken        // the connection was lost without a farewell
  };

  WebSocketException(Cause cause, std::string message);

  const Cause Why;
};

// One connection that carries texts both ways, from its first attempt to its end. The address begins with
// "ws://" or "wss://".
//
// The functions are called on the sockets' own thread, one at a time and in order; Ended is the last. None is
// called any more once the object is gone, and the destructor waits for one that is under way unless it runs
// within it. Sending and closing work from any thread and never block.
class WebSocket {
 public:
  struct Handlers {
    std::function<void()> Opened;
    std::function<void(std::string text)> Received;
    std::function<void()> Ponged;                                 // an answer to a ping
    std::function<void(const Veltro::Failure& exception)> Ended;  // none after a farewell
  };

  // TLS 1.2 and later, or 1.2 alone.
  enum class Version { Tls12AndLater, Tls12 };

  WebSocket(std::string url, Handlers handlers, Version version = Version::Tls12AndLater);
  WebSocket(const WebSocket&) = delete;
  ~WebSocket();  // drops the connection

  // Tells whether the text has left, once it is known.
  void Send(std::string text, std::function<void(bool sent)> whenSent = {});
  void Ping();
  void Close();  // says farewell; Ended follows, without an answer after five seconds

 private:
  class Connection;
  std::shared_ptr<Connection> connection_;
};

}  // namespace Lumen
