/*
 * Describes the notification columns of the game and lobby screens.
 */
#include "app/holders/ComponentsNotificationsViews.h"

#include "base/Classes.h"

namespace Veltro::Prefabs::Components::Notifications::Views {

// The base is NotificationsProperties, with an s, which holds the two queues, and not the card
// base NotificationProperties. The queues are inherited, so each entry lists just its libraries.
DESCRIBE(GameCentreNotificationsProperties, (Prefabs::Components::Notifications::NotificationsProperties),
         (MiscLibrary, QualifyingLibrary, NonQualifyingLibrary, WinLibrary))
DESCRIBE(GameLeftNotificationsProperties, (Prefabs::Components::Notifications::NotificationsProperties),
         (MiscLibrary))
DESCRIBE(GameRightNotificationsProperties, (Prefabs::Components::Notifications::NotificationsProperties),
         (MiscLibrary))
DESCRIBE(LobbyNotificationsProperties, (Prefabs::Components::Notifications::NotificationsProperties),
         (WinLibrary))

}  // namespace Veltro::Prefabs::Components::Notifications::Views
