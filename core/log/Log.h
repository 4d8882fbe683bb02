#pragma once

#include <array>
#include <cstdint>
#include <span>
#include <string>
#include <string_view>
#include <typeinfo>

#include "base/Format.h"
#include "lumen/scene/Handle.h"

namespace Veltro {

enum class LogLevel : std::int32_t { Debug, Info, Warn, Error, Fatal, None };

// Where a line comes from: an object (named after its run-time class), a text, or nothing.
class LogSource {
 public:
  LogSource(std::nullptr_t) {}
  LogSource(const char* name) : name_(name) {}
  LogSource(std::string_view name) : name_(name) {}
  LogSource(const std::string& name) : name_(name) {}
  template <class T>
    requires(std::is_polymorphic_v<T>)
  LogSource(const T* object) : type_(object ? &typeid(*object) : nullptr) {
    if constexpr (std::derived_from<T, Tracked>) object_ = object;
  }

  // Empty without a source.
  std::string_view Name() const;
  // None on other threads: they may destroy it while the main thread writes the line.
  Lumen::Handle<const Tracked> Object() const;

 private:
  std::string_view name_;
  const std::type_info* type_ = nullptr;
  const Tracked* object_ = nullptr;
};

// The front of all logging. It may be called from any thread, and never throws because of its message.
//
//   Log::Warn(this, "Connection to {0} lost", host);
class Log {
 public:
  template <class... Arguments>
  static void Debug(const LogSource& source, std::string_view message, const Arguments&... arguments) {
    LogWithLevel(LogLevel::Debug, source, message, arguments...);
  }
  template <class... Arguments>
  static void Info(const LogSource& source, std::string_view message, const Arguments&... arguments) {
    LogWithLevel(LogLevel::Info, source, message, arguments...);
  }
  template <class... Arguments>
  static void Warn(const LogSource& source, std::string_view message, const Arguments&... arguments) {
    LogWithLevel(LogLevel::Warn, source, message, arguments...);
  }
  // Only for what leaves the player no way on but a restart: the app shows a popup whose OK starts it anew.
  // Whatever else fails or is missing is a warning.
  template <class... Arguments>
  static void Error(const LogSource& source, std::string_view message, const Arguments&... arguments) {
    LogWithLevel(LogLevel::Error, source, message, arguments...);
  }
  template <class... Arguments>
  static void Fatal(const LogSource& source, std::string_view message, const Arguments&... arguments) {
    LogWithLevel(LogLevel::Fatal, source, message, arguments...);
  }

  template <class... Arguments>
  static void LogWithLevel(LogLevel level, const LogSource& source, std::string_view message,
                           const Arguments&... arguments) {
    if (!Accepts(level)) return;
    Write(level, source, message, std::array<std::string, sizeof...(Arguments)>{ToText(arguments)...});
  }

 private:
  // Dropped messages are never formatted.
  static bool Accepts(LogLevel level);
  static void Write(LogLevel level, const LogSource& source, std::string_view message,
                    std::span<const std::string> arguments);
};

}  // namespace Veltro
