/*
 * Tracks the player's current meter and the rewards of full ones, and turns backend messages into
 * events. The service subscribes to the router and hands meters and rewards to the manager, which
 * compares each new meter with the last one to decide what to raise. Raising Full sets a flag in
 * the manager and makes the service ask the backend for an update.
 */
#include "app/economy/rewards/ProgressionMeters.h"

#include "backend/api/IEbrix.h"
#include "backend/api/RequestRecords.h"
#include "core/log/Log.h"

namespace Veltro {

void ProgressionMeters::RewardCollection::Register(const Ref<IProgressionMeterReward>& reward) {
  // Stored before NewReward is raised, so a listener that reads Uncollected() finds it; a repeated
  // id keeps the first reward and raises nothing.
  if (uncollected_.try_emplace(reward->UncollectedRewardId, reward).second) return NewReward.Raise(reward);
  Log::Info("RewardCollection", "Already registered reward id {0}", reward->UncollectedRewardId);
}

ProgressionMeters::Manager::Manager(Ref<IExpirationTimerFactory> timerFactory)
    : timerFactory_(std::move(timerFactory)) {
  Full.Add(this, [this] { isFull_ = true; });
}

void ProgressionMeters::Manager::Update(const Ref<IProgressionMeter>& meter) {
  const auto previous = std::exchange(meter_, meter);
  const bool isSame = previous && meter && previous->Id == meter->Id;
  // An update of the same meter leaves isFull_ set; only a different or absent one uses it up.
  // After Full, replacing meter 7 with meter 8 in progress raises Completed and then New, without
  // Disabled.
  const bool wasFull = !isSame && std::exchange(isFull_, false);
  StopTimer(timer_);
  StartTimer();

  const bool isComplete = meter && meter->Status == ProgressionMeterStatus::Complete;
  if (isSame) {
    if (isComplete && previous->Status == ProgressionMeterStatus::InProgress) Completed.Raise();
    return;
  }
  if (wasFull) Completed.Raise();
  if (meter) {
    New.Raise(previous);
    if (isComplete) Completed.Raise();
  } else if (previous && !wasFull) {
    Disabled.Raise(previous);
  }
}

// A complete meter doesn't run out.
void ProgressionMeters::Manager::StartTimer() {
  // With less than a second left no timer is made, so Expired isn't raised for that update.
  if (!meter_ || meter_->Status == ProgressionMeterStatus::Complete || meter_->TimeRemaining < 1) return;
  const auto time = TimeSpan::FromSeconds(static_cast<double>(meter_->TimeRemaining));
  timer_ = timerFactory_->Create(time, [this] { Expired.Raise(); });
}

ProgressionMeterService::ProgressionMeterService(Ref<ProgressionMeters::Manager> meters, Ref<IEbrix> ebrix,
                                                 Ref<IDataRouterService> router)
    : BaseServiceOf(std::move(meters), std::move(ebrix), std::move(router)) {
  Model()->Full.Add(this, &ProgressionMeterService::AskForMeter);
  Router()->Subscribe<IProgressionMeter>(
      this, [this](const Ref<IProgressionMeter>& meter) { Model()->Update(meter); });
  Router()->Subscribe<IProgressionMeterReward>(
      this, [this](const Ref<IProgressionMeterReward>& reward) { Model()->Update(reward); });
  Router()->Subscribe<Sequence<IProgressionMeterReward>>(this, &ProgressionMeterService::TakeRewards);
  Router()->Subscribe<IProgressionMeterRewardPush>(
      this, [this](const Ref<IProgressionMeterRewardPush>& push) { TakeRewards(push->Rewards); });
}

void ProgressionMeterService::TakeRewards(const List<Ref<IProgressionMeterReward>>& rewards) {
  if (!rewards) return;
  for (const auto& reward : *rewards) Model()->Update(reward);
}

void ProgressionMeterService::AskForMeter() {
  const auto request = MakeRef<GameUpdateRequest>();
  request->ProgressionMeter = true;
  Ebrix()->GameUpdateCall(request);
}

}  // namespace Veltro
