#pragma once

#include <atomic>
#include <memory>
#include <optional>
#include <set>
#include <string>

#include "base/Clock.h"
#include "base/Json.h"
#include "base/Signal.h"

namespace Veltro {

// One connection to a server that speaks Bayeux: over a websocket where the server lets it, else by long
// polling. It belongs to one thread, but any may ask how it stands and dispose of it.
class BayeuxConnection {
 public:
  enum class State { Disconnected, Connecting, Connected };

  // What one delivery brings, be it the end of the connection.
  struct News {
    KeptJson Messages;  // an array, or null when nothing has come
    Failure Exception;  // why there is no connection, or none any more
    bool Connects = false;
    bool Disconnects = false;  // comes once, and only to those that were connected
  };

  // The signal is set whenever there may be news to take.
  BayeuxConnection(std::string url, bool allowsWebsocket, Signal signal);
  ~BayeuxConnection();

  State Now() const { return isDisposed_ ? State::Disconnected : state_.load(); }
  bool IsWebSocket() const { return isWebSocket_; }
  void Dispose();  // no farewell, and no news any more

  // Waits for the connection; the answer to the handshake comes as news. An InvalidOperationException says
  // that nobody is there, any other one that somebody is and doesn't suit.
  void Handshake();
  void Connect();  // asks for messages, unless that is under way
  void Subscribe(const std::string& channel);
  void Unsubscribe(const std::string& channel);
  void Disconnect();

  bool IsSubscribed(const std::string& channel) const { return channels_.contains(channel); }
  std::optional<News> Take();

 private:
  struct Delivery;
  class Transport;
  class Socket;
  class Polling;

  JsonWriter Message(const char* channel);
  void Send(JsonWriter message);
  bool Opens(TimeSpan end);
  void Read(const JsonValue& message, News& news);

  const std::string url_;
  Signal signal_;
  std::atomic<State> state_ = State::Disconnected;
  std::atomic<bool> isWebSocket_;
  std::atomic<bool> isDisposed_ = false;

  std::unique_ptr<Transport> transport_;
  std::unique_ptr<Delivery> first_;  // showed that the server is there, and is still to be taken
  int messageCount_ = 0;
  std::string clientId_;
  std::set<std::string> channels_;
  bool isConnecting_ = false;
};

}  // namespace Veltro
