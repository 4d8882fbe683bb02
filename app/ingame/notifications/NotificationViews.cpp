/*
 * Describes the areas and their holders for reflection, and ties each class of notification to a
 * factory and a column. Initialize subscribes to nothing yet: Show records what to do, and the
 * subscriptions are made when the state is entered. The factories are locals, which works because
 * Show copies them into its callbacks.
 */
#include "app/ingame/notifications/NotificationViews.h"

#include "base/Classes.h"

namespace Veltro {

DESCRIBE(Prefabs::Components::Notifications::NotificationsProperties, (PrefabBehaviour),
         (PriorityQueue, RegularQueue))
DESCRIBE(Prefabs::Components::Notifications::Views::LobbyNotificationsProperties,
         (Prefabs::Components::Notifications::NotificationsProperties), (WinLibrary))
DESCRIBE(Prefabs::Components::Notifications::Views::GameCentreNotificationsProperties,
         (Prefabs::Components::Notifications::NotificationsProperties),
         (MiscLibrary, QualifyingLibrary, NonQualifyingLibrary, WinLibrary))
DESCRIBE(Prefabs::Components::Notifications::Views::GameLeftNotificationsProperties,
         (Prefabs::Components::Notifications::NotificationsProperties), (MiscLibrary))
DESCRIBE(Prefabs::Components::Notifications::Views::GameRightNotificationsProperties,
         (Prefabs::Components::Notifications::NotificationsProperties), (MiscLibrary))
DESCRIBE(LobbyNotificationsView, (LobbyNotificationsView::Base), ())
DESCRIBE(GameCentreNotificationsView, (GameCentreNotificationsView::Base), ())
DESCRIBE(GameLeftNotificationsView, (GameLeftNotificationsView::Base), ())
DESCRIBE(GameRightNotificationsView, (GameRightNotificationsView::Base), ())

void LobbyNotificationsView::Initialize() {
  const WinNotificationFactory wins(Prefab()->WinLibrary, Translator(), Presenter());
  // Stay lets several wins stack up. With the default, a new win would destroy the cards before
  // it.
  Show<JackpotWinNotification>(wins, Prefab()->RegularQueue, Others::Stay);
}

void GameCentreNotificationsView::Initialize() {
  const auto& area = *Prefab();
  const QualifyingNotificationFactory qualifying(area.QualifyingLibrary, area.NonQualifyingLibrary,
                                                 Translator());
  const MiscNotificationFactory misc(area.MiscLibrary, Translator());
  // These three share a column and replace one another, so a disabled jackpot pushes out the
  // qualifying card. Missions go to the other column and leave these alone.
  Show<JackpotQualifyingNotification>(qualifying, area.PriorityQueue);
  Show<JackpotDisabledNotification>(misc, area.PriorityQueue);
  Show<JackpotScalableNotification>(misc, area.PriorityQueue);
  Show<MissionRewardNotification>(misc, area.RegularQueue);
}

void GameLeftNotificationsView::Initialize() {
  const MiscNotificationFactory misc(Prefab()->MiscLibrary, Translator());
  // Coins and points share a column, so points that arrive after coins take their place.
  Show<CoinsAwardedNotification>(misc, Prefab()->RegularQueue);
  Show<LoyaltyPointsAwardedNotification>(misc, Prefab()->RegularQueue);
}

void GameRightNotificationsView::Initialize() {
  const MiscNotificationFactory misc(Prefab()->MiscLibrary, Translator());
  Show<LevelUpNotification>(misc, Prefab()->PriorityQueue);
}

}  // namespace Veltro
