#include "platform/downloads/DownloadController.h"

#include "core/log/Log.h"
#include "core/threads/DeferredCall.h"
#include "lumen/device/App.h"
#include "platform/downloads/Download.h"
#include "platform/downloads/DownloadException.h"
#include "platform/downloads/NetworkReturn.h"

namespace Veltro {

DownloadController::Watchdog::~Watchdog() { StopTimer(timer_); }

void DownloadController::Watchdog::Serve() {
  if (timeout_ <= TimeSpan()) return;
  hasTimedOut_ = false;
  if (timer_) return timer_->Reset();
  timer_ = SystemDeferredCall::Make(timeout_, [this] { hasTimedOut_ = true; });
}

void DownloadController::Watchdog::Serve(double progress) {
  if (progress - lastProgress_ < progressDelta_) return;
  lastProgress_ = progress;
  Serve();
}

DownloadController::DownloadController(DownloadBuilder settings, Ref<IScheduler> scheduler)
    : settings_(std::move(settings)), scheduler_(std::move(scheduler)) {
  if (!scheduler_) throw ArgumentException("Scheduler must be set");
  // Their time has gone on in the background, the download hasn't.
  Lumen::App::Paused.Add(this, [this](bool paused) {
    if (!paused) ServeWatchdogs();
  });
}

void DownloadController::Cancel() {
  if (!outcome_) return;
  Log::Debug(this, "Download {0} cancelled.", settings_.Url);
  DismissWatchdogs();
  const DownloadOutcome outcome = std::exchange(outcome_, nullptr);
  if (const auto attempt = std::exchange(attempt_, nullptr)) attempt->Cancel();
  outcome->Abort();  // last, because a listener may let go of this download
}

Lumen::Routine DownloadController::Run(Ref<DownloadController> self) {
  const DownloadOutcome outcome = self->outcome_;
  for (std::int32_t number = 0; self->outcome_ && outcome->State() == PromiseState::Pending;) {
    Log::Debug(self.Get(), "Attempting download from url {0} : attempt {1}", self->settings_.Url, number);
    try {
      self->StartAttempt();
    } catch (...) {
      outcome->ReportFail(CurrentFailure());
      break;
    }
    while (self->outcome_ && self->AttemptRuns() && !self->HasTimedOut()) co_yield Lumen::NextFrame{};
    if (!self->outcome_) break;

    const bool timedOut = self->AttemptRuns();
    Log::Debug(self.Get(), "Download Complete - Did timeout {0}", timedOut);
    self->DismissWatchdogs();
    Failure failure;
    if (timedOut) {
      self->attempt_->Cancel();
    } else {
      self->attempt_->Outcome()->Fail([&failure](const Failure& why) { failure = why; });
    }
    if (!timedOut && !failure) co_return self->Settle(false, nullptr);
    const bool canRetry = timedOut || dynamic_pointer_cast<const DownloadException>(failure);

    Log::Debug(self.Get(), "Backoff till reachability returns");
    const NetworkReturn network(timedOut || NetworkReturn::IsLost(failure));
    while (self->outcome_ && !network.IsThere()) co_yield Lumen::NextFrame{};
    if (!self->outcome_) break;
    Log::Debug(self.Get(), "Internet reachable. Resume remaining retries - canRetry = {0}", canRetry);
    const auto& policy = self->settings_.RetryPolicy;
    if (canRetry && policy && policy->ShouldRetry(++number)) continue;

    Log::Debug(self.Get(), "No retries remaining");
    self->Settle(timedOut, failure);
  }
}

void DownloadController::Settle(bool timedOut, const Failure& failure) {
  const DownloadOutcome outcome = outcome_;
  if (timedOut) {
    Log::Debug(this, "Download timed out");
    outcome->ReportFail(MakeFailure<DownloadException>(this, "Download Timed Out", 999));
  } else if (failure) {
    Log::Debug(this, "Download failed with error {0}", failure);
    outcome->ReportFail(MakeFailure<DownloadException>(this, failure));
  } else {
    Log::Debug(this, "Download succeeded");
    outcome->Dispatch(this);
  }
}

void DownloadController::StartAttempt() {
  attempt_ = MakeRef<Download>(settings_.Url, settings_.HandlerFactory(), scheduler_,
                               settings_.ProgressPollerInterval);
  attempt_->Outcome()->Progress(this, [this](float progress) {
    inactivityWatchdog_->Serve(progress);
    outcome_->ReportProgress(progress);
  });
  const auto& policy = settings_.RequestTimeoutPolicy;
  if (policy) Log::Debug(this, "Configuring request timeout");
  requestWatchdog_.emplace(policy ? policy->TimeForRetry(0) : TimeSpan());
  if (settings_.InactivityTimeout > TimeSpan()) {
    Log::Debug(this, "Configuring request inactivity watchdog");
  }
  inactivityWatchdog_.emplace(settings_.InactivityTimeout, settings_.InactivityDelta);
  Log::Debug(this, "Starting Download");
  ServeWatchdogs();
  scheduler_->SubmitCoroutine(attempt_->Execute());
}

void DownloadController::ServeWatchdogs() {
  if (requestWatchdog_) requestWatchdog_->Serve();
  if (inactivityWatchdog_) inactivityWatchdog_->Serve();
}

void DownloadController::DismissWatchdogs() {
  if (requestWatchdog_) Log::Debug(this, "Tearing down watchdogs");
  requestWatchdog_.reset();
  inactivityWatchdog_.reset();
}

}  // namespace Veltro
