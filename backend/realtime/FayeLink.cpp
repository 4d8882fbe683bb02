/*
 * Ties a push client to the app: it starts and stops the client, passes its events to the When
 * hooks and reports them to the log and to analytics. StartFaye and StopFaye go through the
 * scheduler, while MakeClient wires each event to a handler by way of Bring. The handlers keep
 * isConnected_, wasDisconnected_ and clientId_ up to date, and the order of their steps decides
 * what a report contains.
 */
#include "backend/realtime/FayeLink.h"

#include "backend/api/IAnalyticsEventService.h"
#include "core/log/Log.h"
#include "core/threads/Scheduler.h"

namespace Veltro {
namespace {

std::string DetailOf(const FayeStatusEventArgs& arguments) {
  return arguments.Exception ? FullText(arguments.Exception) : "";
}

}  // namespace

FayeLink::FayeLink(Ref<IAnalyticsEventService> analytics, Manner manner)
    : analytics_(std::move(analytics)),
      manner_(manner),
      debugReceiver_([queue = Queue()](const std::string& line) {
        // Takes the queue and a copy of the line but not the link, so a line that arrives late
        // doesn't touch the link.
        queue->Add([line] { Log::Debug("FAYE", "{0}", line); });
      }) {}

FayeLink::~FayeLink() {
  if (client_) client_->Stop(true);
}

void FayeLink::WhenThrown(const Failure& exception) {
  Log::Debug(this, "Exception when executing Faye action: {0}", exception);
}

void FayeLink::StartFaye() {
  Scheduler::Instance()->SubmitAction([this, life = Life()] {
    // The link may be gone by the time the scheduler gets here, so its life is checked before any
    // member is used.
    if (!life.Ended()) Start();
  });
}

void FayeLink::StopFaye(bool hardStop) {
  Scheduler::Instance()->SubmitAction([this, life = Life(), hardStop] {
    if (!life.Ended()) Stop(hardStop);
  });
}

void FayeLink::Start() {
  // A start without a client is only noted; with one, the note is cleared.
  startRequired_ = !client_;
  if (!client_) return;
  started_ = true;
  Tell("faye_starting", "", Report::WhenAllAre);
  try {
    client_->Start();
  } catch (const std::exception& exception) {
    Log::Debug(this, "{0}", exception.what());
  }
}

void FayeLink::Stop(bool hardStop) {
  // Also drops a start that was noted before there was a client.
  startRequired_ = started_ = false;
  if (!client_) return;
  Queue()->Add([this] { Tell("faye_stopping", "", Report::WhenAllAre); });
  client_->Stop(hardStop);
}

void FayeLink::SetIsDebug(bool on) {
  // The flag is stored even without a client, and MakeClient goes by it later. An unchanged value
  // returns early, so the receiver is never added twice.
  if (std::exchange(isDebug_, on) == on || !client_) return;
  on ? client_->DebugAction.Add(debugReceiver_) : client_->DebugAction.Remove(debugReceiver_);
}

void FayeLink::MakeClient(const std::string& url) {
  clientId_.reset();
  client_ = Faye2::Factory::Create(url, true);
  client_->ChannelSubscribed.Add(Bring(&FayeLink::OnSubscribed));
  client_->ChannelUnsubscribed.Add(Bring(&FayeLink::OnUnsubscribed));
  client_->Connected.Add(Bring(&FayeLink::OnConnected));
  client_->Disconnected.Add(Bring(&FayeLink::OnDisconnected));
  client_->ConnectionFailed.Add(Bring(&FayeLink::OnConnectionFailed));
  client_->InternalError.Add(Bring(&FayeLink::OnError));
  client_->ConnectionPending.Add(Bring(&FayeLink::OnPending));
  client_->FayeReady.Add(Bring(&FayeLink::OnReady));
  client_->WatchdogTimeout.Add(Bring(&FayeLink::OnWatchdogTimeout));
  if (isDebug_) client_->DebugAction.Add(debugReceiver_);
}

void FayeLink::DropClient() {
  // Cleared first, so whatever runs from here on finds no client.
  const auto client = std::exchange(client_, nullptr);
  if (!client) return;
  client->Stop(false);
  ForgetConnection();
  // The link was still connected, so it reports the disconnection itself, with empty arguments.
  if (isConnected_) Bring (&FayeLink::OnDisconnected)({});
}

void FayeLink::Tell(const char* name, std::string detail, Report report) {
  if (clientId_) detail += Format("client_id: {0}", clientId_);
  const std::string event = std::string(manner_.Prefix) + name;
  Log::Info("FAYE", "{0}. {1}", event, detail);
  // The log gets every event; analytics gets those marked WhenAllAre only if the manner reports
  // all.
  if (report == Report::Always || manner_.ReportsAll) {
    analytics_->SendAnalyticsEvent(event, "faye_status", std::move(detail));
  }
}

void FayeLink::TellAnswer(const char* name, const KeptJson& answer) {
  if (answer->IsNull()) return Tell(name, "Empty JSON");
  std::string detail;
  if (const auto channel = answer->Find("subscription"))
    detail += Format("channel: {0}, ", channel->AsText());
  if (const auto successful = answer->Find("successful"))
    detail += Format("success: {0}, ", successful->Compact());
  // Kept before Tell, which appends it, so this very report already has the id: "channel: /a,
  // success: true, client_id: 1".
  if (const auto id = answer->Find("clientId")) clientId_ = id->AsText();
  Tell(name, std::move(detail));
}

void FayeLink::OnConnected(const FayeConnectedEventArgs&) {
  isConnected_ = true;
  // True only if a disconnection came before, so the first connection calls WhenConnected alone
  // and a later one WhenReconnected after it.
  const bool isBack = std::exchange(wasDisconnected_, false);
  Tell("faye_connected", client_->IsWebSocket() ? "Connected over websocket" : "Connected over long pooling");
  Guard([this] { WhenConnected(); });
  if (isBack) WhenReconnected();
}

void FayeLink::OnDisconnected(const FayeStatusEventArgs& arguments) {
  isConnected_ = false;
  wasDisconnected_ = true;
  Tell("faye_disconnected", DetailOf(arguments));
  // Only after Tell, so that the report still names the client that was lost.
  clientId_.reset();
  WhenDisconnected();
}

void FayeLink::OnConnectionFailed(const FayeStatusEventArgs& arguments) {
  // wasDisconnected_ stays as it is: attempts that fail before the first connection don't turn
  // that into a reconnection.
  WhenNetworkIsDown();
  Tell("faye_failed", DetailOf(arguments));
  clientId_.reset();
  WhenFailed();
}

void FayeLink::OnWatchdogTimeout() {
  WhenNetworkIsDown();
  // Shares its event name with a failed connection, but keeps clientId_ and doesn't call
  // WhenFailed.
  Tell("faye_failed", "Watchdog Timed Out");
}

void FayeLink::OnError(const Failure& exception) {
  Tell("faye_exception", exception->what());
  WhenInternalError(exception);
}

void FayeLink::OnReady() {
  Tell("faye_loaded", "", Report::WhenAllAre);
  WhenReady();
}

}  // namespace Veltro
