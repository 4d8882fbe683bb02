/*
 * Applies a requested change of state if a fixed table lists it; a refused one leaves nothing
 * behind but a log line.
 */
#include "app/payments/store/AppStoreStateMachine.h"

#include <algorithm>

#include "core/log/Log.h"

namespace Veltro {
namespace {

bool IsAllowed(AppStoreState from, AppStoreState to) {
  using enum AppStoreState;
  // The pairs run one way and none leads to itself. From Deferred, for example, only Resuming and
  // Fetching follow, so a purchase has to wait until the state is Ready again.
  constexpr std::pair<AppStoreState, AppStoreState> steps[] = {
      {Unknown, Initializing}, {Initializing, Ready},    {Initializing, Unknown}, {Fetching, Ready},
      {Fetching, Deferred},    {Ready, Purchasing},      {Ready, Deferred},       {Ready, Fetching},
      {Purchasing, Ready},     {Purchasing, Delivering}, {Deferred, Resuming},    {Deferred, Fetching},
      {Delivering, Deferred},  {Delivering, Ready},      {Resuming, Deferred},    {Resuming, Ready}};
  return std::ranges::find(steps, std::pair(from, to)) != std::end(steps);
}

}  // namespace

bool AppStoreStateMachine::TryUpdateState(AppStoreState newState, Ref<BasePromise> data) {
  const auto from = currentState_;
  const bool allowed = IsAllowed(from, newState);
  Log::Debug(this,
             allowed ? "TryUpdateState from {0} to {1} SUCCESS" : "TryUpdateState from {0} to {1} FAILED",
             from, newState);
  if (!allowed) return false;
  if (appStoreLogger_) {
    appStoreLogger_->RecordEvent("TryUpdateState",
                                 {{"fromState", ToText(from)}, {"toState", ToText(newState)}});
  }
  // All three fields change before the event, so a listener already sees the new state. Empty data
  // clears the purchase that came with the previous one.
  asyncState_ = std::move(data);
  previousState_ = from;
  currentState_ = newState;
  ChangedState.Raise(from, newState);
  return true;
}

}  // namespace Veltro
