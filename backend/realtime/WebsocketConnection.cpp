/*
 * Keeps a socket open until somebody closes it: a lost connection is tried again after growing
 * waits, and a server found silent is left and then sought anew. The socket's base class calls the
 * When methods, which settle the promises of Open and Close, move the retries on and raise the
 * events. Whether a close leads to retries depends on isWanted_, isRetrying_ and closing_
 * together.
 */
#include "backend/realtime/WebsocketConnection.h"

#include "core/utilities/Retries.h"

namespace Veltro {
namespace {

using enum Websocket::LogLevel;

// Added to the ping timeout that was set: with 2 seconds, the check comes 7 seconds after the last
// message.
constexpr TimeSpan AdditionalPingTimeout = TimeSpan::FromSeconds(5);
constexpr TimeSpan WaitTimePeriod = TimeSpan::FromMilliseconds(100);
const ExponentialEscalationStrategy backOff(1, 5);

// Replaces four letters only, so "https" becomes "wss".
std::string SocketUrl(std::string url) { return url.starts_with("http") ? url.replace(0, 4, "ws") : url; }

}  // namespace

// Retries 0 to 5 wait 0.1, 1.1, 2.1, 4.1, 8.1 and 16.1 seconds.
TimeSpan Websocket::WaitBeforeRetry(std::int32_t retry) {
  return WaitTimePeriod + backOff.TimeForRetry(retry);
}

Ref<IWebsocketConnection> WebsocketConnection::Make(std::string url,
                                                    Ref<IDeferredCallFactory> deferredCalls) {
  // The constructor is private, out of reach for make_shared.
  return std::shared_ptr<WebsocketConnection>(
      new WebsocketConnection(std::move(url), std::move(deferredCalls)));
}

WebsocketConnection::WebsocketConnection(std::string url, Ref<IDeferredCallFactory> deferredCalls)
    : WebsocketSocket(SocketUrl(std::move(url))), deferredCalls_(std::move(deferredCalls)) {}

WebsocketConnection::~WebsocketConnection() {
  StopRetrying();
  StopTimer(pingTimer_);
  if (closing_) closing_->Dispatch();
}

Ref<Promise<>> WebsocketConnection::Open() {
  if (opening_) return opening_;
  Tell(Info, "Connecting to {0}", Url());
  const auto opening = opening_ = MakeRef<Promise<>>();
  isWanted_ = true;
  TryToConnect();
  return opening;
}

void WebsocketConnection::TryToConnect() {
  if (IsConnecting()) return;
  Tell(Info, "Service Connecting to {0}", Url());
  Connect();
}

void WebsocketConnection::WhenOpened() {
  Tell(Info, "Websocket opened");
  // Also true if the very first opening took a retry, so OnRecover doesn't mean that the socket
  // had been open before.
  if (std::exchange(isRetrying_, false)) {
    StopTimer(retryTimer_);
    Tell(Debug, "Successfully recovered connection");
    OnRecover.Raise();
  }
  if (const auto opening = std::exchange(opening_, nullptr)) opening->Dispatch();
  OnOpen.Raise();
}

void WebsocketConnection::WhenFailed(const Failure& exception) {
  Tell(Error, "An error occured: {0} {1}", exception->what(), exception);
  if (const auto closing = std::exchange(closing_, nullptr)) closing->ReportFail(exception);
  // The first failure is left to WhenClosed, which starts the retries; here a series under way
  // goes on. The promise of Open stays pending throughout.
  if (!isRetrying_) return;
  Tell(Debug, "Failed to recover");
  RetryLater();
}

void WebsocketConnection::WhenReceived(const std::string& text) {
  Tell(Debug, "Received message: {0}", text);
  retries_ = 0;  // a server that only accepts and breaks off is not back yet
  StartPeriodicPing();
  OnMessage.Raise(text);
}

void WebsocketConnection::WhenClosed(bool wasClean) {
  StopTimer(pingTimer_);
  Tell(Info, "Websocket closed");
  Tell(Debug, "e.WasClean={0}, IsAlive={1}", wasClean, IsAlive());
  // A farewell of ours that nobody asked for was meant for a silent server.
  if (isWanted_ && !isRetrying_ && (!wasClean || closing_)) StartRetrying();
  // Cleared only now, because the condition above reads it.
  if (const auto closing = std::exchange(closing_, nullptr)) closing->Dispatch();
  OnClose.Raise();
}

void WebsocketConnection::StartRetrying() {
  Tell(Debug, "Start retrying");
  isRetrying_ = true;
  RetryLater();
}

void WebsocketConnection::RetryLater() {
  Arm(retryTimer_, Websocket::WaitBeforeRetry(retries_), &WebsocketConnection::Retry);
}

void WebsocketConnection::Retry() {
  // The count goes up inside the arguments, so it must not vanish with the log line. It rises
  // before the attempt, whose failure then gets the longer wait.
  Tell(Debug, "Retrying {0}...", retries_++);
  TryToConnect();
}

void WebsocketConnection::StopRetrying() {
  isRetrying_ = false;
  StopTimer(retryTimer_);
  if (const auto opening = std::exchange(opening_, nullptr)) {
    opening->ReportFail(
        MakeFailure<OperationAbortedException>("Could not open socket connection, stopped retrying."));
  }
}

void WebsocketConnection::StartPeriodicPing() {
  Arm(pingTimer_, pingTimeout_ + AdditionalPingTimeout, &WebsocketConnection::CheckServer);
}

void WebsocketConnection::CheckServer() {
  if (IsAlive()) {
    Tell(Debug, "Ping ok");
    return StartPeriodicPing();
  }
  Tell(Info, "Ping failed");
  // Not Close, which would clear isWanted_ and so keep WhenClosed from starting the retries.
  SayFarewell();
}

Ref<Promise<>> WebsocketConnection::Send(std::string text) {
  Tell(Debug, "Sending message: {0}", text);
  return SendText(std::move(text));
}

Ref<Promise<>> WebsocketConnection::Close() {
  isWanted_ = false;
  return SayFarewell();
}

Ref<Promise<>> WebsocketConnection::SayFarewell() {
  const auto self = shared_from_this();
  Tell(Info, "Closing socket at {0}", Url());
  StopRetrying();
  if (closing_) return closing_;
  // The local keeps the promise for the caller, as Disconnect may end at once and clear closing_.
  const auto closing = closing_ = MakeRef<Promise<>>();
  Disconnect();
  return closing;
}

// While a timer exists it is just set anew and due is not looked at, so a timer has to keep to one
// method.
void WebsocketConnection::Arm(Ref<IDeferredCall>& timer, TimeSpan delay, void (WebsocketConnection::*due)()) {
  if (timer) return timer->Reset(delay);
  timer = deferredCalls_->Execute(delay, Listener<>(this, due));
}

}  // namespace Veltro
