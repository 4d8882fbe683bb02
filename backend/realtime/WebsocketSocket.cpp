#include "backend/realtime/WebsocketSocket.h"

#include "base/Clock.h"
#include "core/threads/Scheduler.h"

namespace Veltro {
namespace {

constexpr TimeSpan PingPeriod = TimeSpan::FromSeconds(5);
constexpr TimeSpan LongestSilence = TimeSpan::FromSeconds(10);

}  // namespace

WebsocketSocket::~WebsocketSocket() { Drop(); }

bool WebsocketSocket::IsAlive() const {
  return isOpen_ && Clock::Current().Steady() - lastPong_ < LongestSilence;
}

template <class... Arguments>
std::function<void(Arguments...)> WebsocketSocket::Bring(void (WebsocketSocket::*event)(Arguments...)) {
  return [scheduler = Scheduler::Instance(), weak = weak_from_this(), number = number_,
          event](Arguments... arguments) {
    scheduler->SubmitAction([=] {
      const auto self = weak.lock();
      if (self && self->number_ == number) (self.get()->*event)(arguments...);
    });
  };
}

void WebsocketSocket::Connect() {
  Drop();
  socket_.emplace(url_,
                  Lumen::WebSocket::Handlers{
                      .Opened = Bring(&WebsocketSocket::Opened),
                      .Received = Bring(&WebsocketSocket::Received),
                      .Ponged = [tell = Bring(&WebsocketSocket::Ponged)] { tell(Clock::Current().Steady()); },
                      .Ended = Bring(&WebsocketSocket::Ended)},
                  Lumen::WebSocket::Version::Tls12);
}

void WebsocketSocket::Opened() {
  isOpen_ = true;
  lastPong_ = Clock::Current().Steady();
  pinger_ = GenericDeferredCall::Execute(PingPeriod, Listener<>(this, &WebsocketSocket::Ping));
  WhenOpened();
}

void WebsocketSocket::Ping() {
  socket_->Ping();
  pinger_->Reset();
}

Ref<Promise<>> WebsocketSocket::SendText(std::string text) {
  const auto sent = MakeRef<Promise<>>();
  const auto settle = [sent](bool left) {
    if (left) return sent->Dispatch();
    sent->ReportFail(MakeFailure<InvalidOperationException>("There is no connection to send the text over"));
  };
  if (!socket_) {
    settle(false);
  } else {
    socket_->Send(std::move(text), [scheduler = Scheduler::Instance(), settle](bool left) {
      scheduler->SubmitAction([settle, left] { settle(left); });
    });
  }
  return sent;
}

void WebsocketSocket::Disconnect() {
  if (isOpen_) {
    isClosing_ = true;
    return socket_->Close();
  }
  const auto self = shared_from_this();
  const bool wasConnecting = IsConnecting();
  Drop();
  if (wasConnecting) {
    WhenFailed(MakeFailure<OperationAbortedException>("The connection was closed before it stood"));
  }
  WhenClosed(true);
}

void WebsocketSocket::Ended(Failure exception) {
  const bool isExpected = isClosing_;
  Drop();
  if (exception && !isExpected) WhenFailed(exception);
  WhenClosed(!exception);
}

void WebsocketSocket::Drop() {
  ++number_;
  isOpen_ = isClosing_ = false;
  if (pinger_) pinger_->Abort();
  socket_.reset();
}

}  // namespace Veltro
