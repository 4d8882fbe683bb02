/*
 * Builds the messenger's service and steers it by events. A configuration from the router opens
 * it, a null one logs out, and a new player logs out and opens it again with the configuration
 * kept from before.
 */
#include "startup/IntercomFactory.h"

#include "backend/routing/DataRouterService.h"
#include "backend/routing/IUserService.h"
#include "contracts/session/ServerConfiguration.h"
#include "core/threads/LumenHelper.h"
#include "platform/context/VeltroContext.h"

namespace Veltro {

Ref<IIntercomService> IntercomFactory::Create() {
  // Set before the subscriptions, since their handlers use it. The player is looked up at each
  // call, so a later one is found too.
  messenger_ = MakeRef<IntercomService>(intercom_, [user = context_.User()] { return user->Player(); });
  context_.Router()->Subscribe<IIntercomIoConfiguration>(this, &IntercomFactory::WhenConfigured);
  context_.User()->UserChanged.Add(this, &IntercomFactory::WhenUserChanged);
  context_.LogLevelSet.Add(this,
                           [this](LogLevel level) { messenger_->SetDebugLogs(level != LogLevel::None); });
  context_.Get<Infrastructure::ILumenLifecycle>()->Destroyed.Add(this, [this] { messenger_->Logout(); });
  return messenger_;
}

void IntercomFactory::WhenConfigured(const Ref<IIntercomIoConfiguration>& configuration) {
  // Null is kept as well, so that a later change of player opens nothing.
  configuration_ = configuration;
  if (configuration) {
    messenger_->Initialize(configuration->ApiKey, configuration->AppId);
  } else {
    messenger_->Logout();
  }
}

void IntercomFactory::WhenUserChanged(const Ref<IPlayer>&) {
  if (!configuration_) return;
  messenger_->Logout();
  WhenConfigured(configuration_);
}

}  // namespace Veltro
