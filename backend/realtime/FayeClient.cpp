/*
 * Keeps a push connection alive on a thread of its own and brings its messages to the subscribers.
 * Work runs there and makes one attempt after another, each with a new BayeuxConnection that is
 * launched, talked to and wound down. Calls from outside change the stage, the subscribers and the
 * wanted changes under mutex_, then set news_ to wake that thread. Receivers and events are called
 * without the lock, so they may call the client again. An attempt that ends leads to the next one
 * until the client is stopped or the retry strategy gives up.
 */
#include "backend/realtime/FayeClient.h"

#include <algorithm>
#include <cstdlib>
#include <list>
#include <mutex>
#include <thread>

#include "base/Format.h"
#include "base/ProcessState.h"
#include "base/WireNames.h"

namespace Veltro {
namespace {

// The shortest pause between two steps of Proceed, and also the least interval accepted from the
// server.
constexpr TimeSpan LookInterval = TimeSpan::FromMilliseconds(100);
constexpr TimeSpan LongestInterval = TimeSpan::FromMinutes(1);  // whatever the server wishes
constexpr TimeSpan LongestLaunch = TimeSpan::FromSeconds(60);
constexpr TimeSpan LongestFarewell = TimeSpan::FromSeconds(6);
constexpr TimeSpan UsualTimeout = TimeSpan::FromSeconds(180);
constexpr TimeSpan ShortestTimeout = TimeSpan::FromSeconds(30);
// Unreachable servers are reported at the 5th, 10th, 15th failure and so on, not each time.
constexpr int AttemptsPerReport = 5;

constexpr auto StatusTexts = NamesOf<FayeStatus>({{FayeStatus::NotInitialized, "NotInitialized"},
                                                  {FayeStatus::Starting, "Starting"},
                                                  {FayeStatus::Launching, "Launching"},
                                                  {FayeStatus::Disconnected, "Disconnected"},
                                                  {FayeStatus::Connecting, "Connecting"},
                                                  {FayeStatus::Subscribing, "Subscribing"},
                                                  {FayeStatus::Subscribed, "Subscribed"},
                                                  {FayeStatus::Unsubscribing, "Unsubscribing"},
                                                  {FayeStatus::Unsubscribed, "Unsubscribed"},
                                                  {FayeStatus::Processing, "Processing"},
                                                  {FayeStatus::Waiting, "Waiting"},
                                                  {FayeStatus::WaitingDone, "WaitingDone"},
                                                  {FayeStatus::Connected, "Connected"},
                                                  {FayeStatus::Stopping, "Stopping"},
                                                  {FayeStatus::ConnectionFailed, "ConnectionFailed"},
                                                  {FayeStatus::InternalError, "InternalError"}});

}  // namespace

// Nobody waits for a client's thread but the end of the process.
class FayeClient::Threads {
 public:
  static Threads& Current() {
    // The object itself stays: what ends later may still use it.
    static Threads& threads = *new Threads;
    // Registered once, at the first use, so a process that never starts a client has nothing to
    // end.
    [[maybe_unused]] static const int registered = std::atexit([] { Current().End(); });
    return threads;
  }

  void Start(std::shared_ptr<FayeClient> client) {
    const std::scoped_lock lock(mutex_);
    // Erasing joins the thread. That can't take long even under the mutex, since HasEnded is the
    // last thing a thread sets.
    std::erase_if(running_, [](const Running& one) { return one.HasEnded; });
    Running& running = running_.emplace_back();
    running.Client = client;
    // The reference stays valid while other entries come and go, and even when End swaps the
    // entries into its own list.
    running.Thread = std::jthread([this, &running, client = std::move(client)]() mutable {
      client->Work();
      // Let go before the mutex is taken, so that the client's destructor can't run under it.
      client = nullptr;
      const std::scoped_lock last(mutex_);
      running.HasEnded = true;
    });
  }

  void End() {
    std::list<Running> running;
    {
      const std::scoped_lock lock(mutex_);
      // The entries are joined when the local list goes, by then without the mutex. Ending threads
      // need it to set HasEnded, and holding it here would block both sides for good.
      running.swap(running_);
    }
    for (const Running& one : running) {
      // All clients are told before the first thread is waited for, so they wind down side by
      // side.
      if (const auto client = one.Client.lock()) client->End(true);
    }
  }

 private:
  struct Running {
    // Weak, so that the entry of an ended thread doesn't keep its client alive.
    std::weak_ptr<FayeClient> Client;
    bool HasEnded = false;
    std::jthread Thread;  // waits for its end when it is destroyed
  };
  static const ProcessState state;

  std::mutex mutex_;
  std::list<Running> running_;
};

const ProcessState FayeClient::Threads::state([] { Current().End(); }, ProcessState::Order::Objects);

// The pointer given out has a count of its own, and its deleter ends the client softly. The real
// object lives on until the thread has said farewell and dropped its reference.
Ref<IFayeClient> Faye2::Factory::Create(std::string url, bool allowWebsocket) {
  const auto client = std::make_shared<FayeClient>(std::move(url), allowWebsocket);
  // The thread holds the client too, so what ends it is the owner's last reference.
  return std::shared_ptr<IFayeClient>(client.get(), [client](IFayeClient*) { client->End(false); });
}

FayeClient::FayeClient(std::string url, bool allowsWebsocket)
    : url_(std::move(url)),
      allowsWebsocket_(allowsWebsocket),
      shutdown_(MakeRef<Promise<>>()),
      backoffStrategy_(MakeRef<ExponentialEscalationStrategy>(20.0, 1)),
      retryStrategy_(MakeRef<InfiniteRetriesStrategy>()),
      interval_(LookInterval),
      timeout_(UsualTimeout) {
  // Nothing runs yet, so a Stop before the first Start gets a promise that is already kept.
  shutdown_->Dispatch();
}

void FayeClient::SetBackoffStrategy(Ref<IEscalationStrategy> strategy) {
  const std::scoped_lock lock(mutex_);
  backoffStrategy_ = std::move(strategy);
}

void FayeClient::SetRetryStrategy(Ref<IRetryStrategy> strategy) {
  const std::scoped_lock lock(mutex_);
  retryStrategy_ = std::move(strategy);
}

bool FayeClient::IsRunning() const {
  const std::scoped_lock lock(mutex_);
  return connection_ && connection_->Now() == BayeuxConnection::State::Connected;
}

bool FayeClient::IsWebSocket() const {
  const std::scoped_lock lock(mutex_);
  return connection_ && connection_->IsWebSocket();
}

Ref<Promise<>> FayeClient::Start() {
  const std::scoped_lock lock(mutex_);
  // Whoever starts a client that is already starting or running shares the earlier promise.
  if (stage_ == Stage::Working || stage_ == Stage::StartingOver) return startup_;
  if (stage_ == Stage::Idle) {
    // The new thread needs the mutex to read startup_ and so can't get ahead of the lines below.
    Threads::Current().Start(shared_from_this());
    shutdown_ = MakeRef<Promise<>>();
  }
  // While the old run is still stopping, no second thread is made: the present one finishes and
  // then begins anew.
  stage_ = stage_ == Stage::Idle ? Stage::Working : Stage::StartingOver;
  return startup_ = MakeRef<Promise<>>();
}

Ref<Promise<>> FayeClient::Stop(bool hardStop) {
  SetStatus(FayeStatus::Stopping);
  // Reports a series of failed attempts that hasn't reached the next multiple of five.
  if (offlineCount_ > 0) TellPending();
  End(hardStop);
  const std::scoped_lock lock(mutex_);
  return shutdown_;
}

void FayeClient::End(bool hardStop) {
  Ref<Promise<>> startup;
  {
    const std::scoped_lock lock(mutex_);
    if (stage_ == Stage::Idle) return;
    // Also calls off a restart that was waiting for the old run to end.
    stage_ = Stage::Stopping;
    // Disposing cuts the connection off at once. A soft stop leaves it alone, so that the thread
    // can send its farewell.
    if (hardStop && connection_) connection_->Dispose();
    startup = startup_;
  }
  news_.Set();
  // Outside the lock, since listeners of the promise may call the client. The copy is needed
  // because a new Start could replace startup_ meanwhile.
  startup->ReportFail(MakeFailure<OperationAbortedException>("The push client was stopped"));
}

void FayeClient::Subscribe(const std::string& channel, Receiver receiver) {
  const std::scoped_lock lock(mutex_);
  const auto [known, isNew] = subscribers_.try_emplace(channel);
  auto& receivers = known->second;
  // The same receiver is entered once per channel, however often it subscribes.
  if (std::ranges::find(receivers, receiver) == receivers.end()) receivers.push_back(std::move(receiver));
  // Only the first receiver of a channel concerns the server, and likewise only the last one to
  // leave.
  if (!isNew) return;
  toSubscribe_.push_back(channel);
  news_.Set();
}

void FayeClient::Unsubscribe(const std::string& channel, const Receiver& receiver) {
  const std::scoped_lock lock(mutex_);
  const auto known = subscribers_.find(channel);
  if (known == subscribers_.end()) return;
  std::erase(known->second, receiver);
  if (!known->second.empty()) return;
  subscribers_.erase(known);
  toUnsubscribe_.push_back(channel);
  news_.Set();
}

void FayeClient::Work() {
  do {
    SetStatus(FayeStatus::Starting);
    {
      const std::scoped_lock lock(mutex_);
      // The thread keeps the promise of this run, for a Start during the farewell puts another one
      // into startup_.
      connected_ = startup_;
    }
    attempt_ = 0;
    while (MayAttempt()) Attempt();
  } while (StartsOver());
}

bool FayeClient::StartsOver() {
  Ref<Promise<>> shutdown;
  bool startsOver = false;
  {
    // Deciding and changing the stage happen under one lock. A Start comes either before, and this
    // thread goes on, or after, and finds Idle and makes a new thread.
    const std::scoped_lock lock(mutex_);
    shutdown = shutdown_;
    startsOver = stage_ == Stage::StartingOver;
    stage_ = startsOver ? Stage::Working : Stage::Idle;
    if (startsOver) shutdown_ = MakeRef<Promise<>>();
  }
  // Uses the local copy: once the stage is Idle, another Start may already have replaced
  // shutdown_.
  shutdown->Dispatch();
  return startsOver;
}

bool FayeClient::MayAttempt() {
  std::unique_lock lock(mutex_);
  // Copied, so the strategies can be exchanged at any time and are asked without the lock.
  const auto retries = retryStrategy_;
  const auto backoff = backoffStrategy_;
  lock.unlock();
  // Without a retry strategy there is no limit. Giving up leads through StartsOver to Idle, from
  // where the client can be started again.
  if (retries && !retries->ShouldRetry(attempt_)) return false;
  const TimeSpan wait = backoff ? backoff->TimeForRetry(attempt_) : TimeSpan();
  // Waits for the later of the two: with a backoff of 2 s and a next request allowed in 5 s, it
  // takes 5 s. A stop ends the wait early and rules out the attempt.
  return !Await(news_, std::max(wait, nextRequest_ - Clock::Current().Steady()),
                [this] { return IsStopping(); });
}

void FayeClient::Attempt() {
  // A series lasts until something other than an answer has been delivered, so the times told to
  // listeners cover all its attempts.
  if (attempt_++ == 0) seriesStart_ = Clock::Current().Steady();
  const auto connection = std::make_shared<BayeuxConnection>(url_, allowsWebsocket_, news_);
  if (!Launch(connection)) return;
  try {
    connection->Handshake();
    Talk(*connection);
    WindDown(*connection);
  } catch (const InvalidOperationException&) {
    // Nobody was there, which is only counted. Other exceptions come from a server that does
    // answer and are reported at once.
    if (++offlineCount_ % AttemptsPerReport == 0) TellPending();
  } catch (...) {
    Fail(CurrentFailure());
  }
  {
    const std::scoped_lock lock(mutex_);
    connection_ = nullptr;
  }
  SetStatus(FayeStatus::Disconnected);
  // Told only if this attempt had been connected, so listeners don't hear of an end without a
  // beginning.
  if (std::exchange(isConnected_, false)) Tell(Disconnected, {});
}

bool FayeClient::Launch(const std::shared_ptr<BayeuxConnection>& connection) {
  SetStatus(FayeStatus::Launching);
  {
    const std::scoped_lock lock(mutex_);
    // Checked under the same lock that makes the connection known: a hard stop is either seen here
    // or finds a connection to dispose of.
    if (stage_ != Stage::Working) return false;
    connection_ = connection;
    toUnsubscribe_.clear();
    toSubscribe_.clear();
    // A new connection has no subscriptions, so all known channels are asked for again and open
    // cancellations are pointless.
    for (const auto& [channel, receivers] : subscribers_) toSubscribe_.push_back(channel);
  }
  isReady_ = isConnecting_ = false;
  nextLook_ = Clock::Current().Steady() + LookInterval;
  deadline_ = Clock::Current().Steady() + LongestLaunch;
  // The handshake is the first request without an answer. Talk asks for nothing more until the
  // count is back at zero.
  pending_ = 1;
  SetStatus(FayeStatus::Connecting);
  return true;
}

void FayeClient::Talk(BayeuxConnection& connection) {
  while (!IsStopping()) {
    const TimeSpan now = Clock::Current().Steady();
    // Too long without a delivery. Attempt then says farewell, and the next attempt makes a new
    // connection.
    if (now >= deadline_) return Tell(WatchdogTimeout);
    if (const auto news = connection.Take()) {
      Handle(*news);
      // All waiting news is handled before anything is sent, since it may end the connection or
      // free the next step.
      continue;
    }
    if (connection.Now() == BayeuxConnection::State::Disconnected) return;
    if (pending_ == 0 && now >= nextLook_) Proceed(connection);
    const bool looksAgain = pending_ == 0 && now < nextLook_;
    // Sleeps until the next look only if one is due. Otherwise news or the deadline must wake it,
    // as when a request for messages is under way.
    news_.Wait((looksAgain ? nextLook_ : deadline_) - now);
    // Nothing is lost by resetting after the wait, because the next round looks at everything
    // again.
    news_.Reset();
  }
}

// However fast the server answers, it isn't asked more often than we look.
void FayeClient::Proceed(BayeuxConnection& connection) {
  const auto change = NextChange();
  // The request for messages is already with the server, and only a change of channels is worth
  // another step.
  if (!change && isConnecting_) return;
  const TimeSpan now = Clock::Current().Steady();
  nextLook_ = now + LookInterval;
  if (change) {
    // After a change FayeReady is told again and messages are asked for anew. The connection
    // itself ignores a second request while one is open.
    isConnecting_ = isReady_ = false;
    // Nothing to send if the server already has it so. The next look takes the next change.
    if (connection.IsSubscribed(change->Channel) == change->IsWanted) return;
    ++pending_;
    SetStatus(change->IsWanted ? FayeStatus::Subscribing : FayeStatus::Unsubscribing);
    return change->IsWanted ? connection.Subscribe(change->Channel) : connection.Unsubscribe(change->Channel);
  }
  if (!std::exchange(isReady_, true)) Tell(FayeReady);
  // The server wants a pause. nextLook_ has moved on, so Talk comes back here without being woken.
  if (now < nextRequest_) return;
  isConnecting_ = true;
  SetStatus(FayeStatus::Waiting);
  connection.Connect();
}

std::optional<FayeClient::Change> FayeClient::NextChange() {
  const std::scoped_lock lock(mutex_);
  for (auto* channels : {&toUnsubscribe_, &toSubscribe_}) {
    while (!channels->empty()) {
      // Taken out before it is judged, so a wish that no longer holds is dropped. If a channel is
      // subscribed to and given up before the thread looks, no subscription is sent.
      Change change{std::move(channels->front()), channels == &toSubscribe_};
      channels->pop_front();
      // It may have been given up or taken up again in the meantime.
      if (subscribers_.contains(change.Channel) == change.IsWanted) return change;
    }
  }
  return {};
}

void FayeClient::WindDown(BayeuxConnection& connection) {
  if (connection.Now() != BayeuxConnection::State::Connected) return;
  ++pending_;
  connection.Disconnect();
  // Messages that arrive before the farewell is answered are still delivered. A silent server
  // holds the thread for 6 s at most.
  Await(news_, LongestFarewell, [&] {
    while (const auto news = connection.Take()) Handle(*news);
    return connection.Now() != BayeuxConnection::State::Connected;
  });
}

void FayeClient::Handle(const BayeuxConnection::News& news) {
  if (!news.Messages->IsNull()) {
    Trace("DataReceivedEvent", news);
    // Lets Proceed act again, whatever came: over a websocket, messages arrive while the request
    // is still open.
    isConnecting_ = false;
  }
  if (news.Exception) {
    Trace("ConnectionFailed", news);
    connected_->ReportFail(news.Exception);
    SetStatus(FayeStatus::ConnectionFailed);
    Tell(ConnectionFailed, {});
  }
  if (news.Connects) {
    Trace("ConnectedEvent", news);
    connected_->Dispatch();
    isConnected_ = true;
    SetStatus(FayeStatus::Connected);
    // Tells how long the series took and how many attempts found nobody, before the count starts
    // afresh.
    Tell(Connected, {Clock::Current().Steady() - seriesStart_.load(), offlineCount_});
    offlineCount_ = 0;
  }
  // Only traced here: listeners hear of the end once Attempt has cleaned up.
  if (news.Disconnects) Trace("DisconnectedEvent", news);
  if (news.Messages->IsNull()) return;
  for (const JsonValue message : news.Messages->EachItem()) {
    Trace("ResponseReceivedEvent", news);
    HandleMessage(news.Messages.Keep(message));
  }
  // Silence is expected until the next request is allowed, so the timeout counts from there. An
  // interval of 60 s and a timeout of 180 s give 240 s.
  deadline_ = std::max(Clock::Current().Steady(), nextRequest_) + timeout_;
}

void FayeClient::HandleMessage(const KeptJson& message) {
  const auto name = message->Find("channel");
  if (!name) return;
  const std::string channel = name->AsString();
  const bool isAnswer = channel.starts_with("/meta/") && channel != "/meta/connect";
  // The backoff thus keeps growing with a server that accepts handshakes but drops the connection
  // before it delivers anything.
  if (!isAnswer) attempt_ = 0;  // only whoever also delivers is really there
  if (channel == "/meta/connect") {
    TakeAdvice(*message);
    return SetStatus(FayeStatus::WaitingDone);
  }
  if (!isAnswer) {
    if (const auto data = message->Find("data")) Deliver(channel, message.Keep(*data));
    return;
  }
  Answered();
  if (channel == "/meta/handshake") TakeAdvice(*message);
  if (channel == "/meta/subscribe") {
    SetStatus(FayeStatus::Subscribed);
    Tell(ChannelSubscribed, message);
  }
  if (channel == "/meta/unsubscribe") {
    SetStatus(FayeStatus::Unsubscribed);
    Tell(ChannelUnsubscribed, message);
  }
}

// The server says for how long it may keep a request for messages, and how long to wait before the next one.
// Twice the former without a word is too long.
void FayeClient::TakeAdvice(const JsonValue& message) {
  const auto advice = message.Find("advice");
  if (const auto interval = advice ? advice->Find("interval") : std::nullopt) {
    // An interval of 0 becomes 100 ms and one of five minutes becomes one. Without a new value the
    // last one stays.
    interval_ = std::clamp(TimeSpan::FromMilliseconds(interval->AsInt()), LookInterval, LongestInterval);
  }
  nextRequest_ = Clock::Current().Steady() + interval_;
  if (!advice) {
    timeout_ = UsualTimeout;
  } else if (const auto timeout = advice->Find("timeout")) {
    // 45,000 ms give 90 s, while 10,000 ms give 20 s and are raised to the shortest timeout of 30
    // s. Doubling in 64 bits can't overflow.
    const std::int64_t seconds = 2 * std::int64_t{timeout->AsInt()} / 1000;
    timeout_ = std::max(ShortestTimeout, TimeSpan::FromSeconds(static_cast<double>(seconds)));
  }
}

void FayeClient::Deliver(const std::string& channel, const KeptJson& data) {
  SetStatus(FayeStatus::Processing);
  std::unique_lock lock(mutex_);
  const auto known = subscribers_.find(channel);
  // A copy, so that receivers can subscribe or unsubscribe while they are being called. One that
  // is removed meanwhile still gets this message.
  const auto receivers = known == subscribers_.end() ? std::vector<Receiver>() : known->second;
  lock.unlock();
  for (const Receiver& receiver : receivers) {
    try {
      receiver(data);
    } catch (...) {
      // The failure of one receiver is reported and doesn't keep the message from the others.
      Report(CurrentFailure());
    }
  }
}

void FayeClient::Fail(const Failure& exception) {
  SetStatus(FayeStatus::ConnectionFailed);
  Tell(ConnectionFailed, {.Exception = exception});
  Report(exception);
  connected_->ReportFail(exception);
}

bool FayeClient::IsStopping() const {
  const std::scoped_lock lock(mutex_);
  // StartingOver counts too, since the old connection must end before the new run begins.
  return stage_ != Stage::Working;
}

void FayeClient::SetStatus(FayeStatus status) {
  status_ = status;
  // The text is made only if somebody listens, as the status changes with each message.
  if (DebugAction.HasListeners()) Trace(Format("Faye Status: {0}", StatusTexts.Text(status)));
}

void FayeClient::Trace(const char* event, const BayeuxConnection::News& news) {
  if (!DebugAction.HasListeners()) return;
  const std::string data = news.Exception ? news.Exception->what() : news.Messages->Compact();
  Trace(Format("Faye Received: {0}\nData: {1}", event, data));
}

void FayeClient::Trace(const std::string& line) {
  try {
    DebugAction.Raise(line);
  } catch (...) {
    // Not through Report, which sets the status, which is traced again: a listener that always
    // throws would never let it end.
    RaiseError(CurrentFailure());
  }
}

void FayeClient::TellPending() {
  Tell(ConnectionPending, Clock::Current().Steady() - seriesStart_.load(), offlineCount_);
}

void FayeClient::Report(const Failure& exception) {
  SetStatus(FayeStatus::InternalError);
  RaiseError(exception);
}

void FayeClient::RaiseError(const Failure& exception) {
  try {
    InternalError.Raise(exception);
  } catch (...) {
    // Whoever is told of errors has nobody left to tell of its own.
  }
}

// The types follow from the event alone, so callers can pass arguments in braces, such as {} for
// an empty one. What a listener throws is reported and doesn't reach the connection's loop.
template <class... Arguments>
void FayeClient::Tell(const Event<Arguments...>& event, const std::type_identity_t<Arguments>&... arguments) {
  try {
    event.Raise(arguments...);
  } catch (...) {
    Report(CurrentFailure());
  }
}

}  // namespace Veltro
