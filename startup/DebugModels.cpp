/*
 * Adds the model of the debug console to the app's models, but only if the configuration enables
 * the console when the row runs.
 */
#include "base/Rows.h"
#include "debug/console/DebugConsoleModel.h"
#include "framework/app/ApplicationConfigurationStorage.h"
#include "framework/mvp/ModelLocator.h"
#include "startup/Order.h"

namespace Veltro {
namespace {

const Row<ModelLocator> console(ModelOrder::Console, [](ModelLocator& models) {
  if (ApplicationConfigurationStorage::Instance().DebugConsoleEnabled) models.AddModel<DebugConsoleModel>();
});

}  // namespace
}  // namespace Veltro
