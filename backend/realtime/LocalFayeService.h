#pragma once

#include "backend/realtime/FayeLink.h"
#include "backend/realtime/IFayeService.h"

namespace Veltro::Norvik::Faye::Impl {

// The pushes of one channel of a club, which its models hear of by name. Connected as long as it has a
// channel. The backend's other pushes come through PlatformFayeService.h, to the data router.
class FayeService final : public FayeLink, public IFayeService {
 public:
  explicit FayeService(Ref<IAnalyticsEventService> analytics);

  Event<TimeSpan, std::int64_t> ConnectionPending;

  Ref<IEscalationStrategy> BackoffStrategy() const override { return backoffStrategy_; }
  void SetBackoffStrategy(Ref<IEscalationStrategy> strategy) override;
  Ref<IRetryStrategy> RetryStrategy() const override { return retryStrategy_; }
  void SetRetryStrategy(Ref<IRetryStrategy> strategy) override;

  void SetConfig(const Ref<IFaye>& config) override;
  void StartFaye() override { FayeLink::StartFaye(); }
  void StopFaye(bool hardStop) override { FayeLink::StopFaye(hardStop); }
  bool IsDebug() const override { return FayeLink::IsDebug(); }
  void SetIsDebug(bool on) override { FayeLink::SetIsDebug(on); }

 protected:
  void WhenConnected() override { Connected.Raise(); }
  void WhenDisconnected() override { Disconnected.Raise(); }
  void WhenReconnected() override { Reconnected.Raise(); }
  void WhenFailed() override { ConnectionFailed.Raise(); }
  void WhenReady() override { ConnectedAndSubscribed.Raise(); }
  void WhenInternalError(const Failure& exception) override { InternalError.Raise(exception); }
  void WhenPending(TimeSpan elapsed, std::int64_t attempts) override {
    ConnectionPending.Raise(elapsed, attempts);
  }

 private:
  void Take(const KeptJson& message);

  Ref<IFaye> config_;
  Ref<IEscalationStrategy> backoffStrategy_;
  Ref<IRetryStrategy> retryStrategy_;
};

}  // namespace Veltro::Norvik::Faye::Impl
