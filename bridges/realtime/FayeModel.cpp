/*
 * Keeps a push connection in step with the app's pauses. Once StartFaye has been called, a pause
 * starts a timer that stops the connection, and a return cancels it and connects again if need be.
 * The service's events move the flags, and a disconnection heard of after the return leads to one
 * new start.
 */
#include "bridges/realtime/FayeModel.h"

#include "backend/realtime/IFayeService.h"
#include "base/Clock.h"
#include "bridges/telemetry/INewRelicModel.h"
#include "core/log/Log.h"
#include "framework/app/IApplicationModel.h"
#include "platform/context/IVeltroContext.h"

namespace Veltro {
namespace {

std::string LocalTime() { return Clock::Current().LocalNow().TimeText(); }

}  // namespace

void FayeModel::Initialize() {
  Log::Debug(this, "FAYE: Initialize");
  pushes_ = VeltroContext()->Faye();
  // Without the service no listener is added and isWanted_ stays false, so pauses have no effect
  // either.
  if (!pushes_) return;
  pushes_->ConnectedAndSubscribed.Add(this, &FayeModel::OnConnectedAndSubscribed);
  pushes_->Disconnected.Add(this, &FayeModel::WhenDisconnected);
  pushes_->InternalError.Add(this, [this](const Failure& error) {
    Get<INewRelicModel>()->ReportException(error->what(), FullText(error));
  });
  ModelLocator().OnPause.Add(this, &FayeModel::WhenPaused);
}

void FayeModel::TryConnectFaye() {
  // Doesn't set isWanted_, so this alone doesn't bring the timer into play.
  if (pushes_ && !isConnected_) pushes_->StartFaye();
}

void FayeModel::StartFaye() {
  if (!pushes_) return;
  Log::Debug(this, "FAYE: StartFaye");
  // Set before the call, so that a connection reported within it can clear isConnecting_ again.
  isWanted_ = isConnecting_ = true;
  pushes_->StartFaye();
}

void FayeModel::StopFaye() {
  if (!pushes_) return;
  Log::Debug(this, "FAYE: StopFaye: {0}", LocalTime());
  // With startsAgain_ cleared, the disconnection that follows doesn't undo this stop. isWanted_
  // stays, so a return from the background connects again.
  isConnecting_ = startsAgain_ = false;
  pushes_->StopFaye(false);
}

void FayeModel::OnConnectedAndSubscribed() {
  Log::Debug(this, "FAYE: OnConnectedAndSubscribed");
  isConnecting_ = startsAgain_ = false;
  isConnected_ = true;
  Connected.Raise();
}

void FayeModel::WhenDisconnected() {
  isConnected_ = false;
  // The flag is cleared as it is read, so a second disconnection doesn't start it twice.
  if (std::exchange(startsAgain_, false)) StartFaye();
}

void FayeModel::WhenPaused(bool paused) {
  Log::Debug(this, "FAYE: {0} at: {1}", paused ? "App Backgrouded" : "App Foregrounded", LocalTime());
  if (!isWanted_) return;
  // Needed both ways: a return calls off the stop, and a repeated pause doesn't leave two timers.
  StopTimer(stop_);
  if (paused) {
    const std::int32_t seconds = Get<IApplicationModel>()->ReinitInterval();
    Log::Debug(this, "FAYE: Starting Timer, timeoutSeconds: {0}", seconds);
    stop_ = GenericDeferredCall::Execute(TimeSpan::FromSeconds(seconds),
                                         Listener<>(this, &FayeModel::StopInBackground));
  } else if (isConnected_ || isConnecting_) {
    startsAgain_ = true;  // a disconnection may be on its way
  } else {
    StartFaye();
  }
}

void FayeModel::StopInBackground() {
  Log::Debug(this, "FAYE: Timer complete, StoppingFaye at: {0}", LocalTime());
  StopFaye();
}

}  // namespace Veltro
