#include "debug/fakes/MockModelLocator.h"

#include "app/economy/profile/TutorialModel.h"
#include "base/Classes.h"
#include "games/locale/LocaleModel.h"

namespace Veltro {

DESCRIBE(MockModelLocator, (ModelLocator), ())

void MockModelLocator::CreateModels() {
  AddModel<Norvik::LocaleModel>();
  AddModel<TutorialModel>();
}

}  // namespace Veltro
