#include "lumen/device/EngineLog.h"

#include <execinfo.h>

#include <atomic>
#include <cstdio>
#include <memory>

#include "base/ProcessState.h"
#include "base/Redact.h"
#include "lumen/scene/Component.h"
#include "lumen/scene/Object.h"
#include "lumen/scene/World.h"

namespace Lumen {
namespace {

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
  return component && component->HasOwner() ? component->Owner().Name() : "";
}

// Whoever logs has no part in what goes wrong with those who listen.
void Tell(const Veltro::Event<std::string, std::string, LogKind>& listeners, const std::string& line,
          const std::string& stack, LogKind kind) {
  try {
    listeners.Raise(line, stack, kind);
  } catch (...) {
    const std::string why = Veltro::Redact(Veltro::FullText(Veltro::CurrentFailure()));
    std::fprintf(stderr, "A listener of the log failed: %s\n", why.c_str());
  }
}

void Write(LogKind kind, std::string_view text, const Veltro::Tracked* context) {
  std::string line = Veltro::Redact(text);
  if (const std::string name = NameOf(context); !name.empty()) line += " (" + name + ")";
  std::fprintf(kind == LogKind::Log ? stdout : stderr, "%s\n", line.c_str());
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

std::string EngineLog::StackTrace() {
  void* frames[32];
  const int count = backtrace(frames, 32);
  const std::unique_ptr<char*, void (*)(void*)> names(backtrace_symbols(frames, count), &std::free);
  std::string text;
  for (int i = 1; names && i < count; ++i) text.append(names.get()[i]).append("\n");
  return text;
}

}  // namespace Lumen
