/*
 * Describes the component with its base and its camera field.
 */
#include "games/kit/native/PavexCameraComponent.h"

#include "base/Classes.h"

namespace Veltro {

DESCRIBE(PavexCameraComponent, (Lumen::Component), (Camera))

}  // namespace Veltro
