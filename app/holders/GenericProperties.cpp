/*
 * Describes the popup base that offers a close button.
 */
#include "app/holders/GenericProperties.h"

#include "base/Classes.h"

namespace Veltro::Prefabs::Popups {

DESCRIBE(GenericProperties, (PrefabBehaviour), (CloseButton))

}  // namespace Veltro::Prefabs::Popups
