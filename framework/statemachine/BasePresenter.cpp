/*
 * Enters BasePresenter in the class registry with Lumen::Component as its base and no fields.
 */
#include "framework/statemachine/BasePresenter.h"

#include "base/Classes.h"

namespace Veltro {

DESCRIBE(BasePresenter, (Lumen::Component), ())

}  // namespace Veltro
