#pragma once

#include <deque>
#include <optional>
#include <string>

#include "backend/realtime/ActionPump.h"
#include "core/promises/Promise.h"
#include "core/threads/IDeferredCall.h"
#include "lumen/net/WebSocket.h"

namespace Veltro {

// An address and the connections that are made to it, one after the other. Whoever derives from it is told on
// the main thread, and stays alive as long as such a call lasts.
class WebsocketSocket : public ActionPump {
 protected:
  explicit WebsocketSocket(std::string url) : url_(std::move(url)) {}
  ~WebsocketSocket() override;

  const std::string& Url() const { return url_; }
  bool IsConnecting() const { return socket_ && !isOpen_; }
  bool IsAlive() const;  // open, and the server has answered a ping lately

  void Connect();
  Ref<Promise<>> SendText(std::string text);  // fails with a connection that ends before the text has left
  void Disconnect();                          // WhenClosed follows in any case

 private:
  virtual void WhenOpened() = 0;
  virtual void WhenReceived(const std::string& text) = 0;
  virtual void WhenFailed(const Failure& exception) = 0;  // WhenClosed follows
  virtual void WhenClosed(bool wasClean) = 0;

  template <class... Arguments>
  std::function<void(Arguments...)> Bring(void (WebsocketSocket::*event)(Arguments...));
  void Opened();
  void Received(std::string text) { WhenReceived(text); }
  void Ponged(TimeSpan time) { lastPong_ = time; }
  void Ended(Failure exception);
  void Sent(bool hasLeft);

  void Ping();
  void Drop();

  const std::string url_;
  std::optional<Lumen::WebSocket> socket_;
  std::deque<Ref<Promise<>>> sending_;
  bool isOpen_ = false;
  bool isClosing_ = false;
  TimeSpan lastPong_;
  Ref<IDeferredCall> pinger_;
};

}  // namespace Veltro
