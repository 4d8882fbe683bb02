#include "games/kit/host/VeltroPavexLogger.h"

#include "base/Redact.h"
#include "core/utilities/StringExtensions.h"

namespace Veltro {
namespace {

LogLevel LevelOf(Enums::LogLevel level) {
  switch (level) {
    case Enums::LogLevel::Debug:
      return LogLevel::Debug;
    case Enums::LogLevel::Info:
      return LogLevel::Info;
    case Enums::LogLevel::Warning:
    case Enums::LogLevel::Error:
    case Enums::LogLevel::Fatal:  // what ends a game has an event of its own
      return LogLevel::Warn;
  }
  throw ArgumentException("logLevel");
}

}  // namespace

void VeltroPavexLogger::Log(const LogSource& caller, Enums::LogLevel level, std::string_view message) {
  if (!LoggingEnabled) return;
  // The log would not know a secret that lies across a cut.
  const auto fragments = StringExtensions::SplitIntoFragments(Redact(message), fragmentSize_);
  for (std::size_t i = 0; i < fragments.size(); ++i) {
    Veltro::Log::LogWithLevel(LevelOf(level), caller, "({0} of {1}): {2}", i + 1, fragments.size(),
                              fragments[i]);
  }
}

}  // namespace Veltro
