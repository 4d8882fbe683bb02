/*
 * Writes log lines to the standard streams and tells them to listeners. Each line passes through
 * Write, which blanks secrets, adds the name of the context, prints, and then raises the events.
 * Plain lines reach it through a switch that faults go around. A listener's exception ends in Tell
 * and never reaches whoever logged.
 */
#include "lumen/device/EngineLog.h"

#include <execinfo.h>
#include <unistd.h>

#include <algorithm>
#include <atomic>
#include <cerrno>
#include <memory>
#include <mutex>

#include "base/ProcessState.h"
#include "base/Redact.h"
#include "lumen/scene/Component.h"
#include "lumen/scene/Object.h"
#include "lumen/scene/World.h"

namespace Lumen {
namespace {

// Atomic, because one thread may switch it while others log.
std::atomic<bool> plainLines = true;

const Veltro::ProcessState freshEngineLog([] {
  plainLines = true;
  EngineLog::Received.RemoveAll();
  EngineLog::ReceivedThreaded.RemoveAll();
});

std::string NameOf(const Veltro::Tracked* context) {
  if (!World::OnMainThread()) return {};  // it may be changing right now
  if (const auto* object = dynamic_cast<const Object*>(context)) return object->Name();
  const auto* component = dynamic_cast<const Component*>(context);
  // A component has no owner in its constructor or after its object is gone; the line then bears
  // no name.
  return component && component->HasOwner() ? component->Owner().Name() : "";
}

// Both streams often lead into one file. So a line is written in one piece, and nothing waits in a buffer
// that a crash would take along.
void Print(bool isPlain, std::string line) {
  static std::mutex mutex;
  // The system may take a line in parts: of 10 bytes it may write 4, and the loop sends the other
  // 6. Without the lock, another thread's line could land between them.
  const std::scoped_lock lock(mutex);
  line += '\n';
  for (std::string_view rest = line; !rest.empty();) {
    const ssize_t written = ::write(isPlain ? STDOUT_FILENO : STDERR_FILENO, rest.data(), rest.size());
    // An interrupted call is repeated: its -1 counts as 0 bytes below, so nothing is skipped.
    // After other errors the rest of the line is dropped.
    if (written < 0 && errno != EINTR) return;
    rest.remove_prefix(static_cast<std::size_t>(std::max<ssize_t>(written, 0)));
  }
}

// Whoever logs has no part in what goes wrong with those who listen.
void Tell(const Veltro::Event<std::string, std::string, LogKind>& listeners, const std::string& line,
          const std::string& stack, LogKind kind) {
  try {
    listeners.Raise(line, stack, kind);
  } catch (...) {
    // Printed directly, since logging it would call the failing listener again, without end. It
    // thereby bypasses Write and needs its own redaction.
    Print(false,
          "A listener of the log failed: " + Veltro::Redact(Veltro::FullText(Veltro::CurrentFailure())));
  }
}

void Write(LogKind kind, std::string_view text, const Veltro::Tracked* context) {
  std::string line = Veltro::Redact(text);
  if (const std::string name = NameOf(context); !name.empty()) line += " (" + name + ")";
  // Printed before any listener runs, so the line is out even if one of them brings the process
  // down.
  Print(kind == LogKind::Log, line);
  const std::string stack = kind == LogKind::Exception ? EngineLog::StackTrace() : "";
  if (World::OnMainThread()) Tell(EngineLog::Received, line, stack, kind);
  Tell(EngineLog::ReceivedThreaded, line, stack, kind);
}

void WritePlain(LogKind kind, std::string_view text, const Veltro::Tracked* context) {
  if (plainLines) Write(kind, text, context);
}

}  // namespace

Veltro::Event<std::string, std::string, LogKind> EngineLog::Received;
Veltro::Event<std::string, std::string, LogKind> EngineLog::ReceivedThreaded;

void EngineLog::Information(std::string_view text, const Veltro::Tracked* context) {
  WritePlain(LogKind::Log, text, context);
}

void EngineLog::Warning(std::string_view text, const Veltro::Tracked* context) {
  WritePlain(LogKind::Warning, text, context);
}

void EngineLog::Error(std::string_view text, const Veltro::Tracked* context) {
  WritePlain(LogKind::Error, text, context);
}

void EngineLog::Fault(const Veltro::Failure& failure, const Veltro::Tracked* context) {
  Write(LogKind::Exception, Veltro::FullText(failure), context);
}

void EngineLog::SetPlainLines(bool on) { plainLines = on; }
bool EngineLog::PlainLines() { return plainLines; }

std::string EngineLog::StackTrace() {
  void* frames[32];
  const int count = backtrace(frames, 32);
  const std::unique_ptr<char*, void (*)(void*)> names(backtrace_symbols(frames, count), &std::free);
  std::string text;
  // Starts at 1 to leave out this function's own frame, so at most 31 lines result. The names are
  // null if memory is short, and the text then stays empty. They lie in one block, which a single
  // free releases.
  for (int i = 1; names && i < count; ++i) text.append(names.get()[i]).append("\n");
  return text;
}

}  // namespace Lumen
