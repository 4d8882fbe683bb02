#include "framework/app/ApplicationModelLocator.h"

#include "base/Classes.h"
#include "base/Rows.h"
#include "framework/app/ApplicationConfigurationStorage.h"
#include "framework/app/ErrorWatcher.h"
#include "framework/mvp/IAssetsModel.h"
#include "lumen/scene/World.h"

namespace Veltro {

DESCRIBE(ApplicationModelLocator, (ModelLocator), ())

void ApplicationModelLocator::WhenCreated() {
  SetVeltroContext(ApplicationConfigurationStorage::Instance().VeltroContext());
  const auto assets = Get<Norvik::IAssetsModel>();  // makes all models
  Lumen::World::Find<PallowErrorWatcher>()->Prefab =
      assets->LoadFromCache<Lumen::Template>("Assets/AppAssets/Embedded/Prefabs/Popup_Error.prefab");
}

void ApplicationModelLocator::CreateModels() { Row<ModelLocator>::AddAll(*this); }

}  // namespace Veltro
