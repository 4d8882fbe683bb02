/*
 * Wires Firebase's app instance id to the backend. Create makes the service and listens to two
 * sources, a refreshed id and the start of a session; both end in Send. The provider in between
 * turns the tracking status into a yes or no for analytics.
 */
#include "startup/FirebaseFactory.h"

#include "backend/api/IEbrixService.h"
#include "backend/routing/DataRouterService.h"
#include "backend/routing/FirstSessions.h"
#include "base/TextMap.h"
#include "bridges/firebase/FirebaseAgent.h"

namespace Veltro {

using PermissionProvider = FirebaseFactory::AnalyticsCollectionPermissionProvider;

PermissionProvider::AnalyticsCollectionPermissionProvider(Ref<IAppTrackingService> tracking)
    : tracking_(std::move(tracking)) {
  tracking_->AppTrackingStatusUpdated().Add(this, [this](AppTrackingStatus status) {
    // Every status but Authorized is told as false, the same rule as in IsCollectionEnabled.
    OnPermissionChanged.Raise(status == AppTrackingStatus::Authorized);
  });
}

bool PermissionProvider::IsCollectionEnabled() const {
  return tracking_->AppTrackingStatus() == AppTrackingStatus::Authorized;
}

// fetch_ reads firebase_ only when it asks, so it can be built while firebase_ is still null.
// Create sets firebase_ before it subscribes.
FirebaseFactory::FirebaseFactory(Ref<IDataRouterService> router, Ref<IEbrixService> ebrix,
                                 Ref<IAppTrackingService> tracking)
    : router_(std::move(router)),
      ebrix_(std::move(ebrix)),
      tracking_(std::move(tracking)),
      fetch_(TimeSpan::FromSeconds(2),
             [this] { return firebase_->GetAppInstanceId()->Then(this, &FirebaseFactory::Send); }) {}

Ref<IFirebase> FirebaseFactory::Create() {
  firebase_ =
      MakeRef<Firebase>(MakeRef<FirebaseAgent>(), MakeRef<AnalyticsCollectionPermissionProvider>(tracking_));
  firebase_->AppInstanceIdRefreshedEvent().Add(this, &FirebaseFactory::Send);
  // The lambda is mutable because FirstSessions remembers in it what it has seen.
  router_->Subscribe<IInitData>(this, [this, isFirst = FirstSessions()](const auto& session) mutable {
    if (isFirst(session)) fetch_.Ask();
  });
  return firebase_;
}

void FirebaseFactory::Send(const std::string& appInstanceId) {
  // An empty id is dropped, whichever source it came from.
  if (!appInstanceId.empty()) ebrix_->SendMobilePayload(TextMap::Of({{AppInstanceIdKey, appInstanceId}}));
}

}  // namespace Veltro
