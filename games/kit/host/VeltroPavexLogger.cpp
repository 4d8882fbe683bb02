#include "games/kit/host/VeltroPavexLogger.h"

#include "base/Redact.h"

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

std::vector<std::string> StringExtensions::SplitIntoFragments(std::string_view text,
                                                              std::int32_t fragmentLength) {
  if (fragmentLength < 1) throw ArgumentException("Fragment length has to be positive.");
  std::vector<std::string> fragments;
  std::int32_t length = fragmentLength;  // of the last fragment
  while (!text.empty()) {
    const std::string_view before = text;
    const std::int32_t units = TakeCharacter(text) > 0xffff ? 2 : 1;
    if (length + units > fragmentLength) {
      fragments.emplace_back();
      length = 0;
    }
    fragments.back().append(before, 0, before.size() - text.size());
    length += units;
  }
  return fragments;
}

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
