/*
 * Shows a view from Prefab under Parent while the network is unreachable and tells the error model
 * when it comes and goes. Reachability events drive ShowLoss and HideLoss, and Initialize checks
 * the current state once to catch an earlier loss. Disposal hides the view as well.
 */
#include "framework/app/watchers/NetworkStatusWatcher.h"

#include "base/Classes.h"
#include "core/log/Log.h"
#include "framework/errors/IErrorModel.h"
#include "framework/statemachine/PrefabObject.h"
#include "platform/context/IVeltroContext.h"
#include "platform/device/network/INetworkReachability.h"
#include "platform/device/network/NetworkConnectivity.h"

namespace Veltro {

DESCRIBE(NetworkStatusWatcher, (WatcherBehaviour), (Prefab, Parent))

void NetworkStatusWatcher::Initialize() {
  errors_ = Get<IErrorModel>();
  network_ = GetVeltroContext()->NetworkReachability();
  network_->ReachabilityChanged.Add(this, &NetworkStatusWatcher::WhenReachabilityChanged);
  // The network may have gone before anybody watched. Without a first answer it counts as there.
  if (NetworkConnectivity::InternetReachableStatus() == NetworkReachabilityState::NotReachable) ShowLoss();
}

void NetworkStatusWatcher::Dispose() {
  network_->ReachabilityChanged.Remove(this, &NetworkStatusWatcher::WhenReachabilityChanged);
  // HideLoss uses the error model unchecked, so it is skipped if that has gone.
  if (errors_) HideLoss();
}

void NetworkStatusWatcher::WhenReachabilityChanged(bool isReachable) {
  Log::Debug(this, "Network Available? {0}", isReachable);
  isReachable ? HideLoss() : ShowLoss();
}

void NetworkStatusWatcher::ShowLoss() {
  // A repeated report of the same loss must not stack a second view.
  if (view_) return;
  view_ = PrefabObject::Instantiate(Prefab, Parent, false, true, true);
  errors_->NotifyNetworkLossDisplayed();
}

void NetworkStatusWatcher::HideLoss() {
  // view_ isn't reset: the handle tests as null once its object is destroyed, which lets the next
  // loss show a new view.
  if (view_) view_->Destroy();
  errors_->NotifyNetworkLossDismissed();
}

}  // namespace Veltro
