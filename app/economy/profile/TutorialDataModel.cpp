/*
 * Lists the fields of the tutorial's asset types for DESCRIBE, by name.
 */
#include "app/economy/profile/TutorialDataModel.h"

#include "base/Classes.h"

namespace Veltro {

DESCRIBE(TutorialData, (), (Image, TabNameKey, InformationKey, AnalyticsKey))
DESCRIBE(TutorialDataModel, (Lumen::Asset), (TutorialData))

}  // namespace Veltro
