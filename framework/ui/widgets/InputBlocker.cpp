#include "framework/ui/widgets/InputBlocker.h"

#include "base/Classes.h"
#include "lumen/scene/Object.h"
#include "lumen/scene/Transform.h"

namespace Veltro {

DESCRIBE(InputBlocker, (Lumen::Component), ())

// Some of the siblings may still be added in the first frame.
Lumen::Routine InputBlocker::MoveBehindSiblings() {
  co_yield Lumen::EndOfFrame();
  Owner().Transform().SetFirstSibling();
}

}  // namespace Veltro
