/*
 * Fires Continue as soon as the state starts, and throws when nothing listens to it.
 */
#include "framework/app/Waypoint.h"

#include "base/Classes.h"

namespace Veltro {

DESCRIBE(Waypoint, (Lumen::Component), (Continue))

void Waypoint::OnStartState() {
  if (!Continue.HasListeners()) throw InvalidOperationException(Format("{0} leads nowhere", Name()));
  Continue.Fire();
}

}  // namespace Veltro
