#pragma once

#include <cstdint>
#include <memory>
#include <optional>

#include "core/threads/IDeferredCall.h"
#include "platform/downloads/DownloadBuilder.h"

namespace Veltro {

// Downloads an address in as many attempts as its retry policy allows, and waits for the network after each
// that has failed.
class DownloadController final : public IDownload, public std::enable_shared_from_this<DownloadController> {
 public:
  DownloadController(DownloadBuilder settings, Ref<IScheduler> scheduler);

  DownloadOutcome Outcome() const override { return outcome_; }
  Ref<Lumen::DownloadHandler> Handler() const override { return attempt_ ? attempt_->Handler() : nullptr; }
  void Cancel() override;
  Lumen::Routine Execute() override { return Run(shared_from_this()); }

 private:
  // Times out when it isn't served for so long. Without a length it never does.
  class Watchdog {
   public:
    explicit Watchdog(TimeSpan timeout, double progressDelta = 0)
        : timeout_(timeout), progressDelta_(progressDelta) {}
    Watchdog(const Watchdog&) = delete;
    ~Watchdog();

    void Serve();
    void Serve(double progress);  // counts only if it has grown by the delta
    bool HasTimedOut() const { return hasTimedOut_; }

   private:
    const TimeSpan timeout_;
    const double progressDelta_;
    double lastProgress_ = 0;
    bool hasTimedOut_ = false;
    Ref<IDeferredCall> timer_;
  };

  static Lumen::Routine Run(Ref<DownloadController> self);
  void StartAttempt();
  void Settle(bool timedOut, const Failure& failure);
  void ServeWatchdogs();
  void DismissWatchdogs();
  bool AttemptRuns() const { return attempt_->Outcome()->State() == PromiseState::Pending; }
  bool HasTimedOut() const { return requestWatchdog_->HasTimedOut() || inactivityWatchdog_->HasTimedOut(); }

  const DownloadBuilder settings_;
  const Ref<IScheduler> scheduler_;
  DownloadOutcome outcome_ = MakeRef<DownloadOutcome::element_type>();
  Ref<IDownload> attempt_;                   // the latest
  std::optional<Watchdog> requestWatchdog_;  // both while an attempt runs
  std::optional<Watchdog> inactivityWatchdog_;
};

}  // namespace Veltro
