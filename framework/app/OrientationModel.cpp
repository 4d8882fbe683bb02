/*
 * Passes the choice of upright or sideways straight on to OrientationManager.
 */
#include "framework/app/OrientationModel.h"

#include "framework/app/OrientationManager.h"

namespace Veltro {

void OrientationModel::SetOrientationPortrait(bool isPortrait) {
  OrientationManager::SetAutoRotation(isPortrait);
}

}  // namespace Veltro
