#include "platform/device/links/DeepLinkingService.h"

#include <algorithm>

#include "backend/api/IEbrixService.h"
#include "backend/routing/DataRouterService.h"
#include "contracts/session/InitData.h"
#include "core/log/Log.h"
#include "platform/device/links/DeepLinking.h"
#include "platform/device/links/PromotionClaims.h"

namespace Veltro {
namespace {

// What the app tells the backend of itself. A link that did so could bring the player's pushes to somebody
// else's device.
constexpr std::string_view DeviceFacts[] = {"advertising_authorization_status",
                                            "advertising_id",
                                            "advertising_tracking_enabled",
                                            "af_status",
                                            "app_instance_id",
                                            "appsflyer_device_id",
                                            "currency",
                                            "idfv",
                                            "is_conversion_data",
                                            "notification_authorization_status",
                                            "push_native_popup_seen",
                                            "push_token",
                                            "utcOffset"};

// Servers take "push_token]" within "payload[]" for "push_token".
bool IsDeviceFact(std::string_view name) {
  name.remove_prefix(std::min(name.find_first_not_of("[]"), name.size()));
  return std::ranges::count(DeviceFacts, name.substr(0, name.find_first_of("[]"))) > 0;
}

Ref<const TextMap> WithoutDeviceFacts(const TextMap& parameters) {
  const auto others = MakeRef<TextMap>();
  for (const auto& [name, value] : parameters) {
    if (!IsDeviceFact(name)) others->Set(name, value);
  }
  return others;
}

}  // namespace

DeepLinkingService::DeepLinkingService(Ref<IDataRouterService> router, Ref<IEbrixService> ebrix,
                                       Ref<IUserService> user, Ref<IDeepLinking> deepLinking)
    : router_(std::move(router)),
      deepLinking_(std::move(deepLinking)),
      claims_(MakeRef<PromotionClaims>(router_, std::move(user),
                                       [ebrix = std::move(ebrix)](Ref<TextMap> parameters) {
                                         return ebrix->SendDeeplinkMobilePayload(std::move(parameters));
                                       })) {
  router_->Subscribe<IInitData>(this, &DeepLinkingService::WhenSessionStarts);
}

void DeepLinkingService::WhenSessionStarts(const Ref<IInitData>&) {
  isInitialised_ = true;
  claims_->SendAgain();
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
  const Ref<PromotionClaims> claims = claims_;  // a subscriber may end this service
  router_->Publish<DeepLink>(MakeRef<const DeepLink>(parameters));
  claims->Send(WithoutDeviceFacts(*parameters));
}

}  // namespace Veltro
