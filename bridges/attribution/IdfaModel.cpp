/*
 * Decides whether to ask for tracking permission at startup, from the experiment in the latest
 * session and the current system status. The router hands sessions to WhenSessionStarts, which
 * keeps the experiment's answer; the status is read anew for each question.
 */
#include "bridges/attribution/IdfaModel.h"

#include "backend/routing/DataRouterService.h"
#include "contracts/configuration/ABTestExtensions.h"
#include "contracts/session/InitData.h"
#include "core/promises/PromiseWrapper.h"
#include "platform/device/consent/IAppTrackingService.h"

namespace Veltro {

bool IdfaIABExperiments::IsIdfaOnStartupEnabled(const List<Ref<IAbTest>>& abTests) {
  const auto test = ABTestExtensions::Get(abTests, "idfa_onstartup");
  // A test that isn't found counts as off, and the value is compared exactly: "Enabled" doesn't
  // count.
  return test && test->Value == "enabled";
}

IdfaModel::IdfaModel(Ref<IDataRouterService> router, Ref<IAppTrackingService> appTrackingService)
    : router_(std::move(router)), appTrackingService_(std::move(appTrackingService)) {
  router_->Subscribe<IInitData>(this, &IdfaModel::WhenSessionStarts);
}

void IdfaModel::WhenSessionStarts(const Ref<IInitData>& session) {
  isWanted_ = IdfaIABExperiments::IsIdfaOnStartupEnabled(session->AbTesting);
}

AppTrackingStatus IdfaModel::AppTrackingStatus() const { return appTrackingService_->AppTrackingStatus(); }

bool IdfaModel::ShouldRequestIdfaOnStartup() const {
  using enum Veltro::AppTrackingStatus;
  const auto status = AppTrackingStatus();
  // Once the player has answered, as with Denied, the experiment no longer matters.
  return isWanted_ && (status == Unknown || status == NotDetermined);
}

Ref<Promise<>> IdfaModel::RequestAppTrackingPermission() {
  // The status is dropped, so a refusal fulfils the promise too.
  return PromiseWrapper<Veltro::AppTrackingStatus>::Make(appTrackingService_->RequestAppTrackingPermission());
}

}  // namespace Veltro
