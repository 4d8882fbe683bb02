/*
 * Names the fields of small reusable prefabs such as chat messages, member rows and dividers. Each
 * entry gives a class, its base and its own fields. Only data is listed:
 * ClubRegionComponentProperties also has an OnSelect method, which does not appear.
 */
#include "app/holders/Prefabs.h"

#include "base/Classes.h"
#include "framework/ui/widgets/ActiveViewSelector.h"
#include "lumen/motion/Animator.h"
#include "lumen/ui/Button.h"
#include "lumen/ui/Image.h"
#include "lumen/ui/Label.h"
#include "lumen/ui/PlainLabel.h"
#include "lumen/ui/RawImage.h"

namespace Veltro::Prefabs {

// Each list matches the class's fields in declaration order. When a field is renamed in Prefabs.h,
// rename it here in the same change, and check for other classes that use the same name:
// MessageText, for example, occurs in three of these entries.
DESCRIBE(AdminMessageBoxProperties, (PrefabBehaviour), (MessageText))
DESCRIBE(CharmProperties, (PrefabBehaviour), (Animator))
DESCRIBE(ChatMessageBoxProperties, (PrefabBehaviour), (AvatarImage, MessageText, NameText))
DESCRIBE(ClubLeagueZoneDividerProperties, (PrefabBehaviour),
         (ActiveViewSelector, PromotionDividerText, DemotionDividerText, SafeDividerText))
DESCRIBE(ClubRegionComponentProperties, (PrefabBehaviour), (Id, Content, Button, Highlight))
DESCRIBE(ClubSettingsMemberItemProperties, (PrefabBehaviour),
         (PlayerIcon, Id, PlayerName, PlayerHighlightName, HighlightBackground, MemberSelectButton))
DESCRIBE(HallOfFameItemProperties, (PrefabBehaviour),
         (PlayerIcon, ClubLogo, RankPlayerText, PlayerScoreText, BestPlayerText, ClubNameText))
DESCRIBE(MemberItemProperties, (PrefabBehaviour), (PlayerIcon, PlayerInfo, InviteButton))
DESCRIBE(ValidationErrorItemProperties, (PrefabBehaviour), (MessageText, ReasonsText))

}  // namespace Veltro::Prefabs
