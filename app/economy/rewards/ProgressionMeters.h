#pragma once

#include <map>

#include "backend/routing/BaseService.h"
#include "contracts/progress/ProgressionMeter.h"
#include "core/threads/IDeferredCall.h"

namespace Veltro {

class IEbrixService;

// Calls back on the main thread when something has run out.
class IExpirationTimerFactory {
 public:
  virtual ~IExpirationTimerFactory() = default;
  virtual Ref<IDeferredCall> Create(TimeSpan time, std::function<void()> onExpired) = 0;
};

class ExpirationTimerFactory final : public IExpirationTimerFactory {
 public:
  Ref<IDeferredCall> Create(TimeSpan time, std::function<void()> onExpired) override {
    return GenericDeferredCall::Execute(time, std::move(onExpired));
  }
};

namespace ProgressionMeters {

// The rewards of full meters, by their id.
class RewardCollection {
 public:
  Event<Ref<IProgressionMeterReward>> NewReward;

  void Register(const Ref<IProgressionMeterReward>& reward);  // once
  const std::map<std::int32_t, Ref<IProgressionMeterReward>>& Uncollected() const { return uncollected_; }

 private:
  std::map<std::int32_t, Ref<IProgressionMeterReward>> uncollected_;
};

// The meter that the player fills, and what becomes of it.
class Manager final : public Tracked {
 public:
  explicit Manager(Ref<IExpirationTimerFactory> timerFactory);
  ~Manager() { StopTimer(timer_); }

  Event<> Full;  // the next change means that it was completed
  Event<> Completed;
  Event<> Expired;
  Event<Ref<IProgressionMeter>> New;  // with the one before, if any
  Event<Ref<IProgressionMeter>> Disabled;
  RewardCollection Rewards;

  void Update(const Ref<IProgressionMeter>& meter);  // none: there is no meter
  void Update(const Ref<IProgressionMeterReward>& reward) { Rewards.Register(reward); }
  Ref<IProgressionMeter> Metadata() const { return meter_; }

 private:
  void StartTimer();

  const Ref<IExpirationTimerFactory> timerFactory_;
  Ref<IProgressionMeter> meter_;
  Ref<IDeferredCall> timer_;
  bool isFull_ = false;
};

}  // namespace ProgressionMeters

class IProgressionMeterService {
 public:
  virtual ~IProgressionMeterService() = default;
};

// Brings the backend's meters and their rewards to the manager.
class ProgressionMeterService final : public BaseServiceOf<ProgressionMeters::Manager>,
                                      public IProgressionMeterService {
 public:
  ProgressionMeterService(Ref<ProgressionMeters::Manager> meters, Ref<IEbrix> ebrix,
                          Ref<IDataRouterService> router);

 private:
  void TakeRewards(const List<Ref<IProgressionMeterReward>>& rewards);
  void AskForMeter();
};

}  // namespace Veltro
