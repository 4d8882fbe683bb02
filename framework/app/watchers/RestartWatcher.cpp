/*
 * Runs a restart in stages: wait for the network, halt the state machines, wait until the last has
 * stopped, then reset and start them again. isRestarting_ is held from the request to the end of
 * StartOver and turns away further requests. The stages are linked by events and a timer, so each
 * handler unsubscribes before moving on.
 */
#include "framework/app/watchers/RestartWatcher.h"

#include "base/Classes.h"
#include "core/log/Log.h"
#include "core/promises/DisposablePromise.h"
#include "framework/app/IApplicationModel.h"
#include "framework/statemachine/IStateMachine.h"
#include "lumen/device/App.h"
#include "lumen/scene/Frames.h"
#include "platform/context/IVeltroContext.h"
#include "platform/device/network/INetworkReachability.h"
#include "platform/downloads/IDownloaderService.h"

namespace Veltro {
namespace {

constexpr TimeSpan LongestWait = TimeSpan::FromMinutes(1);  // for the network

}  // namespace

DESCRIBE(RestartWatcher, (WatcherBehaviour), (StateMachines, OnStateMachineReset))

void RestartWatcher::Initialize() {
  application_ = Get<IApplicationModel>();
  application_->RestartRequired.Add(this, &RestartWatcher::WhenRequired);
}

void RestartWatcher::Dispose() {
  StopTimer(patience_);
  if (application_) application_->RestartRequired.Remove(this, &RestartWatcher::WhenRequired);
}

void RestartWatcher::WhenRequired() {
  if (std::exchange(isRestarting_, true)) return;
  const auto network = GetVeltroContext()->NetworkReachability();
  if (network->IsInternetReachable()) return Restart();
  network->ReachabilityChanged.Add(this, &RestartWatcher::WhenReachabilityChanged);
  // Running out of patience takes the same path as a returning network, which also removes the
  // subscription. Otherwise the network's later return would call Restart a second time, past the
  // isRestarting_ check.
  patience_ = GenericDeferredCall::Execute(LongestWait, [this] { WhenReachabilityChanged(true); });
}

void RestartWatcher::WhenReachabilityChanged(bool isReachable) {
  if (!isReachable) return;
  StopTimer(patience_);
  GetVeltroContext()->NetworkReachability()->ReachabilityChanged.Remove(
      this, &RestartWatcher::WhenReachabilityChanged);
  Restart();
}

void RestartWatcher::Restart() {
  Log::Warn(this, "Restarting, Previous Attempts: {0}", restartAttempts_++);
  std::erase(StateMachines, nullptr);  // those whose scene has gone
  // The count and each subscription are set before Halt, so a machine that stops within the call
  // is counted too.
  runningStateMachines_ = StateMachines.size();
  if (StateMachines.empty()) return StartOver();
  for (const auto& machine : StateMachines) {
    machine->Stopped.Add(this, &RestartWatcher::WhenStopped);
    machine->Halt();
  }
}

void RestartWatcher::WhenStopped(IStateMachine& machine) {
  machine.Stopped.Remove(this, &RestartWatcher::WhenStopped);
  // With three machines the count goes 3, 2, 1, 0, and the last to stop starts over, whichever it
  // is.
  if (--runningStateMachines_ == 0) StartOver();
}

void RestartWatcher::StartOver() {
  // Whatever fails on the way, the player gets her screens back.
  const auto attempt = [this](const auto& step) { Lumen::Frames::Attempt(this, step); };
  Lumen::App::ReleaseUnused();
  // Each machine gets its own attempt, so one that throws doesn't keep the rest from being reset.
  // No machine starts before all have been reset and the models have forgotten.
  for (const auto& machine : StateMachines) attempt([&] { machine->Reset(); });
  // Promises the old screens still wait for must not call back into the new ones.
  DisposablePromiseWrapper::DisposeAll();
  attempt([this] { GetVeltroContext()->Downloader()->CancelAll(); });
  attempt([this] { ModelLocator().ResetModels(); });
  for (const auto& machine : StateMachines) Lumen::Frames::Guard(this, [&] { machine->Start(); });
  // Cleared last, so a request made during the steps above is still part of this restart.
  isRestarting_ = false;
}

void RestartWatcher::OnStateMachineReset() {
  Log::Info(this, "StateMachine Reset, Restarting");
  GetVeltroContext()->Downloader()->CancelAll();
  ModelLocator().ResetModels();
}

}  // namespace Veltro
