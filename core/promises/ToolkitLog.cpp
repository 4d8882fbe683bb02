/*
 * Holds the toolkit's one logger and takes an accepted message through redaction, filters,
 * enrichers and targets, in that order.
 */
#include "core/promises/ToolkitLog.h"

#include <algorithm>

#include "base/ProcessState.h"
#include "base/Redact.h"

namespace Veltro::Oxbel::Logging {
namespace {

const ProcessState freshToolkitLog([] { Log::LoggerInstance() = {}; });

}  // namespace

void Logger::Log(Logging::LogLevel level, std::string_view message,
                 std::span<const std::string> arguments) const {
  if (!Accepts(level)) return;
  std::string text = Redact(FormatWith(message, arguments));
  const auto passes = [&](const Ref<ILogFilter>& filter) { return filter->ShouldLog(text); };
  // With no filters this is true, so everything accepted goes on.
  if (!std::all_of(Filters.begin(), Filters.end(), passes)) return;
  // An enricher gets the text its predecessor returned, so their order shows in the result.
  for (const auto& enricher : Enrichers) text = enricher->Enrich(level, text);
  for (const auto& target : Targets) target->Log(level, text);
}

Logger& Log::LoggerInstance() {
  static Logger logger;
  return logger;
}

}  // namespace Veltro::Oxbel::Logging
