#pragma once

#include <map>

#include "app/liveops/events/CurrentEventApi.h"
#include "app/liveops/events/ILiveOpsService.h"
#include "app/liveops/events/LiveOpsMessages.h"
#include "app/liveops/events/LiveOpsWebViewListener.h"
#include "backend/realtime/IWebsocketClient.h"
#include "contracts/configuration/Account.h"
#include "contracts/configuration/ServerSettings.h"
#include "core/threads/IDeferredCall.h"
#include "core/utilities/Time.h"

namespace Veltro {

struct InitData;

// Each session start has it ask for the events. As long as some are active, it hears of their changes over a
// channel and publishes them on the data router.
class LiveOpsService final : public Tracked, public ILiveOpsService {
 public:
  // All are needed. The first one that is missing is named by an ArgumentException.
  LiveOpsService(Ref<ILiveOpsEbrixServiceProvider> ebrix, Ref<ILiveOpsDataRouterServiceProvider> router,
                 Ref<ILiveOpsWebViewServiceProvider> webViews, Ref<ILiveOpsPayments> payments,
                 Ref<ILiveOpsApplicationContextProvider> application,
                 Ref<ILiveOpsAnalyticsEventServiceProvider> analytics, Ref<IWebsocketClient> websocket,
                 Ref<ICurrentEventApi> api, Ref<IDeferredCallFactory> deferredCalls,
                 Ref<ILiveOpsLumenLifecycleProvider> lifecycle, Ref<ITime> time);
  ~LiveOpsService() override;

  Event<Ref<ILiveOpsEventUpdateMessage>> OnCurrentEventUpdate;
  Event<Ref<ILiveOpsEventProgressMessage>> OnCurrentEventProgress;
  Event<> OnActiveEvent;                   // there are events
  Event<std::int32_t> OnActiveEventEnded;  // with its id
  Event<bool> OnActiveEventChanged;        // see HasEventsProgressData

  void SetWebsocketLogLevel(Websocket::LogLevel level) override { websocket_->SetLogLevel(level); }
  Ref<Promise<>> ShowEventsProgress(std::optional<std::int32_t> eventId = {}) override;
  void SetIsDebug(bool isDebug) override { isDebug_ = isDebug; }

  Ref<LiveOps::IModelEvent> ActiveEvents() const;
  bool IsDebug() const { return isDebug_; }
  // Whether some event was active when the server was asked last.
  bool HasEventsProgressData() const { return hasProgressEventData_.value_or(false); }

  Ref<Promise<Ref<LiveOps::ICurrentEvent>>> GetCurrentEvent(const List<std::string>& tags);

 private:
  // Sent again until it has arrived once.
  struct AnalyticsEvent {
    const char* Name;
    bool IsSent = false;  // or on its way
  };

  void StartSession(const Ref<const InitData>& data);
  void ForgetEvents();
  void TakeEvent(const Ref<LiveOps::ICurrentEvent>& event);
  void WhenEventFailed(const Failure& why);
  void SetEndTimers();
  void SetEndTimer(LiveOps::IActiveEvents& event);

  void ConnectWebsocket();
  void DisconnectWebsocket();
  void WhenWebsocketChanged(WebsocketStatus status, const std::string& text);
  void WhenPaused(bool isPaused);
  void TakeMessage(const KeptJson& data);

  std::string EventWebUrl() const;
  void WhenPageCreated();
  void WhenPageLoaded();
  void WhenPageClosed();
  void WhenPageFailed(const Failure& why);
  Ref<Promise<>> EndPage();
  void UpdateUser();

  void SendOnce(AnalyticsEvent& event);
  void SendShowEvent(const char* name);

  const Ref<ILiveOpsEbrixServiceProvider> ebrix_;
  const Ref<ILiveOpsDataRouterServiceProvider> router_;
  const Ref<ILiveOpsWebViewServiceProvider> webViews_;
  const Ref<LiveOpsWebViewListener> liveOpsWebViewListener_;
  const Ref<ILiveOpsApplicationContextProvider> application_;
  const Ref<ILiveOpsAnalyticsEventServiceProvider> analytics_;
  const Ref<IWebsocketClient> websocket_;
  const Ref<ICurrentEventApi> api_;
  const Ref<IDeferredCallFactory> deferredCalls_;
  const Ref<ILiveOpsLumenLifecycleProvider> lifecycle_;
  const Ref<ITime> time_;

  bool isDebug_ = false;
  AnalyticsEvent initCompleteEvent_{"liveops_init_completed"};
  AnalyticsEvent initFailedEvent_{"liveops_init_failed"};

  Ref<ILiveOpsConfiguration> configuration_;
  Text apiToken_;
  Text gameAccountId_;
  Text liveOpsResolution_;
  // Hears what comes for the account, as long as it is this one.
  std::optional<Tracked> account_{std::in_place};

  Ref<LiveOps::ICurrentEvent> currentEvent_;
  std::map<std::int32_t, Ref<IDeferredCall>> endTimers_;  // by the event's id
  std::optional<bool> hasProgressEventData_;

  Ref<Promise<>> subscription_;  // to the events' channel; none when nobody wants it
  bool isDisconnecting_ = false;
  bool connectsAgain_ = false;  // once it is disconnected
  Ref<IDeferredCall> websocketPauseTimer_;

  Ref<Promise<>> page_;  // none unless a page is shown
  std::optional<std::int32_t> eventId_;
};

}  // namespace Veltro
