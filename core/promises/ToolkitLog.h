/*
 * Lets toolkit code log by static calls that do little while nobody listens. Write asks the shared
 * logger whether it accepts the level, and only then turns the arguments into text and passes them
 * on. Setup means changing the logger's public lists and level in place, which takes effect from
 * the next message.
 */
#pragma once

#include "base/Ref.h"
#include "core/log/Log.h"

namespace Veltro::Oxbel::Logging {

using Veltro::LogLevel;

class ILogTarget {
 public:
  virtual ~ILogTarget() = default;
  virtual void Log(LogLevel level, const std::string& message) = 0;
};

class ILogFilter {
 public:
  virtual ~ILogFilter() = default;
  virtual bool ShouldLog(const std::string& message) = 0;  // one that says no is enough to drop it
};

class ILogEnricher {
 public:
  virtual ~ILogEnricher() = default;
  virtual std::string Enrich(LogLevel level, const std::string& message) = 0;
};

class Logger {
 public:
  std::vector<Ref<ILogTarget>> Targets;
  std::vector<Ref<ILogFilter>> Filters;
  std::vector<Ref<ILogEnricher>> Enrichers;
  Logging::LogLevel LogLevel = Logging::LogLevel::Debug;

  // Without a target even the highest level is refused, so nothing is formatted for nobody.
  bool Accepts(Logging::LogLevel level) const { return level >= LogLevel && !Targets.empty(); }
  void Log(Logging::LogLevel level, std::string_view message, std::span<const std::string> arguments) const;
};

// The log of the client toolkit. The app gives it no target, so it is silent until somebody does.
class Log {
 public:
  static Logger& LoggerInstance();

  template <class... Arguments>
  static void Debug(std::string_view message, const Arguments&... arguments) {
    Write(LogLevel::Debug, message, arguments...);
  }
  template <class... Arguments>
  static void Info(std::string_view message, const Arguments&... arguments) {
    Write(LogLevel::Info, message, arguments...);
  }

 private:
  template <class... Arguments>
  static void Write(LogLevel level, std::string_view message, const Arguments&... arguments) {
    // Asked before ToText runs, so a refused message costs no conversions. Logger::Log asks again
    // for callers that reach it directly.
    if (!LoggerInstance().Accepts(level)) return;
    LoggerInstance().Log(level, message, std::array<std::string, sizeof...(Arguments)>{ToText(arguments)...});
  }
};

}  // namespace Veltro::Oxbel::Logging
