/*
 * Drops lines below the minimum, puts the caller's name before the rest and writes them as
 * information up to Info, as warnings above.
 */
#include "games/kit/native/PavexLogger.h"

#include "lumen/device/EngineLog.h"

namespace Veltro {

void PavexLogger::Log(const LogSource& caller, Enums::LogLevel level, std::string_view message) {
  // Log can be called without LogFormat, so the switch is checked here again.
  if (!LoggingEnabled || level < minimum_) return;
  const std::string line = Format("{0}::{1}", caller.Name(), message);
  switch (level) {
    case Enums::LogLevel::Debug:
    case Enums::LogLevel::Info:
      return Lumen::EngineLog::Information(line);
    case Enums::LogLevel::Warning:
    case Enums::LogLevel::Error:
    case Enums::LogLevel::Fatal:
      return Lumen::EngineLog::Warning(line);
  }
  throw ArgumentException("logLevel");
}

}  // namespace Veltro
