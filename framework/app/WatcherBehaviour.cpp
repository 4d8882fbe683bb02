/*
 * Describes WatcherBehaviour as a ModelLocatorBehaviour with no fields of its own.
 */
#include "framework/app/WatcherBehaviour.h"

#include "base/Classes.h"

namespace Veltro {

DESCRIBE(WatcherBehaviour, (ModelLocatorBehaviour), ())

}  // namespace Veltro
