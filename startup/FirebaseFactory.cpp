#include "startup/FirebaseFactory.h"

#include "backend/api/IEbrixService.h"
#include "backend/routing/DataRouterService.h"
#include "base/TextMap.h"
#include "bridges/firebase/FirebaseAgent.h"
#include "contracts/session/InitData.h"

namespace Veltro {

using PermissionProvider = FirebaseFactory::AnalyticsCollectionPermissionProvider;

PermissionProvider::AnalyticsCollectionPermissionProvider(Ref<IAppTrackingService> tracking)
    : tracking_(std::move(tracking)) {
  tracking_->AppTrackingStatusUpdated().Add(this, [this](AppTrackingStatus status) {
    OnPermissionChanged.Raise(status == AppTrackingStatus::Authorized);
  });
}

bool PermissionProvider::IsCollectionEnabled() const {
  return tracking_->AppTrackingStatus() == AppTrackingStatus::Authorized;
}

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
  router_->Subscribe<IInitData>(this, &FirebaseFactory::WhenSessionStarts);
  return firebase_;
}

void FirebaseFactory::WhenSessionStarts(const Ref<IInitData>&) {
  router_->Unsubscribe<IInitData>(this, &FirebaseFactory::WhenSessionStarts);
  fetch_.Ask();
}

void FirebaseFactory::Send(const std::string& appInstanceId) {
  if (!appInstanceId.empty()) ebrix_->SendMobilePayload(TextMap::Of({{AppInstanceIdKey, appInstanceId}}));
}

}  // namespace Veltro
