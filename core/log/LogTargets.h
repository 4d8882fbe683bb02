#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "core/log/Logger.h"

namespace Veltro {

// Writes on the main thread: at once when the line comes from there or nobody runs the main thread yet, else
// in its next frame.
class LogTarget : public ILogTarget, public std::enable_shared_from_this<LogTarget> {
 public:
  void Log(const std::string& line, LogLevel level, const Lumen::Handle<const Tracked>& source,
           DateTime timestamp) override;

 protected:
  virtual void InternalLog(const std::string& line, LogLevel level,
                           const Lumen::Handle<const Tracked>& source, DateTime timestamp) = 0;
};

// The engine's console. Lines of engine objects bear their name.
class ConsoleLogTarget final : public LogTarget {
 protected:
  void InternalLog(const std::string& line, LogLevel level, const Lumen::Handle<const Tracked>& source,
                   DateTime timestamp) override;
};

// The log of the device's system.
class NativeLogTarget final : public LogTarget {
 public:
  static constexpr const char* DefaultChannel = "Veltro";

  explicit NativeLogTarget(Text channel = {}) { SetChannel(std::move(channel)); }

  const std::string& Channel() const { return channel_; }
  void SetChannel(Text channel) { channel_ = std::move(channel).value_or(DefaultChannel); }

 protected:
  void InternalLog(const std::string& line, LogLevel level, const Lumen::Handle<const Tracked>& source,
                   DateTime timestamp) override;

 private:
  std::string channel_;
};

// Keeps the last lines, for reports of crashes and errors.
class BufferedLogTarget final : public ILogTarget {
 public:
  static constexpr std::uint32_t DefaultCapacity = 25;

  // Made at the first request, with the capacity of that moment.
  static Ref<BufferedLogTarget> Instance();
  static bool IsAvailable();
  static std::uint32_t Capacity();
  static void SetCapacity(std::uint32_t capacity);  // ignored once the buffer exists
  // Longer error lines are cut to so many characters; -1: none is.
  static void SetErrorTruncationLength(std::int32_t length);

  static std::vector<std::string> Buffer();  // the newest line first

  void Log(const std::string& line, LogLevel level, const Lumen::Handle<const Tracked>& source,
           DateTime timestamp) override;

 private:
  explicit BufferedLogTarget(std::uint32_t capacity) : lines_(capacity) {}

  std::vector<std::string> lines_;
  std::uint64_t count_ = 0;  // ever stored; the next line goes to its remainder
};

}  // namespace Veltro
