/*
 * Describes the lobby's reward message, with its members in the order of the header.
 */
#include "app/holders/Lobby.h"

#include "base/Classes.h"
#include "lumen/ui/Button.h"
#include "lumen/ui/Label.h"

namespace Veltro::Prefabs::Lobby {

DESCRIBE(IronSourceRewardCompleteProperties, (PrefabBehaviour),
         (Heading, Subheading, CoinsAwardedTitle, CoinsAwardedAmount, NewBalanceTitle, NewBalanceAmount,
          LoyaltyPoints, ButtonText, Button))

}  // namespace Veltro::Prefabs::Lobby
