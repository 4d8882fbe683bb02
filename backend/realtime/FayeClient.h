#pragma once

#include <atomic>
#include <deque>
#include <map>
#include <mutex>
#include <vector>

#include "backend/realtime/BayeuxConnection.h"
#include "backend/realtime/IFayeClient.h"

namespace Veltro {

// The last step that a client reported.
enum class FayeStatus : std::int32_t {
  NotInitialized,
  Starting,
  Launching,
  Disconnected,
  Connecting,
  Subscribing,
  Subscribed,
  Unsubscribing,
  Unsubscribed,
  Processing,
  Waiting,
  WaitingDone,
  Connected,
  Stopping,
  ConnectionFailed,
  InternalError
};

// Its thread keeps it alive until it has wound down.
class FayeClient final : public IFayeClient, public std::enable_shared_from_this<FayeClient> {
 public:
  FayeClient(std::string url, bool allowsWebsocket);

  FayeStatus Status() const { return status_; }
  void SetBackoffStrategy(Ref<IEscalationStrategy> strategy) override;
  void SetRetryStrategy(Ref<IRetryStrategy> strategy) override;
  bool IsRunning() const override;
  bool IsWebSocket() const override;

  Ref<Promise<>> Start() override;
  Ref<Promise<>> Stop(bool hardStop) override;
  void End(bool hardStop);  // stops without a word
  void Subscribe(const std::string& channel, Receiver receiver) override;
  void Unsubscribe(const std::string& channel, const Receiver& receiver) override;

 private:
  class Threads;
  enum class Stage { Idle, Working, Stopping, StartingOver };

  // All of these belong to the client's thread.
  void Work();
  bool StartsOver();
  bool MayAttempt();
  void Attempt();
  bool Launch(const std::shared_ptr<BayeuxConnection>& connection);
  void Talk(BayeuxConnection& connection);
  void Proceed(BayeuxConnection& connection);
  void WindDown(BayeuxConnection& connection);
  void Handle(const BayeuxConnection::News& news);
  void HandleMessage(const KeptJson& message);
  void Answered() { pending_ = std::max(0, pending_ - 1); }
  void TakeAdvice(const JsonValue& message);
  void Deliver(const std::string& channel, const KeptJson& data);
  void Fail(const Failure& exception);

  struct Change {
    std::string Channel;
    bool IsWanted;
  };
  std::optional<Change> NextChange();

  // These run on any thread.
  bool IsStopping() const;
  void SetStatus(FayeStatus status);
  void Trace(const char* event, const BayeuxConnection::News& news);
  void Trace(const std::string& line);
  void TellPending();
  void Report(const Failure& exception);
  void RaiseError(const Failure& exception);
  template <class... Arguments>
  void Tell(const Event<Arguments...>& event, const std::type_identity_t<Arguments>&... arguments);

  const std::string url_;
  const bool allowsWebsocket_;
  Signal news_;  // for the thread: a delivery, a channel or the end
  std::atomic<FayeStatus> status_ = FayeStatus::NotInitialized;
  std::atomic<TimeSpan> seriesStart_;
  std::atomic<std::int64_t> offlineCount_ = 0;  // attempts that found nobody since the last connection

  mutable std::mutex mutex_;
  Stage stage_ = Stage::Idle;
  Ref<Promise<>> startup_;
  Ref<Promise<>> shutdown_;
  Ref<IEscalationStrategy> backoffStrategy_;
  Ref<IRetryStrategy> retryStrategy_;
  std::shared_ptr<BayeuxConnection> connection_;
  std::map<std::string, std::vector<Receiver>> subscribers_;
  std::deque<std::string> toSubscribe_;
  std::deque<std::string> toUnsubscribe_;

  // The thread's own.
  Ref<Promise<>> connected_;
  std::int32_t attempt_ = 0;   // in a series without a success
  int pending_ = 0;            // requests that aren't answered
  bool isConnecting_ = false;  // has asked for messages, and none have come since
  bool isReady_ = false;
  bool isConnected_ = false;
  TimeSpan nextLook_;     // at what is to be asked of the server
  TimeSpan nextRequest_;  // when it may be asked for messages again, be it over another connection
  TimeSpan interval_;     // between two of those
  TimeSpan timeout_;
  TimeSpan deadline_;
};

}  // namespace Veltro
