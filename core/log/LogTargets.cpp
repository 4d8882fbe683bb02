/*
 * Holds the places where finished lines end up: the engine's console, Android's log and a ring
 * buffer in memory. Console and Android targets share LogTarget::Log, which hands the write to the
 * main thread. The buffer stores a line at once on the calling thread, so it's there even if no
 * further frame runs. The buffer and its settings belong to the whole process and share one mutex.
 */
#include "core/log/LogTargets.h"

#include <mutex>

#include "base/ProcessState.h"
#include "core/threads/IDeferredCall.h"
#include "lumen/device/Java.h"

namespace Veltro {
namespace {

// Guards the content of the buffer as well as the variables below. It isn't recursive, so code
// that holds it must not call Instance or another function that locks it.
std::mutex bufferMutex;
Ref<BufferedLogTarget> buffer;
std::uint32_t bufferCapacity = BufferedLogTarget::DefaultCapacity;
std::int32_t errorTruncationLength = -1;

const ProcessState freshLogTargets([] {
  const std::scoped_lock lock(bufferMutex);
  buffer = nullptr;
  bufferCapacity = BufferedLogTarget::DefaultCapacity;
  errorTruncationLength = -1;
});

}  // namespace

void LogTarget::Log(const std::string& line, LogLevel level, const Lumen::Handle<const Tracked>& source,
                    DateTime timestamp) {
  // The write may run after the caller has returned, so it owns copies of its data and a share in
  // the target. This needs a target that is held by a Ref. The Guard is inside because a deferred
  // write no longer runs under the one in Log::Write.
  const auto write = [self = shared_from_this(), line, level, source, timestamp] {
    Logger::Guard([&] { self->InternalLog(line, level, source, timestamp); });
  };
  // False means that the call wasn't taken over, so the line is written here and not lost.
  if (!GenericDeferredCall::Execute({}, write)) write();
}

void ConsoleLogTarget::InternalLog(const std::string& line, LogLevel level,
                                   const Lumen::Handle<const Tracked>& source, DateTime) {
  switch (level) {
    case LogLevel::Warn:
      return Lumen::EngineLog::Warning(line, source.Get());
    case LogLevel::Error:
    case LogLevel::Fatal:
      return Lumen::EngineLog::Error(line, source.Get());
    default:
      return Lumen::EngineLog::Information(line, source.Get());
  }
}

void NativeLogTarget::InternalLog(const std::string& line, LogLevel level,
                                  const Lumen::Handle<const Tracked>&, DateTime) {
  // Stays null for a value outside the enum, which then writes nothing.
  const char* method = nullptr;
  switch (level) {
    case LogLevel::Debug:
      method = "d";
      break;
    case LogLevel::Info:
      method = "i";
      break;
    case LogLevel::Warn:
      method = "w";
      break;
    case LogLevel::Error:
    case LogLevel::Fatal:
      method = "e";
      break;
    case LogLevel::None:
      return;
  }
  if (method) Lumen::Java::CallStatic("android.util.Log", method, channel_, line);
}

Ref<BufferedLogTarget> BufferedLogTarget::Instance() {
  const std::scoped_lock lock(bufferMutex);
  // The constructor is private, so the object is made with new in this member and not by a helper
  // outside the class.
  if (!buffer) buffer = std::shared_ptr<BufferedLogTarget>(new BufferedLogTarget(bufferCapacity));
  return buffer;
}

bool BufferedLogTarget::IsAvailable() {
  const std::scoped_lock lock(bufferMutex);
  return static_cast<bool>(buffer);
}

std::uint32_t BufferedLogTarget::Capacity() {
  const std::scoped_lock lock(bufferMutex);
  return bufferCapacity;
}

void BufferedLogTarget::SetCapacity(std::uint32_t capacity) {
  const std::scoped_lock lock(bufferMutex);
  // Zero is refused because Log divides by the number of lines to find the slot.
  if (!buffer && capacity > 0) bufferCapacity = capacity;
}

void BufferedLogTarget::SetErrorTruncationLength(std::int32_t length) {
  const std::scoped_lock lock(bufferMutex);
  errorTruncationLength = length;
}

void BufferedLogTarget::Log(const std::string& line, LogLevel level, const Lumen::Handle<const Tracked>&,
                            DateTime) {
  const std::scoped_lock lock(bufferMutex);
  // Fatal lines are kept whole; the limit applies to Error alone.
  const bool cut = level == LogLevel::Error && errorTruncationLength >= 0;
  lines_[count_++ % lines_.size()] = line.substr(0, cut ? errorTruncationLength : std::string::npos);
}

std::vector<std::string> BufferedLogTarget::Buffer() {
  // Instance locks the same mutex, so it has to be called before the lock below, or the thread
  // would block itself.
  const auto target = Instance();
  const std::scoped_lock lock(bufferMutex);
  const std::uint64_t size = target->lines_.size();
  std::vector<std::string> newestFirst;
  for (std::uint64_t i = 0; i < std::min(target->count_, size); ++i) {
    // With 30 lines stored in 25 slots, the newest is at 29 % 25 = 4 and the oldest one left, the
    // sixth, at 5 % 25 = 5. With fewer lines than slots, the loop ends at the first one stored.
    newestFirst.push_back(target->lines_[(target->count_ - 1 - i) % size]);
  }
  return newestFirst;
}

}  // namespace Veltro
