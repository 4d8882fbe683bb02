/*
 * Describes the notification cards, the columns that hold them and the scalable block that some
 * cards refer to. Most cards name NotificationProperties as their base and list just the fields
 * they add. The header only forward declares the widgets and ClubLogoProperties, so the full
 * headers are included here. A field that is added or renamed in the header has to be changed in
 * its entry too.
 */
#include "app/holders/ComponentsNotifications.h"

#include "app/holders/Views.h"
#include "base/Classes.h"
#include "framework/ui/widgets/Swaps.h"
#include "lumen/drawing/Sprite.h"
#include "lumen/ui/Button.h"
#include "lumen/ui/Image.h"
#include "lumen/ui/Label.h"
#include "lumen/ui/PlainLabel.h"
#include "lumen/ui/RawImage.h"
#include "lumen/ui/RectTransform.h"

namespace Veltro::Prefabs::Components::Notifications {

// Button and ButtonText are listed in this entry alone; the derived cards do not repeat them. A
// card that derives from PrefabBehaviour directly, such as JackpotWinNotificationProperties, has
// neither field. When a card's base changes in the header, the second argument of its entry has to
// change with it.
DESCRIBE(NotificationProperties, (PrefabBehaviour), (Button, ButtonText))
DESCRIBE(ClubMemberOvertakeNotificationProperties, (NotificationProperties), (PlayerIcon, Message))
DESCRIBE(ClubOvertakeNotificationProperties, (NotificationProperties), (ClubLogo, Message))
DESCRIBE(CoinsAwardedNotificationProperties, (NotificationProperties), (Congratulations, Heading, Amount))
DESCRIBE(InitialLeaguePointsNotificationProperties, (NotificationProperties), (Message, ClubLogoProperties))
DESCRIBE(JackpotDisabledNotificationProperties, (NotificationProperties), (Message))
DESCRIBE(JackpotWinNotificationProperties, (PrefabBehaviour),
         (Background, PlayerImage, TierImage, PlayerNameText, GameNameText, WinAmount, Backgrounds,
          TierImages))
DESCRIBE(LevelUpNotificationProperties, (NotificationProperties), (Message, Amount))
DESCRIBE(LoyaltyPointsAwardedNotificationProperties, (NotificationProperties), (Heading, Amount))
DESCRIBE(MissionRewardNotificationProperties, (NotificationProperties), (Message))
DESCRIBE(MultiTierQualifyingNotificationProperties, (NotificationProperties),
         (Heading, TierIcons, TierLabels, Scalable))
DESCRIBE(MultiTierWinNotificationProperties, (NotificationProperties),
         (JackpotLabel, PlayerImage, Heading, Borders, Tiers, Subheading, Win))
DESCRIBE(NonQualifyingNotificationProperties, (NotificationProperties), (Message))
DESCRIBE(NotificationsProperties, (PrefabBehaviour), (PriorityQueue, RegularQueue))
DESCRIBE(QualifyingNotificationProperties, (NotificationProperties), (Message, Scalable))
DESCRIBE(ScalableNotificationProperties, (NotificationProperties), (Amount, Title))
DESCRIBE(ScalableQualifyingNotificationProperties, (PrefabBehaviour), (Container, Amount, Title, Subtitle))
DESCRIBE(TarnwickWinNotificationProperties, (NotificationProperties),
         (JackpotLabel, PlayerImage, Heading, Tiers, Subheading, Win))
DESCRIBE(WapWinNotificationProperties, (NotificationProperties),
         (JackpotLabel, PlayerImage, Heading, Borders, Tiers, Subheading, Win))
DESCRIBE(WinNotificationProperties, (NotificationProperties),
         (JackpotLabel, PlayerImage, Heading, Tier, Subheading, Win))

}  // namespace Veltro::Prefabs::Components::Notifications
