#pragma once

#include <boost/describe/enum.hpp>
#include <cstdint>
#include <string>
#include <string_view>

#include "base/Event.h"
#include "base/Exception.h"

namespace Lumen {

BOOST_DEFINE_FIXED_ENUM_CLASS(LogKind, std::int32_t, Error, Assert, Warning, Log, Exception)

// The engine's own log. It may be called from any thread; secrets are blanked before a line goes anywhere.
class EngineLog {
 public:
  // The context is an object or component, whose name the line then bears.
  static void Information(std::string_view text, const Veltro::Tracked* context = nullptr);
  static void Warning(std::string_view text, const Veltro::Tracked* context = nullptr);
  // Errors and faults open the popup that starts the app anew, so they are for what leaves no other way on.
  static void Error(std::string_view text, const Veltro::Tracked* context = nullptr);

  // For exceptions that nobody caught and for failed transitions: also told while plain lines are off.
  static void Fault(const Veltro::Failure& failure, const Veltro::Tracked* context = nullptr);

  // Stops output and events of everything but faults.
  static void SetPlainLines(bool on);
  static bool PlainLines();

  // Text, stack and kind of each line. The first is raised for lines that the main thread logs, the second
  // for every line, on the thread that logs it. No lock is held, so listeners may log.
  static Veltro::Event<std::string, std::string, LogKind> Received;
  static Veltro::Event<std::string, std::string, LogKind> ReceivedThreaded;

  // Of the caller; may be empty.
  static std::string StackTrace();
};

}  // namespace Lumen
