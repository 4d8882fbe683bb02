/*
 * Asks the player through the native bridge whether tracking is allowed, and tells listeners the
 * status. An open request is shared until its answer comes. Changes made while the app is paused
 * are found by comparing the status before and after.
 */
#include "bridges/attribution/AppTrackingManager.h"

#include "core/threads/LumenHelper.h"

namespace Veltro {

AppTrackingManager::AppTrackingManager(Ref<IAppTrackingNativeBridge> nativeBridge,
                                       const Ref<Infrastructure::ILumenLifecycle>& lumenLifecycle)
    : nativeBridge_(std::move(nativeBridge)) {
  nativeBridge_->Init({this, &AppTrackingManager::WhenAnswered}, {this, [this] { RequestPreHook.Raise(); }});
  statusBefore_ = Status();
  lumenLifecycle->ApplicationPaused.Add(this, &AppTrackingManager::WhenPaused);
}

Ref<Promise<AppTrackingStatus>> AppTrackingManager::RequestAuthorisation() {
  if (request_) return request_;
  // The local copy is still there to return if the answer comes at once and clears request_.
  const auto request = request_ = MakeRef<Promise<AppTrackingStatus>>();
  nativeBridge_->RequestAuthorisation();
  return request;
}

void AppTrackingManager::WhenAnswered(AppTrackingStatus status) {
  // Cleared before the dispatch, so a listener that asks again gets a new promise.
  if (const auto request = std::exchange(request_, nullptr)) request->Dispatch(status);
  OnRequestAuthorisationFinished.Raise(status);
  AppTrackingStatusUpdated.Raise(status);
}

// The player may change it in the system's settings.
void AppTrackingManager::WhenPaused(bool paused) {
  if (paused) {
    statusBefore_ = Status();
  } else if (const AppTrackingStatus status = Status(); status != statusBefore_) {
    AppTrackingStatusUpdated.Raise(status);
  }
}

}  // namespace Veltro
