/*
 * Describes the watchers' base class and names ModelLocatorBehaviour as its base.
 */
#include "framework/app/watchers/WatcherBehaviour.h"

#include "base/Classes.h"

namespace Veltro {

DESCRIBE(WatcherBehaviour, (ModelLocatorBehaviour), ())

}  // namespace Veltro
