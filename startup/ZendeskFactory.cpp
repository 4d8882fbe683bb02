/*
 * Builds the help center's service in two steps: the caller gets it at once, joined to its scene
 * object, and the first session message initialises it with that session's settings, user and
 * device facts. Until then the caller holds a service that has not been started.
 */
#include "startup/ZendeskFactory.h"

#include "backend/routing/DataRouterService.h"
#include "backend/routing/IUserService.h"
#include "bridges/support/HelpCenter.h"
#include "contracts/session/InitData.h"
#include "core/threads/VeltroSingleton.h"
#include "lumen/scene/Frames.h"
#include "platform/context/IApplicationContext.h"
#include "platform/context/VeltroContext.h"
#include "platform/device/facts/IDeviceDataProvider.h"

namespace Veltro {

Ref<IZendeskService> ZendeskFactory::Create() {
  zendesk_ = MakeRef<ZendeskService>();
  zendesk_->Zendesk = VeltroSingleton::GetMonoBehaviourSingletonObject<HelpCenter>(true);
  context_.Router()->Subscribe<IInitData>(this, &ZendeskFactory::WhenSessionStarts);
  return zendesk_;
}

void ZendeskFactory::WhenSessionStarts(const Ref<IInitData>& session) {
  // Leaving first keeps a later session from initialising the service again.
  context_.Router()->Unsubscribe<IInitData>(this, &ZendeskFactory::WhenSessionStarts);
  Lumen::Frames::Attempt(nullptr, [&] {
    // Lets the service follow changes of user without knowing the context.
    const auto followPlayers = [this](const Listener<Ref<IPlayer>>& listener) {
      context_.User()->UserChanged.Add(listener);
    };
    zendesk_->Initialise(session->ZendeskMobileApi, session->User, followPlayers,
                         context_.App()->Device()->DeviceOs(),
                         PlatformExtensions::AsString(context_.App()->Platform()), context_.AppVersion());
  });
}

}  // namespace Veltro
