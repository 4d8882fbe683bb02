/*
 * Keeps the player's live events current from session start on. A session asks the server for
 * them, the answer sets one timer per running event and opens the websocket channel, and what
 * arrives there goes over the data router to the public events. A page can be shown beside this,
 * with a promise that settles when the page closes or fails. Listeners that belong to one account
 * hang on account_, so renewing it silences late answers and messages. The end timers decide
 * whether the channel may be opened, so they are set before it is.
 */
#include "app/liveops/events/LiveOpsService.h"

#include "app/liveops/events/LiveOpsEventWebUrlBuilder.h"
#include "backend/api/RequestRecords.h"
#include "backend/transport/HttpResponse.h"
#include "contracts/player/Player.h"
#include "contracts/session/InitData.h"
#include "contracts/session/ServerConfiguration.h"
#include "core/log/Log.h"
#include "core/promises/PromiseFactory.h"
#include "lumen/scene/Frames.h"

namespace Veltro {
namespace {

constexpr std::string_view LiveOpsUri = "liveops://";
constexpr std::int32_t CallbackVersion = 4;
// A refusal with this HTTP status also takes the channel down; other failures leave it open.
constexpr std::int64_t UnknownPlayer = 422;
constexpr TimeSpan TimeToRetrySendingAnalyticsEvent = TimeSpan::FromSeconds(5);
constexpr TimeSpan OneFrame = TimeSpan::FromMilliseconds(20);

bool IsFilled(const Text& text) { return !text.value_or("").empty(); }

Failure NotConfigured() { return MakeFailure<InvalidOperationException>("Live events are not configured"); }

// Listeners that throw don't keep the service from its work.
template <class... Arguments>
void Tell(const Tracked* self, const Event<Arguments...>& event, const Arguments&... arguments) {
  Lumen::Frames::Attempt(self, [&] { event.Raise(arguments...); });
}

}  // namespace

LiveOpsService::LiveOpsService(Ref<ILiveOpsEbrixServiceProvider> ebrix,
                               Ref<ILiveOpsDataRouterServiceProvider> router,
                               Ref<ILiveOpsWebViewServiceProvider> webViews, Ref<ILiveOpsPayments> payments,
                               Ref<ILiveOpsApplicationContextProvider> application,
                               Ref<ILiveOpsAnalyticsEventServiceProvider> analytics,
                               Ref<IWebsocketClient> websocket, Ref<ICurrentEventApi> api,
                               Ref<IDeferredCallFactory> deferredCalls,
                               Ref<ILiveOpsLumenLifecycleProvider> lifecycle, Ref<ITime> time)
    : ebrix_(Needed(std::move(ebrix), "ebrixServiceProvider")),
      router_(Needed(std::move(router), "dataRouterServiceProvider")),
      webViews_(Needed(std::move(webViews), "webViewServiceProvider")),
      liveOpsWebViewListener_(
          MakeRef<LiveOpsWebViewListener>(webViews_, Needed(std::move(payments), "liveOpsPayments"))),
      application_(Needed(std::move(application), "applicationContextProvider")),
      analytics_(Needed(std::move(analytics), "analyticsEventServiceProvider")),
      websocket_(Needed(std::move(websocket), "websocketClient")),
      api_(Needed(std::move(api), "currentEventApi")),
      deferredCalls_(Needed(std::move(deferredCalls), "deferredCallFactory")),
      lifecycle_(Needed(std::move(lifecycle), "lumenLifecycleProvider")),
      time_(Needed(std::move(time), "time")) {
  websocket_->SetAutoManageConnection(true);
  lifecycle_->OnPause().Add(this, &LiveOpsService::WhenPaused);
  liveOpsWebViewListener_->OnPurchaseEvent.Add(this, [this] { OnUserUpdated.Raise(); });
  websocket_->OnStateChanged.Add(this, &LiveOpsService::WhenWebsocketChanged);

  router_->Subscribe<IInitData>(this, &LiveOpsService::StartSession);
  // TakeMessage publishes on this same router, so a message from the channel comes back here and
  // is raised for the service's own listeners.
  router_->Subscribe<ILiveOpsEventUpdateMessage>(
      this, [this](const Ref<ILiveOpsEventUpdateMessage>& message) { OnCurrentEventUpdate.Raise(message); });
  router_->Subscribe<ILiveOpsEventProgressMessage>(
      this,
      [this](const Ref<ILiveOpsEventProgressMessage>& message) { OnCurrentEventProgress.Raise(message); });
  router_->Subscribe<IDeviceData>(this, [this](const Ref<IDeviceData>& data) {
    // Device data without a resolution keeps the one known before: after "hd" and then none, the
    // page is still asked for with "hd".
    if (IsFilled(data->LiveOpsResolution)) liveOpsResolution_ = data->LiveOpsResolution;
  });
}

// The page may still be open, and its listener keeps the web views.
LiveOpsService::~LiveOpsService() { webViews_->Unsubscribe(LiveOpsUri, liveOpsWebViewListener_); }

Ref<LiveOps::IModelEvent> LiveOpsService::ActiveEvents() const {
  return currentEvent_ ? currentEvent_->Events : nullptr;
}

// ---- The events

void LiveOpsService::StartSession(const Ref<IInitData>& data) {
  const auto& configuration = data->Settings->LiveOpsConfiguration;
  if (!configuration) {
    // With this null, the next session that brings a configuration counts as new, even for the
    // same token and account.
    configuration_ = nullptr;
    return ForgetEvents();
  }
  const Text token = application_->ApiToken();
  const Text& account = data->User->GameAccountId;
  // The same token and account again keep the events, the channel and the page, and the server is
  // just asked anew.
  if (!configuration_ || token != apiToken_ || account != gameAccountId_) {
    if (configuration_) ForgetEvents();
    apiToken_ = token;
    gameAccountId_ = account;
    configuration_ = configuration;
    if (page_) webViews_->Close();  // it would go on collecting for the earlier player
  }
  GetCurrentEvent({});
}

void LiveOpsService::ForgetEvents() {
  // Destroys the earlier Tracked and makes a new one. Listeners tied to the old one, for a pending
  // answer, channel messages or the reconnect after a pause, are no longer called.
  account_.emplace();
  currentEvent_ = nullptr;
  DisconnectWebsocket();
  SetEndTimers();
}

Ref<Promise<Ref<LiveOps::ICurrentEvent>>> LiveOpsService::GetCurrentEvent(const List<std::string>& tags) {
  if (!configuration_)
    return PromiseFactory::CreateFailedPromise<Ref<LiveOps::ICurrentEvent>>(NotConfigured());
  api_->Host = configuration_->LiveOpsServerURL;
  const auto answer = api_->GetCurrentEvent(apiToken_, gameAccountId_, application_->Version(), tags);
  // Both listeners hang on the account, so an answer for account 21 that arrives after the switch
  // to 22 changes nothing here.
  answer->Then(&*account_, [this](const Ref<LiveOps::ICurrentEvent>& event) { TakeEvent(event); });
  answer->Fail(&*account_, [this](const Failure& why) { WhenEventFailed(why); });
  return answer;
}

void LiveOpsService::TakeEvent(const Ref<LiveOps::ICurrentEvent>& event) {
  currentEvent_ = event;
  SendOnce(initCompleteEvent_);
  if (event->Events) Tell(this, OnActiveEvent);
  // Has to come before ConnectWebsocket, which reads HasEventsProgressData and would otherwise go
  // by the earlier answer.
  SetEndTimers();
  if (event->Events && event->WsChannel) {
    ConnectWebsocket();
  } else {
    DisconnectWebsocket();
  }
}

void LiveOpsService::WhenEventFailed(const Failure& why) {
  currentEvent_ = nullptr;
  SendOnce(initFailedEvent_);
  // Null for a failure that is no HttpException. That, or another status, leaves the channel open
  // although the events are dropped.
  const auto refused = dynamic_pointer_cast<const Http::HttpException>(why);
  if (refused && refused->Response->HttpStatus == UnknownPlayer) DisconnectWebsocket();
  SetEndTimers();
}

// One for each event that has still to end.
void LiveOpsService::SetEndTimers() {
  for (const auto& [id, timer] : std::exchange(endTimers_, {})) timer->Abort();
  const auto events = ActiveEvents();
  if (events && events->ActiveEvents) {
    for (const auto& event : *events->ActiveEvents) SetEndTimer(*event);
  }
  // An event counts as active when SetEndTimer gave it a timer. A timer that runs out later does
  // not change this value; it stands until the timers are set anew.
  const bool hasProgressEventData = !endTimers_.empty();
  // The member starts without a value, which equals neither true nor false, so the first result is
  // told even when it is false.
  if (hasProgressEventData_ == hasProgressEventData) return;
  hasProgressEventData_ = hasProgressEventData;
  Tell(this, OnActiveEventChanged, hasProgressEventData);
}

void LiveOpsService::SetEndTimer(LiveOps::IActiveEvents& event) {
  // An event without an end date gets the default DateTime, which lies in the past, so it sets no
  // timer.
  const TimeSpan left = event.EndDate.value_or(DateTime()) - time_->Now();
  // Left out are events without an id, those whose end is now or earlier, and a second one with
  // the same id, for which the first timer stands.
  if (!event.Id || left <= TimeSpan() || endTimers_.contains(*event.Id)) return;
  // The id is copied, as the event object may be gone by the time this runs.
  const auto end = [this, id = *event.Id] {
    endTimers_.erase(id);
    OnActiveEventEnded.Raise(id);
  };
  if (const auto timer = deferredCalls_->Execute(left, Listener<>(this, end))) endTimers_[*event.Id] = timer;
}

// ---- Their channel

void LiveOpsService::ConnectWebsocket() {
  const auto channel = HasEventsProgressData() && currentEvent_ ? currentEvent_->WsChannel : nullptr;
  // The secure address wins; the other one is used when that is null or empty.
  const Text url = !channel ? Text() : IsFilled(channel->SecureUrl) ? channel->SecureUrl : channel->Url;
  if (!IsFilled(url) || !channel->Channel) {
    return Log::Warn(this,
                     "Websocket not initialised, something is wrong with websocketClient configuration");
  }
  // While the old connection is still closing, the wish is just noted. WhenWebsocketChanged comes
  // back here once it is closed.
  connectsAgain_ = isDisconnecting_;
  const bool isSubscribing = subscription_ && subscription_->State() == PromiseState::Pending;
  if (isDisconnecting_ || isSubscribing || websocket_->Connected()) return;
  websocket_->Initialise(*url, false);
  subscription_ = websocket_->SubscribeTo(
      *channel->Channel,
      IWebsocketClient::Receiver(&*account_, [this](const KeptJson& data) { TakeMessage(data); }));
}

void LiveOpsService::DisconnectWebsocket() {
  connectsAgain_ = false;
  if (!std::exchange(subscription_, nullptr)) return;
  // Set before Disconnect: if the closed state were reported during that call, setting it
  // afterwards would leave it true and hold back later connections.
  isDisconnecting_ = websocket_->Connected();
  websocket_->Disconnect();
}

void LiveOpsService::WhenWebsocketChanged(WebsocketStatus status, const std::string& text) {
  analytics_->SendAnalyticsEvent(Format("liveops_{0}", WebsocketStatusNames.Text(status)), "session_id",
                                 text);
  if (status != WebsocketStatus::Disconnected) return;
  // Cleared first, or ConnectWebsocket would merely note the wish again.
  isDisconnecting_ = false;
  if (std::exchange(connectsAgain_, false)) ConnectWebsocket();
}

void LiveOpsService::WhenPaused(bool isPaused) {
  // Stops the pending disconnect before the check for events can return.
  if (!isPaused && websocketPauseTimer_) websocketPauseTimer_->Abort();
  if (!ActiveEvents()) return;
  if (!isPaused) {
    // A connection that the server has left meanwhile counts as connected until its end is heard.
    deferredCalls_->Execute(OneFrame, Listener<>(&*account_, [this] { ConnectWebsocket(); }));
  } else if (websocketPauseTimer_) {
    // The timer is kept after its first use, so later pauses restart it and the delay is read from
    // the application once.
    websocketPauseTimer_->Reset();
  } else {
    const auto delay = TimeSpan::FromSeconds(application_->WebsocketDisconnectDelaySeconds());
    websocketPauseTimer_ =
        deferredCalls_->Execute(delay, Listener<>(this, &LiveOpsService::DisconnectWebsocket));
  }
}

void LiveOpsService::TakeMessage(const KeptJson& data) {
  try {
    if (!data->IsObject()) throw JsonException("The message is no object");
    const auto name = data->Find("event");
    // A missing or different name makes the message an update.
    if (name && name->IsString() && name->StringView() == LiveOpsEventProgressMessage::Name) {
      router_->Publish<ILiveOpsEventProgressMessage>(ToObject<LiveOpsEventProgressMessage>(*data));
    } else {
      router_->Publish<ILiveOpsEventUpdateMessage>(ToObject<LiveOpsEventUpdateMessage>(*data));
    }
  } catch (...) {
    // An error would have the player start the app anew.
    Log::Warn(this, "An exception occurred while parsing LiveOpsEvent: {0}", CurrentFailure());
  }
}

// ---- Their page

Ref<Promise<>> LiveOpsService::ShowEventsProgress(std::optional<std::int32_t> eventId) {
  // One page at a time: a second call gets the promise of the first, and its eventId is ignored.
  if (page_) return page_;
  eventId_ = eventId;
  // Kept in a local as well, since a failure below empties page_ before the return.
  const auto page = page_ = MakeRef<Promise<>>();
  SendShowEvent("liveops_show_started");
  if (!configuration_ || !IsFilled(configuration_->LiveOpsShowURL)) {
    WhenPageFailed(NotConfigured());
    return page;
  }
  // Added before Load, so that the page's messages have their listener by the time it begins to
  // load.
  webViews_->OnWebViewCreated().Add(this, &LiveOpsService::WhenPageCreated);
  webViews_
      ->Load(MakeRef<IWebViewConfiguration>(WebViewConfiguration{.Url = EventWebUrl(), .IsDebug = isDebug_}))
      ->Then(this, &LiveOpsService::WhenPageLoaded)
      ->Fail(this, &LiveOpsService::WhenPageFailed);
  return page;
}

std::string LiveOpsService::EventWebUrl() const {
  return LiveOpsEventWebUrlBuilder(*configuration_->LiveOpsShowURL)
      .WithApiToken(apiToken_)
      .WithGameAccountId(gameAccountId_)
      .WithCallbackVersion(CallbackVersion)
      .WithResolution(liveOpsResolution_)
      .WithDeviceSize(application_->DeviceScreenWidth(), application_->DeviceScreenHeight())
      .WithEventId(eventId_)
      .Build();
}

void LiveOpsService::WhenPageCreated() { webViews_->Subscribe(LiveOpsUri, liveOpsWebViewListener_); }

void LiveOpsService::WhenPageLoaded() {
  // Added only now, so a page closed while it loads ends as failed through Load and not as
  // completed.
  webViews_->OnWebViewClosed().Add(this, &LiveOpsService::WhenPageClosed);
  webViews_->Show();
}

void LiveOpsService::WhenPageClosed() {
  // EndPage empties page_ before it closes the web view, so a close or failure reported because of
  // that stops here.
  if (!page_) return;
  // Sent before EndPage, which resets the event id that goes with it.
  SendShowEvent("liveops_show_completed");
  EndPage()->Dispatch();
}

void LiveOpsService::WhenPageFailed(const Failure& why) {
  if (!page_) return;
  SendShowEvent("liveops_show_failed");
  EndPage()->ReportFail(why);
}

// Whoever waits for the promise may ask for the next page at once, so all is tidied up before.
Ref<Promise<>> LiveOpsService::EndPage() {
  eventId_.reset();
  webViews_->OnWebViewCreated().Remove(this, &LiveOpsService::WhenPageCreated);
  webViews_->OnWebViewClosed().Remove(this, &LiveOpsService::WhenPageClosed);
  webViews_->Unsubscribe(LiveOpsUri, liveOpsWebViewListener_);
  const auto page = std::exchange(page_, nullptr);
  webViews_->Close();
  // Runs after failed pages too. The page's promise does not wait for the answer.
  UpdateUser();
  return page;
}

void LiveOpsService::UpdateUser() {
  const auto request = MakeRef<GameUpdateRequest>();
  request->User = true;
  ebrix_->GameUpdateCall(request)->Then(this,
                                        [this](const Ref<const GameUpdate>&) { OnUserUpdated.Raise(); });
}

// ---- What analytics hear

void LiveOpsService::SendOnce(AnalyticsEvent& event) {
  if (std::exchange(event.IsSent, true)) return;
  analytics_->SendAnalyticsEvent(event.Name, {}, {})->Fail(this, [this, &event](const Failure&) {
    // Lets the retry pass the check above. If another call gets the event through within the five
    // seconds, the retry finds it sent and stops.
    event.IsSent = false;
    deferredCalls_->Execute(TimeToRetrySendingAnalyticsEvent,
                            Listener<>(this, [this, &event] { SendOnce(event); }));
  });
}

void LiveOpsService::SendShowEvent(const char* name) {
  const Text type = eventId_ ? Text("event_id") : Text();
  analytics_->SendAnalyticsEvent(name, type, eventId_ ? Text(std::to_string(*eventId_)) : Text());
}

}  // namespace Veltro
