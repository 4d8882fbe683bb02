#pragma once

#include "base/Ref.h"

namespace Veltro {

class INotificationsService;
class VeltroContext;

// Makes the notifications' service, which follows the backend's settings, the player and the session.
struct NotificationsFactory {
  static Ref<INotificationsService> Create(const VeltroContext& context);
};

}  // namespace Veltro
