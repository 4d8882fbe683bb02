/*
 * Adds three log targets to the shared logger on the first call and quiets the scheduler's verbose
 * log; a flag turns later calls away.
 */
#include "startup/VeltroLoggerComponent.h"

#include "base/Classes.h"
#include "base/ProcessState.h"
#include "core/log/LogTargets.h"
#include "core/threads/Scheduler.h"

namespace Veltro {

DESCRIBE(VeltroLoggerComponent, (Lumen::Component), ())

namespace {

bool installed = false;
// Resets the flag with the process state, so the targets can be installed anew.
const ProcessState freshVeltroLoggerComponent([] { installed = false; });

}  // namespace

void VeltroLoggerComponent::StartupLogger() {
  if (std::exchange(installed, true)) return;
  Logger& logger = Logger::Instance();
  logger.AddLogTarget(MakeRef<ConsoleLogTarget>());
  logger.AddLogTarget(MakeRef<NativeLogTarget>());
  logger.AddLogTarget(BufferedLogTarget::Instance());
  Scheduler::VerboseLog = false;
}

}  // namespace Veltro
