/*
 * Describes the card classes for reflection, so that a template can name a class and have its
 * members filled from the objects below it. A member that is left out here can't be found by its
 * name, even though the class in the header declares it. The header and these lists therefore have
 * to change together.
 */
#include "app/ingame/notifications/NotificationProperties.h"

#include "base/Classes.h"

namespace Veltro::Prefabs::Components::Notifications {

// After the class come its direct base and then the members that the class adds itself. Button and
// ButtonText are listed once here and reach the other cards through their base, which is why the
// lines below don't repeat them.
DESCRIBE(NotificationProperties, (PrefabBehaviour), (Button, ButtonText))
DESCRIBE(WinNotificationProperties, (NotificationProperties),
         (JackpotLabel, PlayerImage, Heading, Tier, Subheading, Win))
DESCRIBE(WapWinNotificationProperties, (NotificationProperties),
         (JackpotLabel, PlayerImage, Heading, Borders, Tiers, Subheading, Win))
DESCRIBE(TarnwickWinNotificationProperties, (NotificationProperties),
         (JackpotLabel, PlayerImage, Heading, Tiers, Subheading, Win))
DESCRIBE(MultiTierWinNotificationProperties, (NotificationProperties),
         (JackpotLabel, PlayerImage, Heading, Borders, Tiers, Subheading, Win))
DESCRIBE(ScalableQualifyingNotificationProperties, (PrefabBehaviour), (Container, Amount, Title, Subtitle))
DESCRIBE(QualifyingNotificationProperties, (NotificationProperties), (Message, Scalable))
DESCRIBE(MultiTierQualifyingNotificationProperties, (NotificationProperties),
         (Heading, TierIcons, TierLabels, Scalable))
DESCRIBE(NonQualifyingNotificationProperties, (NotificationProperties), (Message))
DESCRIBE(JackpotDisabledNotificationProperties, (NotificationProperties), (Message))
DESCRIBE(ScalableNotificationProperties, (NotificationProperties), (Amount, Title))
DESCRIBE(CoinsAwardedNotificationProperties, (NotificationProperties), (Congratulations, Heading, Amount))
DESCRIBE(LoyaltyPointsAwardedNotificationProperties, (NotificationProperties), (Heading, Amount))
DESCRIBE(LevelUpNotificationProperties, (NotificationProperties), (Message, Amount))
DESCRIBE(ClubMemberOvertakeNotificationProperties, (NotificationProperties), (PlayerIcon, Message))
DESCRIBE(ClubOvertakeNotificationProperties, (NotificationProperties), (ClubLogo, Message))
DESCRIBE(MissionRewardNotificationProperties, (NotificationProperties), (Message))
DESCRIBE(InitialLeaguePointsNotificationProperties, (NotificationProperties), (Message, ClubLogoProperties))

}  // namespace Veltro::Prefabs::Components::Notifications
