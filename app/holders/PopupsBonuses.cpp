/*
 * Lists the fields of the bonus popups for description by name. Each entry gives only its own
 * class's fields, so the inherited ones are found through the base named in the second argument.
 */
#include "app/holders/PopupsBonuses.h"

#include "base/Classes.h"
#include "framework/ui/animation/WidgetAnimations.h"
#include "lumen/scene/Transform.h"
#include "lumen/ui/Button.h"
#include "lumen/ui/Label.h"

namespace Veltro::Prefabs::Popups::Bonuses {

// Names follow the declaration order in the header. SocialConnectBonusProperties has an empty list
// because it adds nothing to BonusProperties.
DESCRIBE(BonusProperties, (PrefabBehaviour),
         (CoinsPrefab, BetUnlockedPrefab, TopHeaderText, MiddleHeaderText, BottomHeaderText,
          CollectButtonText, RewardSocket, CollectButton))
DESCRIBE(LevelUpBonusProperties, (BonusProperties), (Animation, AutoCollectWaitTime))
DESCRIBE(SocialConnectBonusProperties, (BonusProperties), ())

}  // namespace Veltro::Prefabs::Popups::Bonuses
