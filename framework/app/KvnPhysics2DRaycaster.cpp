/*
 * Describes the caster and its PriorityOrder, so that scene data can set it by name.
 */
#include "framework/app/KvnPhysics2DRaycaster.h"

#include "base/Classes.h"

namespace Veltro {

DESCRIBE(KvnPhysics2DRaycaster, (Lumen::ColliderCaster), (PriorityOrder))

}  // namespace Veltro
