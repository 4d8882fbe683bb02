/*
 * Declares a websocket that reopens itself after a loss, and the factory that makes such sockets
 * with a common source of timers. Callers use the interface, while the protected side of
 * WebsocketSocket reports to the private When methods.
 */
#pragma once

#include "backend/realtime/IWebsocketConnection.h"
#include "backend/realtime/WebsocketSocket.h"
#include "base/Format.h"

namespace Veltro {

class WebsocketConnection final : public IWebsocketConnection, public WebsocketSocket {
 public:
  // The address may begin with "http" in the place of "ws".
  static Ref<IWebsocketConnection> Make(std::string url, Ref<IDeferredCallFactory> deferredCalls);
  ~WebsocketConnection() override;

  Ref<Promise<>> Open() override;
  Ref<Promise<>> Send(std::string text) override;
  Ref<Promise<>> Close() override;
  void SetPingTimeout(TimeSpan timeout) override { pingTimeout_ = timeout; }
  void StartPeriodicPing() override;

 private:
  WebsocketConnection(std::string url, Ref<IDeferredCallFactory> deferredCalls);

  void WhenOpened() override;
  void WhenReceived(const std::string& text) override;
  void WhenFailed(const Failure& exception) override;
  void WhenClosed(bool wasClean) override;

  void TryToConnect();
  Ref<Promise<>> SayFarewell();
  void CheckServer();

  void StartRetrying();
  void RetryLater();
  void Retry();
  void StopRetrying();

  void Arm(Ref<IDeferredCall>& timer, TimeSpan delay, void (WebsocketConnection::*due)());
  template <class... Arguments>
  void Tell(Websocket::LogLevel level, std::string_view format, const Arguments&... arguments) const {
    // Without listeners the line isn't formatted, though the arguments have been evaluated by
    // then.
    if (OnLog.HasListeners()) OnLog.Raise(level, Format(format, arguments...));
  }

  const Ref<IDeferredCallFactory> deferredCalls_;
  // Set from Open until the socket opens or the retries are stopped; a second Open meanwhile gets
  // the same promise.
  Ref<Promise<>> opening_;
  // Set while a farewell is under way, whether Close or CheckServer asked for it.
  Ref<Promise<>> closing_;
  bool isWanted_ = false;  // nobody has closed it since it was opened
  bool isRetrying_ = false;
  std::int32_t retries_ = 0;
  // A new value counts from the next StartPeriodicPing; a timer already running keeps its delay.
  TimeSpan pingTimeout_;
  Ref<IDeferredCall> retryTimer_;
  Ref<IDeferredCall> pingTimer_;
};

class WebsocketConnectionFactory final : public IWebsocketConnectionFactory {
 public:
  explicit WebsocketConnectionFactory(Ref<IDeferredCallFactory> deferredCalls)
      : deferredCalls_(std::move(deferredCalls)) {}

  Ref<IWebsocketConnection> Create(const std::string& url) override {
    return WebsocketConnection::Make(url, deferredCalls_);
  }

 private:
  const Ref<IDeferredCallFactory> deferredCalls_;
};

}  // namespace Veltro
