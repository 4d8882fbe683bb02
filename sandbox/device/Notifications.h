#pragma once

#include <string>

#include "base/DateTime.h"

namespace Veltro {

// The phone's plug-in for pushes and reminders. It shows the reminders that are due while the app is in the
// background.
class NotificationsPlugin {
 public:
  // With which the desktop shows them, as notify-send does. Without it only the ServiceLog has them.
  static void SetProgram(std::string program);

  // From now on each reminder is due after this time, whatever the app says.
  static void SetDelay(TimeSpan delay);

  // The next start is by a push with these data, such as "promo=WELCOME500".
  static void OpenNext(std::string data);
};

}  // namespace Veltro
