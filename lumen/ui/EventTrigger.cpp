/*
 * Describes the trigger's five events, so that templates can name them.
 */
#include "lumen/ui/EventTrigger.h"

#include "base/Classes.h"

namespace Lumen {

DESCRIBE(EventTrigger, (Component), (Down, Up, Clicked, Entered, Left))

}  // namespace Lumen
