/*
 * Holds at most one connection at a time to a fixed address. Connect builds a socket whose
 * handlers, through Bring, only queue an event and ask the scheduler to run it; the event methods
 * then change the flags, the ping timer and the queue of promises for texts under way. Every end
 * of a connection passes through Drop, which fails the promises still waiting.
 */
#include "backend/realtime/WebsocketSocket.h"

#include "base/Clock.h"
#include "core/threads/Scheduler.h"

namespace Veltro {
namespace {

constexpr TimeSpan PingPeriod = TimeSpan::FromSeconds(5);
constexpr TimeSpan LongestSilence = TimeSpan::FromSeconds(10);

void Settle(const Ref<Promise<>>& sent, bool hasLeft) {
  if (hasLeft) return sent->Dispatch();
  sent->ReportFail(MakeFailure<InvalidOperationException>("There is no connection to send the text over"));
}

}  // namespace

WebsocketSocket::~WebsocketSocket() { Drop(); }

bool WebsocketSocket::IsAlive() const {
  // Pings go out every 5 seconds, so one late answer is forgiven. A pong 9 seconds old still
  // counts, one of exactly 10 doesn't.
  return isOpen_ && Clock::Current().Steady() - lastPong_ < LongestSilence;
}

// The next frame runs it.
template <class... Arguments>
std::function<void(Arguments...)> WebsocketSocket::Bring(void (WebsocketSocket::*event)(Arguments...)) {
  return [bring = ActionPump::Bring(event), scheduler = Scheduler::Instance(),
          self = weak_from_this()](Arguments... arguments) {
    bring(std::move(arguments)...);
    scheduler->SubmitAction([self] { Run(self); });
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
  if (socket_ && !isClosing_) {
    sending_.push_back(sent);
    socket_->Send(std::move(text), Bring(&WebsocketSocket::Sent));
  } else {
    Settle(sent, false);
  }
  return sent;
}

// They leave in their order.
void WebsocketSocket::Sent(bool hasLeft) {
  const auto sent = sending_.front();
  sending_.pop_front();
  Settle(sent, hasLeft);
}

void WebsocketSocket::Disconnect() {
  if (isOpen_) {
    isClosing_ = true;
    return socket_->Close();
  }
  // WhenFailed may release the last other reference, and WhenClosed has yet to be called on this
  // object.
  const auto self = shared_from_this();
  const bool wasConnecting = IsConnecting();
  Drop();
  if (wasConnecting) {
    WhenFailed(MakeFailure<OperationAbortedException>("The connection was closed before it stood"));
  }
  WhenClosed(true);
}

void WebsocketSocket::Ended(Failure exception) {
  // Read before Drop clears it: an end that Disconnect asked for isn't told as a failure.
  const bool isExpected = isClosing_;
  Drop();
  if (exception && !isExpected) WhenFailed(exception);
  WhenClosed(!exception);
}

void WebsocketSocket::Drop() {
  ForgetConnection();
  isOpen_ = isClosing_ = false;
  StopTimer(pinger_);
  socket_.reset();
  // The queue is emptied first and the socket is already gone, so a failure handler that calls
  // SendText gets a failed promise and doesn't disturb this loop.
  for (const auto& sent : std::exchange(sending_, {})) Settle(sent, false);
}

}  // namespace Veltro
