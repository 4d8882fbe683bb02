#pragma once

#include "bridges/firebase/Firebase.h"
#include "core/threads/RepeatedRequest.h"
#include "platform/device/consent/IAppTrackingService.h"

namespace Veltro {

class IDataRouterService;
class IEbrixService;

// Makes Firebase's service, and tells the backend the id that Firebase knows the app by: once each player's
// session has started, and whenever it is another one.
class FirebaseFactory final : public Tracked {
 public:
  static constexpr const char* AppInstanceIdKey = "app_instance_id";

  // To those who may be followed elsewhere.
  class AnalyticsCollectionPermissionProvider final : public Tracked,
                                                      public IAnalyticsCollectionPermissionProvider {
   public:
    explicit AnalyticsCollectionPermissionProvider(Ref<IAppTrackingService> tracking);

    bool IsCollectionEnabled() const override;

   private:
    const Ref<IAppTrackingService> tracking_;
  };

  FirebaseFactory(Ref<IDataRouterService> router, Ref<IEbrixService> ebrix,
                  Ref<IAppTrackingService> tracking);

  Ref<IFirebase> Create();

 private:
  void Send(const std::string& appInstanceId);

  const Ref<IDataRouterService> router_;
  const Ref<IEbrixService> ebrix_;
  const Ref<IAppTrackingService> tracking_;
  Ref<IFirebase> firebase_;
  RepeatedRequest fetch_;
};

}  // namespace Veltro
