/*
 * Fills the model from the packaged configuration or, without one, from the designer's fields, and
 * reads the canvas scale a frame later.
 */
#include "framework/app/ApplicationConfigurationModel.h"

#include "base/Classes.h"
#include "lumen/device/App.h"
#include "lumen/ui/Canvas.h"

namespace Veltro {

DESCRIBE(ApplicationConfigurationModel, (Lumen::Component),
         (_buildNumber, _environment, _ebrixHost, _canvas, _gameXOffset, _gameYOffset))

void ApplicationConfigurationModel::WhenCreated() {
  // This is a copy, so the fallbacks below stay in this model and don't reach the shared storage.
  configuration_ = ApplicationConfigurationStorage::Instance();
  if (!configuration_.HasConfiguration) {
    configuration_.BuildNumber = _buildNumber;
    configuration_.EbrixHost = _ebrixHost;
    configuration_.Environment = _environment;
    configuration_.ApplicationVersion = Lumen::App::About().Version;
    // Shortened as for a packaged configuration: 2.7.15 becomes 2.7.0.
    configuration_.EbrixVersion =
        ApplicationConfigurationStorage::EbrixVersionOf(configuration_.ApplicationVersion);
  }
  StartRoutine(ReadScaleFactor());
}

Lumen::Routine ApplicationConfigurationModel::ReadScaleFactor() {
  co_yield Lumen::NextFrame{};  // the canvas has no final scale before its first layout
  canvasScaleFactor_ = _canvas->ScaleFactor();
}

}  // namespace Veltro
