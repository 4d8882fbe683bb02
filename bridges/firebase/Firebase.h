/*
 * Declares the Firebase front that ties an agent to a source of permission; the id and its refresh
 * event come straight from the agent.
 */
#pragma once

#include "bridges/firebase/IFirebase.h"

namespace Veltro {

class IAnalyticsCollectionPermissionProvider {
 public:
  virtual ~IAnalyticsCollectionPermissionProvider() = default;

  virtual bool IsCollectionEnabled() const = 0;
  // Carries the new permission. Firebase takes the value from here and doesn't call
  // IsCollectionEnabled again.
  Event<bool> OnPermissionChanged;
};

// Firebase collects for its analytics only while the player permits that.
class Firebase final : public Tracked, public IFirebase {
 public:
  Firebase(Ref<IFirebaseAgent> firebaseAgent,
           Ref<IAnalyticsCollectionPermissionProvider> analyticsCollectionPermissionProvider);

  Event<std::string>& AppInstanceIdRefreshedEvent() override {
    return firebaseAgent_->AppInstanceIdRefreshedEvent();
  }
  Ref<Promise<std::string>> GetAppInstanceId() override;

 private:
  const Ref<IFirebaseAgent> firebaseAgent_;
  const Ref<IAnalyticsCollectionPermissionProvider> permission_;
};

}  // namespace Veltro
