/*
 * Puts the app's models together when the locator is created and gives the two watchers their
 * popups. WhenCreated sets the context and then asks for the assets model, which has all models
 * made through CreateModels.
 */
#include "framework/app/ApplicationModelLocator.h"

#include "base/Classes.h"
#include "base/Rows.h"
#include "framework/app/ApplicationConfigurationStorage.h"
#include "framework/app/watchers/ErrorWatcher.h"
#include "framework/app/watchers/NetworkStatusWatcher.h"
#include "framework/mvp/IAssetsModel.h"
#include "games/kit/host/IPavexModel.h"
#include "lumen/scene/World.h"

namespace Veltro {

DESCRIBE(ApplicationModelLocator, (ModelLocator), ())

void ApplicationModelLocator::WhenCreated() {
  // Has to precede the first Get, since models may need the context while they are being made.
  SetVeltroContext(ApplicationConfigurationStorage::Instance().VeltroContext());
  const auto assets = Get<Norvik::IAssetsModel>();  // makes all models
  const auto popup = [&assets](const char* name) {
    return assets->LoadFromCache<Lumen::Template>(
        Format("Assets/AppAssets/Embedded/Prefabs/{0}.prefab", name));
  };
  // The scene must already hold both watchers, as their handles are used straight away.
  Lumen::World::Find<PallowErrorWatcher>()->Prefab = popup("Popup_Error");
  Lumen::World::Find<NetworkStatusWatcher>()->Prefab = popup("Popup_NetworkLoss");
}

void ApplicationModelLocator::CreateModels() {
  Row<ModelLocator>::AddAll(*this);
  // The rows come first, because the Get below can find only a model that has been added.
  if (ApplicationConfigurationStorage::Instance().DebugConsoleEnabled) {
    Get<IPavexModel>()->EnablePavexLoggerOutput();
  }
}

}  // namespace Veltro
