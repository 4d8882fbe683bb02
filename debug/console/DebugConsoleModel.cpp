/*
 * Listens for the console's opening gesture and records a telemetry event each time; without a
 * console it listens to nothing.
 */
#include "debug/console/DebugConsoleModel.h"

#include "bridges/telemetry/INewRelicService.h"
#include "platform/context/IVeltroContext.h"

namespace Veltro {

void DebugConsoleModel::Initialize() {
  console_ = DebugConsole::Instance();
  if (console_) console_->Opening.Add(this, &DebugConsoleModel::WhenOpened);
}

void DebugConsoleModel::WhenOpened() { VeltroContext()->NewRelic()->RecordEvent("Debug Console Opened", {}); }

}  // namespace Veltro
