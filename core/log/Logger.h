#pragma once

#include <atomic>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "base/DateTime.h"
#include "base/Ref.h"
#include "core/log/Log.h"
#include "lumen/device/EngineLog.h"

namespace Veltro {

// Receives finished lines. Their timestamps are in the device's local time.
class ILogTarget {
 public:
  virtual ~ILogTarget() = default;
  virtual void Log(const std::string& line, LogLevel level, const Lumen::Handle<const Tracked>& source = {},
                   DateTime timestamp = {}) = 0;
};

// The targets of the process, and the lowest level that reaches them.
class Logger {
 public:
  static Logger& Instance();

  List<Ref<ILogTarget>> Targets() const { return targets_.load(); }
  void AddLogTarget(Ref<ILogTarget> target);

  Veltro::LogLevel LogLevel() const { return level_; }
  void SetLogLevel(Veltro::LogLevel level) { level_ = level; }

  // Hands lines to a target. What fails there is told by the engine's log alone: whoever logs has no part in
  // it.
  static void Guard(const std::function<void()>& write);

  void Reset();

 private:
  // Never changed, only replaced: any thread may log meanwhile.
  std::atomic<std::shared_ptr<const std::vector<Ref<ILogTarget>>>> targets_ =
      std::make_shared<const std::vector<Ref<ILogTarget>>>();
  std::atomic<Veltro::LogLevel> level_ = Veltro::LogLevel::Debug;
};

// The engine's kinds of lines and the levels correspond one to one.
Text ConvertToLumenLogTypeString(LogLevel level);
LogLevel ConvertToLogLevel(Lumen::LogKind kind);

}  // namespace Veltro
