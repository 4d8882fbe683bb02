/*
 * Turns an accepted message into one line of text and hands it to the targets of the Logger.
 * Accepts runs first and drops what is below the level or has no target; Write then joins elapsed
 * time, level, source and redacted message. The start time is shared by all threads, hence its
 * lock.
 */
#include "core/log/Log.h"

#include <mutex>
#include <optional>

#include "base/Clock.h"
#include "base/ProcessState.h"
#include "base/Redact.h"
#include "base/TypeName.h"
#include "core/log/Logger.h"
#include "lumen/scene/World.h"

namespace Veltro {
namespace {

std::mutex startMutex;
std::optional<TimeSpan> start;  // of the steady clock, at the first line

const ProcessState freshLog([] {
  const std::scoped_lock lock(startMutex);
  start.reset();
  Logger::Instance().Reset();
});

TimeSpan Elapsed() {
  const TimeSpan now = Clock::Current().Steady();
  const std::scoped_lock lock(startMutex);
  if (!start) start = now;
  return now - *start;
}

std::string TwoDigits(int number) { return (number < 10 ? "0" : "") + std::to_string(number); }

// Minutes and hours appear when needed: 9 s gives "09", 75 s "01:15" and 3723 s "01:02:03". Whole
// days are dropped, so 90000 s, or 25 hours, reads "01:00:00".
std::string ElapsedText(TimeSpan elapsed) {
  std::string text = TwoDigits(elapsed.Seconds());
  if (elapsed.Hours() || elapsed.Minutes()) text = TwoDigits(elapsed.Minutes()) + ":" + text;
  if (elapsed.Hours()) text = TwoDigits(elapsed.Hours()) + ":" + text;
  return text;
}

std::string_view Letter(LogLevel level) {
  constexpr std::array<std::string_view, 5> letters{"D", "I", "W", "E", "F"};
  // A negative level becomes a huge index and so takes the same way out as None.
  const auto index = static_cast<std::size_t>(level);
  return index < letters.size() ? letters[index] : "None";
}

}  // namespace

std::string_view LogSource::Name() const { return type_ ? SimpleTypeName(*type_) : name_; }

Lumen::Handle<const Tracked> LogSource::Object() const {
  return Lumen::World::OnMainThread() ? object_ : nullptr;
}

bool Log::Accepts(LogLevel level) {
  const Logger& logger = Logger::Instance();
  return level >= logger.LogLevel() && !logger.Targets()->empty();
}

void Log::Write(LogLevel level, const LogSource& source, std::string_view message,
                std::span<const std::string> arguments) {
  std::string line = "[" + ElapsedText(Elapsed()) + "][";
  line.append(Letter(level)).append("]");
  if (const std::string_view name = source.Name(); !name.empty()) line.append("[").append(name).append("]");
  // Redaction follows formatting, as a secret may come from an argument while the key that marks
  // it stands in the message. Without arguments the message isn't formatted, so "{{" stays as it
  // is.
  line.append(" ").append(Redact(arguments.empty() ? std::string(message) : FormatWith(message, arguments)));

  const DateTime now = Clock::Current().LocalNow();
  for (const auto& target : *Logger::Instance().Targets()) {
    // Each target has its own Guard, so the others still get the line when one throws.
    Logger::Guard([&] { target->Log(line, level, source.Object(), now); });
  }
}

}  // namespace Veltro
