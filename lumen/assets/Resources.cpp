/*
 * Loads assets by name from the packaged resources bundle, which is opened at the first call and
 * then kept for later ones.
 */
#include "lumen/assets/Resources.h"

#include <optional>

#include "base/ProcessState.h"
#include "lumen/assets/Bundle.h"
#include "lumen/device/App.h"
#include "lumen/device/EngineLog.h"

namespace Lumen {
namespace {

std::optional<Veltro::Ref<Bundle>> resources;  // opened at the first use; none when that failed

const Veltro::ProcessState freshResources([] { resources.reset(); });

}  // namespace

Veltro::Ref<Asset> Resources::Load(std::string_view name, const std::type_info& type) {
  if (!resources) {
    // Stores an empty reference before the attempt. If opening throws, that stays, so later calls
    // give none without another try or warning.
    resources.emplace();
    try {
      resources = Bundle::Open(App::Paths().Packaged / "resources");
    } catch (...) {
      EngineLog::Warning("The packaged resources can't be opened: " +
                         Veltro::FullText(Veltro::CurrentFailure()));
    }
  }
  return *resources ? (*resources)->Load("Resources/" + std::string(name), type) : nullptr;
}

}  // namespace Lumen
