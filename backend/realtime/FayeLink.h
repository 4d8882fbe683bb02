#pragma once

#include <deque>
#include <mutex>

#include "backend/realtime/IFayeClient.h"

namespace Veltro {

class IAnalyticsEventService;

// What the push services share: one client at a time, whose events are brought to the main thread, logged and
// reported to the backend. Main thread only, but for what is said otherwise.
class FayeLink : public Tracked {
 public:
  // Runs what the client's thread has left. Each frame calls it.
  void RunActions();

  void StartFaye();  // on any thread, as is the next one
  void StopFaye(bool hardStop);

  bool IsDebug() const { return isDebug_; }
  void SetIsDebug(bool on);

 protected:
  // Which lines the backend hears of, and how they begin.
  struct Manner {
    const char* Prefix;
    bool ReportsAll;
  };
  FayeLink(Ref<IAnalyticsEventService> analytics, Manner manner);
  ~FayeLink() override;

  // Actions for the main thread. Whoever runs on the client's thread keeps them by themselves, since the
  // service may end meanwhile.
  class Actions {
   public:
    void Add(std::function<void()> action);
    std::function<void()> Take();  // none when there is nothing to do

   private:
    std::mutex mutex_;
    std::deque<std::function<void()>> waiting_;
  };
  const std::shared_ptr<Actions>& Queue() const { return queue_; }

  const Ref<IFayeClient>& Client() const { return client_; }
  void MakeClient(const std::string& url);
  void DropClient();
  void Forget() { startRequired_ = started_ = false; }

  virtual void WhenConnected() {}
  virtual void WhenDisconnected() {}
  virtual void WhenReconnected() {}  // once for each disconnection
  virtual void WhenFailed() {}
  virtual void WhenReady() {}
  virtual void WhenNetworkIsDown() {}
  virtual void WhenInternalError(const Failure&) {}
  virtual void WhenPending(TimeSpan, std::int64_t) {}

  // Keeps running what ran: a client that is made anew starts by itself.
  bool startRequired_ = false;
  bool started_ = false;

 private:
  enum class Report { Always, WhenAllAre };

  template <class... Arguments>
  void Bring(Event<Arguments...>& event, void (FayeLink::*handler)(Passed<Arguments>...));
  void Tell(const char* name, std::string detail, Report report = Report::Always);
  void TellAnswer(const char* name, const KeptJson& answer);

  void Start();
  void Stop(bool hardStop);

  void OnConnected(const FayeConnectedEventArgs&);
  void OnDisconnected(const FayeStatusEventArgs& arguments);
  void OnSubscribed(const KeptJson& answer) { TellAnswer("faye_channel_subscribed", answer); }
  void OnUnsubscribed(const KeptJson& answer) { TellAnswer("faye_channel_unsubscribed", answer); }
  void OnConnectionFailed(const FayeStatusEventArgs& arguments);
  void OnWatchdogTimeout();
  void OnError(const Failure& exception);
  void OnPending(const TimeSpan& elapsed, std::int64_t attempts) { WhenPending(elapsed, attempts); }
  void OnReady();

  const Ref<IAnalyticsEventService> analytics_;
  const Manner manner_;
  const std::shared_ptr<Actions> queue_ = std::make_shared<Actions>();
  Ref<IFayeClient> client_;
  Text clientId_;
  int disconnections_ = 0;  // since the last connection
  bool isDebug_ = false;
  Listener<std::string> debugReceiver_;
};

}  // namespace Veltro
