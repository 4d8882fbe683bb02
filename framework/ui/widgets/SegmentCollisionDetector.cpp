/*
 * Describes the collision component, listing none of its members.
 */
#include "framework/ui/widgets/SegmentCollisionDetector.h"

#include "base/Classes.h"

namespace Veltro {

DESCRIBE(SegmentCollisionDetector, (Lumen::Component), ())

}  // namespace Veltro
