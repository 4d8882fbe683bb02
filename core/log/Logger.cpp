#include "core/log/Logger.h"

namespace Veltro {

Logger& Logger::Instance() {
  static Logger logger;
  return logger;
}

void Logger::AddLogTarget(Ref<ILogTarget> target) {
  if (!target) return;
  auto known = targets_.load();
  std::shared_ptr<const std::vector<Ref<ILogTarget>>> more;
  do {
    auto all = std::make_shared<std::vector<Ref<ILogTarget>>>(*known);
    all->push_back(target);
    more = std::move(all);
  } while (!targets_.compare_exchange_strong(known, more));
}

void Logger::Guard(const std::function<void()>& write) {
  try {
    write();
  } catch (...) {
    Lumen::EngineLog::Warning("A target of the log failed: " + FullText(CurrentFailure()));
  }
}

void Logger::Reset() {
  targets_ = std::make_shared<const std::vector<Ref<ILogTarget>>>();
  level_ = Veltro::LogLevel::Debug;
}

Text ConvertToLumenLogTypeString(LogLevel level) {
  switch (level) {
    case LogLevel::Debug:
      return "Log";
    case LogLevel::Info:
      return "Assert";
    case LogLevel::Warn:
      return "Warning";
    case LogLevel::Error:
      return "Error";
    case LogLevel::Fatal:
      return "Exception";
    case LogLevel::None:
      return "Error";
  }
  return {};
}

LogLevel ConvertToLogLevel(Lumen::LogKind kind) {
  switch (kind) {
    case Lumen::LogKind::Log:
      return LogLevel::Debug;
    case Lumen::LogKind::Assert:
      return LogLevel::Info;
    case Lumen::LogKind::Warning:
      return LogLevel::Warn;
    case Lumen::LogKind::Exception:
      return LogLevel::Fatal;
    case Lumen::LogKind::Error:
      break;
  }
  return LogLevel::Error;
}

}  // namespace Veltro
