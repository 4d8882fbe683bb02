#pragma once

#include <atomic>

#include "core/log/Log.h"

namespace Veltro {

namespace Enums {

// Of the kit's lines.
enum class LogLevel : std::int32_t { Debug, Info, Warning, Error, Fatal };

}  // namespace Enums

// Where the kit's classes log, from any thread.
class IPavexLogger {
 public:
  virtual ~IPavexLogger() = default;

  std::atomic<bool> LoggingEnabled = true;  // without it nothing is written

  virtual void Log(const LogSource& caller, Enums::LogLevel level, std::string_view message) = 0;

  template <class... Arguments>
  void LogFormat(const LogSource& caller, Enums::LogLevel level, std::string_view format,
                 const Arguments&... arguments) {
    if (LoggingEnabled) Log(caller, level, Format(format, arguments...));
  }
};

// For all who may have been given no logger.
template <class... Arguments>
void LogTo(const Ref<IPavexLogger>& logger, const LogSource& caller, Enums::LogLevel level,
           std::string_view format, const Arguments&... arguments) {
  if (logger) logger->LogFormat(caller, level, format, arguments...);
}

}  // namespace Veltro
