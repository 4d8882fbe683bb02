/*
 * Turns the server configuration into an enabled flag and passes requests on to the intercom
 * service. The service is looked up in the context at each call; while there is none, the getters
 * return false and the commands do nothing. The model does not open sessions, it only has them
 * closed when it is disabled.
 */
#include "bridges/support/IntercomModel.h"

#include "backend/routing/DataRouterService.h"
#include "bridges/analytics/IAnalyticsModel.h"
#include "bridges/support/IIntercomService.h"
#include "platform/context/IVeltroContext.h"

namespace Veltro {

void IntercomModel::Initialize() {
  VeltroContext()->Router()->Subscribe<IConfiguration>(this, &IntercomModel::WhenConfigured);
}

void IntercomModel::WhenConfigured(const Ref<IConfiguration>& configuration) {
  const auto messenger = configuration ? configuration->IntercomIo : nullptr;
  // Both keys must be there and not be empty. A null configuration, or one without the messenger's
  // record, disables the model too.
  if (messenger && !messenger->ApiKey.value_or("").empty() && !messenger->AppId.value_or("").empty()) {
    isEnabled_ = true;
  } else {
    Disable();
  }
}

void IntercomModel::Disable() {
  // Clears the flag and learns whether it was set, so two unusable configurations in a row
  // deinitialise the service once.
  if (!std::exchange(isEnabled_, false)) return;
  if (const auto service = VeltroContext()->Intercom()) service->Deinitialize();
}

bool IntercomModel::IsVisible() const {
  const auto service = VeltroContext()->Intercom();
  return service && service->LauncherVisible();
}
void IntercomModel::SetIsVisible(bool isVisible) {
  if (const auto service = VeltroContext()->Intercom()) service->SetLauncherVisible(isVisible);
}

bool IntercomModel::IsDebug() const {
  const auto service = VeltroContext()->Intercom();
  return service && service->DebugLogs();
}
void IntercomModel::SetIsDebug(bool isDebug) {
  if (const auto service = VeltroContext()->Intercom()) service->SetDebugLogs(isDebug);
}

void IntercomModel::ShowConversationsList() {
  const auto service = VeltroContext()->Intercom();
  if (!service) return;
  service->SetLauncherVisible(true);
  // Comes after the check for a service, so a request that cannot open the list is not counted.
  Get<Framework::Analytics::IAnalyticsModel>()->LogIntercomHistoryOpen();
  service->ShowConversationsList();
}

void IntercomModel::ShowMessageComposer() {
  const auto service = VeltroContext()->Intercom();
  if (!service) return;
  service->SetLauncherVisible(true);
  service->ShowMessageComposer({});
}

}  // namespace Veltro
