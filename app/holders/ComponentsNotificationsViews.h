/*
 * Adds asset libraries to the notification columns, one class for each place on screen. The base
 * class header is included in full, because a base has to be a complete type.
 */
#pragma once

#include "app/holders/ComponentsNotifications.h"
#include "games/assets/Libraries.h"

namespace Veltro::Prefabs::Components::Notifications::Views {

class GameCentreNotificationsProperties : public Prefabs::Components::Notifications::NotificationsProperties {
 public:
  Ref<NotificationsLibrary> MiscLibrary;
  // All three have one type, so swapping two of them still compiles.
  Ref<Types::Jackpot> QualifyingLibrary, NonQualifyingLibrary, WinLibrary;
};

class GameLeftNotificationsProperties : public Prefabs::Components::Notifications::NotificationsProperties {
 public:
  Ref<NotificationsLibrary> MiscLibrary;
};

class GameRightNotificationsProperties : public Prefabs::Components::Notifications::NotificationsProperties {
 public:
  Ref<NotificationsLibrary> MiscLibrary;
};

class LobbyNotificationsProperties : public Prefabs::Components::Notifications::NotificationsProperties {
 public:
  // The lobby class has no MiscLibrary, unlike the three game classes.
  Ref<Types::Jackpot> WinLibrary;
};

}  // namespace Veltro::Prefabs::Components::Notifications::Views
