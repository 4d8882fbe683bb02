/*
 * Keeps a periodic call scheduled while the internet is reachable, and asks for an extra one after
 * the push connection returns. The handle tells whether a schedule exists: it is set when the
 * network is there and cleared when it goes or updating stops.
 */
#include "backend/api/PeriodicUpdater.h"

#include "backend/realtime/IFayeService.h"
#include "core/log/Log.h"
#include "core/promises/PromiseFactory.h"
#include "platform/device/network/INetworkReachability.h"

namespace Veltro {

PeriodicUpdater::PeriodicUpdater(Ref<IUpdateController> controller, Ref<INetworkReachability> reachability,
                                 Ref<Integration::Faye::IFayeService> pushes)
    : controller_(std::move(controller)),
      reachability_(std::move(reachability)),
      pushes_(std::move(pushes)) {}

void PeriodicUpdater::SetPeriod(TimeSpan period) {
  // An unchanged period leaves the running schedule alone.
  if (std::exchange(period_, period) != period && handle_) controller_->Reschedule(*handle_, period);
}

void PeriodicUpdater::StartUpdating() {
  // Stopping first keeps a second start from adding the handlers twice.
  StopUpdating();
  reachability_->ReachabilityChanged.Add(this, &PeriodicUpdater::WhenReachabilityChanged);
  if (pushes_) pushes_->Reconnected.Add(this, &PeriodicUpdater::WhenReconnected);
  // Uses the present state, since the event tells only of changes.
  WhenReachabilityChanged(reachability_->IsInternetReachable());
}

void PeriodicUpdater::StopUpdating() {
  reachability_->ReachabilityChanged.Remove(this, &PeriodicUpdater::WhenReachabilityChanged);
  if (pushes_) pushes_->Reconnected.Remove(this, &PeriodicUpdater::WhenReconnected);
  Unschedule();
}

void PeriodicUpdater::WhenReachabilityChanged(bool isReachable) {
  if (!isReachable) return Unschedule();
  if (handle_) return Log::Info(this, "There is already a periodic update scheduled");
  handle_ = controller_->Schedule(period_, Update(), true);
}

// This extra call has no kept handle, so StopUpdating doesn't cancel it.
void PeriodicUpdater::WhenReconnected() { controller_->ScheduleOnce(Update()); }

void PeriodicUpdater::Unschedule() {
  if (const auto handle = std::exchange(handle_, std::nullopt)) controller_->Unschedule(*handle);
}

IUpdateController::Call PeriodicUpdater::Update() {
  // A queued call may outlive the updater; then it succeeds without touching it.
  return [this, life = Life()]() -> Ref<BasePromise> {
    return life.Ended() ? PromiseUtil::CreateSuccessfulPromise() : CallDelegate();
  };
}

}  // namespace Veltro
