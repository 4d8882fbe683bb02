#pragma once

#include "backend/realtime/ActionPump.h"
#include "backend/realtime/IFayeClient.h"

namespace Veltro {

class IAnalyticsEventService;

// What the push services share: one client at a time, whose events are brought to the main thread, logged and
// reported to the backend. Each frame runs its actions. Main thread only, but for what is said otherwise.
class FayeLink : public ActionPump {
 public:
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

  const Ref<IFayeClient>& Client() const { return client_; }
  void MakeClient(const std::string& url);
  void DropClient();
  void Forget() { startRequired_ = started_ = false; }

  virtual void WhenConnected() {}
  virtual void WhenDisconnected() {}
  virtual void WhenReconnected() {}  // after WhenConnected, when there was a disconnection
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
  void WhenThrown(const Failure& exception) override;

  const Ref<IAnalyticsEventService> analytics_;
  const Manner manner_;
  Ref<IFayeClient> client_;
  Text clientId_;
  bool isConnected_ = false;
  bool wasDisconnected_ = false;  // and hasn't been connected since
  bool isDebug_ = false;
  Listener<std::string> debugReceiver_;
};

}  // namespace Veltro
