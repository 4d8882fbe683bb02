/*
 * Sends the parameters of a promotion and keeps a retry for each send that got no answer; a
 * response exception counts as an answer and ends the matter.
 */
#include "platform/device/links/PromotionClaims.h"

#include "backend/api/EbrixResponseException.h"
#include "backend/routing/DataRouterService.h"
#include "backend/routing/SamePlayer.h"
#include "core/log/Log.h"
#include "platform/device/links/DeepLinkingService.h"

namespace Veltro {

void PromotionClaims::Send(const Ref<const TextMap>& parameters) {
  const auto sendAgain = WhileSamePlayer(user_, [this, parameters] { Send(parameters); });
  send_(MakeRef<TextMap>(*parameters))
      ->Then([router = router_](const auto&) {
        router->Publish<DeepLinkingService::Answered>(MakeRef<const DeepLinkingService::Answered>());
      })
      ->Fail(this, [this, sendAgain](const Failure& why) {
        if (dynamic_pointer_cast<const EbrixResponseException>(why)) return;  // that is an answer, too
        Log::Warn(this, "A promotion has to wait for the next session");
        failed_.push_back(sendAgain);
      });
}

void PromotionClaims::SendAgain() {
  // The list is emptied before the loop, since a send that fails again appends to failed_ and
  // would otherwise change the vector being walked.
  for (const auto& sendAgain : std::exchange(failed_, {})) sendAgain();
}

}  // namespace Veltro
