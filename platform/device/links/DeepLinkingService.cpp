#include "platform/device/links/DeepLinkingService.h"

#include <algorithm>

#include "backend/api/IEbrixService.h"
#include "backend/routing/DataRouterService.h"
#include "contracts/session/InitData.h"
#include "core/log/Log.h"
#include "platform/device/links/DeepLinking.h"

namespace Veltro {

DeepLinkingService::DeepLinkingService(Ref<IDataRouterService> router, Ref<IEbrixService> ebrix,
                                       Ref<IDeepLinking> deepLinking)
    : router_(std::move(router)), ebrix_(std::move(ebrix)), deepLinking_(std::move(deepLinking)) {
  router_->Subscribe<IInitData>(this, &DeepLinkingService::WhenSessionStarts);
}

void DeepLinkingService::WhenSessionStarts(const Ref<IInitData>&) {
  isInitialised_ = true;
  CheckForDeepLink();
}

void DeepLinkingService::WhenPaused(bool paused) {
  if (!paused && isInitialised_) CheckForDeepLink();
}

void DeepLinkingService::WhenDestroyed() {
  router_->Unsubscribe<IInitData>(this, &DeepLinkingService::WhenSessionStarts);
}

void DeepLinkingService::CheckForDeepLink() {
  if (!deepLinking_->HasDeepLink()) return;
  const Ref<const TextMap> parameters = deepLinking_->DeepLink();
  std::vector<std::string> names;  // the values may be secrets
  for (const auto& [name, value] : *parameters) names.push_back(name);
  Log::Debug(this, "Posting DeepLink: {0}", Join(names, " - "));

  const auto isExcluded = [this](const std::string& name) {
    return std::ranges::count(Exclusions, name) > 0;
  };
  if (std::ranges::any_of(names, isExcluded)) return;
  const Ref<IEbrixService> ebrix = ebrix_;  // a subscriber may end this service
  router_->Publish<DeepLink>(MakeRef<const DeepLink>(parameters));
  ebrix->SendDeeplinkMobilePayload(MakeRef<TextMap>(*parameters))->Then([router = router_](const auto&) {
    router->Publish<Answered>(MakeRef<const Answered>());
  });
}

}  // namespace Veltro
