/*
 * Keeps the agent's analytics collection in step with the player's permission, and passes requests
 * for the id on to the agent.
 */
#include "bridges/firebase/Firebase.h"

#include "core/promises/ToolkitLog.h"

namespace Veltro {

Firebase::Firebase(Ref<IFirebaseAgent> firebaseAgent,
                   Ref<IAnalyticsCollectionPermissionProvider> analyticsCollectionPermissionProvider)
    : firebaseAgent_(std::move(firebaseAgent)),
      permission_(std::move(analyticsCollectionPermissionProvider)) {
  Oxbel::Logging::Log::Debug("Firebase initialised");
  // The event tells only of changes, so the permission as it stands has to be applied here first.
  firebaseAgent_->SetAnalyticsCollectionEnabled(permission_->IsCollectionEnabled());
  permission_->OnPermissionChanged.Add(
      this, [this](bool isPermitted) { firebaseAgent_->SetAnalyticsCollectionEnabled(isPermitted); });
}

Ref<IFirebase::Promise<std::string>> Firebase::GetAppInstanceId() {
  Oxbel::Logging::Log::Debug("Firebase GetAppInstanceId");
  return firebaseAgent_->GetAppInstanceId();
}

}  // namespace Veltro
