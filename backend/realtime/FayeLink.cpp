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

void FayeLink::Actions::Add(std::function<void()> action) {
  const std::scoped_lock lock(mutex_);
  waiting_.push_back(std::move(action));
}

std::function<void()> FayeLink::Actions::Take() {
  const std::scoped_lock lock(mutex_);
  if (waiting_.empty()) return {};
  const auto action = std::move(waiting_.front());
  waiting_.pop_front();
  return action;
}

FayeLink::FayeLink(Ref<IAnalyticsEventService> analytics, Manner manner)
    : analytics_(std::move(analytics)),
      manner_(manner),
      debugReceiver_([queue = queue_](const std::string& line) {
        queue->Add([line] { Log::Debug("FAYE", "{0}", line); });
      }) {}

FayeLink::~FayeLink() {
  if (client_) client_->Stop(true);
}

void FayeLink::RunActions() {
  while (const auto action = queue_->Take()) {
    try {
      action();
    } catch (...) {
      Log::Debug(this, "Exception when executing Faye action: {0}", CurrentFailure());
    }
  }
}

void FayeLink::StartFaye() {
  Scheduler::Instance()->SubmitAction([this, life = Life()] {
    if (!life.Ended()) Start();
  });
}

void FayeLink::StopFaye(bool hardStop) {
  Scheduler::Instance()->SubmitAction([this, life = Life(), hardStop] {
    if (!life.Ended()) Stop(hardStop);
  });
}

void FayeLink::Start() {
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
  startRequired_ = started_ = false;
  if (!client_) return;
  queue_->Add([this, life = Life()] {
    if (!life.Ended()) Tell("faye_stopping", "", Report::WhenAllAre);
  });
  client_->Stop(hardStop);
}

void FayeLink::SetIsDebug(bool on) {
  if (std::exchange(isDebug_, on) == on || !client_) return;
  on ? client_->DebugAction.Add(debugReceiver_) : client_->DebugAction.Remove(debugReceiver_);
}

template <class... Arguments>
void FayeLink::Bring(Event<Arguments...>& event, void (FayeLink::*handler)(Passed<Arguments>...)) {
  event.Add(
      [this, life = Life(), queue = queue_, client = client_.Get(), handler](Passed<Arguments>... arguments) {
        queue->Add([=, this] {
          // What an earlier client still had to say concerns nobody.
          if (!life.Ended() && client == client_.Get()) (this->*handler)(arguments...);
        });
      });
}

void FayeLink::MakeClient(const std::string& url) {
  clientId_.reset();
  client_ = Faye2::Factory::Create(url, true);
  Bring(client_->ChannelSubscribed, &FayeLink::OnSubscribed);
  Bring(client_->ChannelUnsubscribed, &FayeLink::OnUnsubscribed);
  Bring(client_->Connected, &FayeLink::OnConnected);
  Bring(client_->Disconnected, &FayeLink::OnDisconnected);
  Bring(client_->ConnectionFailed, &FayeLink::OnConnectionFailed);
  Bring(client_->InternalError, &FayeLink::OnError);
  Bring(client_->ConnectionPending, &FayeLink::OnPending);
  Bring(client_->FayeReady, &FayeLink::OnReady);
  Bring(client_->WatchdogTimeout, &FayeLink::OnWatchdogTimeout);
  if (isDebug_) client_->DebugAction.Add(debugReceiver_);
}

void FayeLink::DropClient() {
  if (const auto client = std::exchange(client_, nullptr)) client->Stop(false);
}

void FayeLink::Tell(const char* name, std::string detail, Report report) {
  if (clientId_) detail += Format("client_id: {0}", clientId_);
  const std::string event = std::string(manner_.Prefix) + name;
  Log::Info("FAYE", "{0}. {1}", event, detail);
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
  if (const auto id = answer->Find("clientId")) clientId_ = id->AsText();
  Tell(name, std::move(detail));
}

void FayeLink::OnConnected(const FayeConnectedEventArgs&) {
  if (client_)
    Tell("faye_connected",
         client_->IsWebSocket() ? "Connected over websocket" : "Connected over long pooling");
  const int disconnections = std::exchange(disconnections_, 0);
  WhenConnected();
  for (int i = 0; i < disconnections; ++i) WhenReconnected();
}

void FayeLink::OnDisconnected(const FayeStatusEventArgs& arguments) {
  Tell("faye_disconnected", DetailOf(arguments));
  clientId_.reset();
  ++disconnections_;
  WhenDisconnected();
}

void FayeLink::OnConnectionFailed(const FayeStatusEventArgs& arguments) {
  WhenNetworkIsDown();
  Tell("faye_failed", DetailOf(arguments));
  clientId_.reset();
  WhenFailed();
}

void FayeLink::OnWatchdogTimeout() {
  WhenNetworkIsDown();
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
