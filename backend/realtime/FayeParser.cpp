/*
 * Keeps two helpers out of the templates: a failure record, built inside a catch block because it
 * takes the current failure, and a log line.
 */
#include "backend/realtime/FayeParser.h"

#include "core/log/Log.h"

namespace Veltro::Integration::Faye {

Ref<const ParseException> FayeParser::NoRecord(const std::string& type, const JsonValue& message) {
  return MakeRef<const ParseException>(type, message.Compact(), CurrentFailure());
}

void FayeParser::TellOfNothing() { Log::Info("FAYE", "Parser data is null"); }

}  // namespace Veltro::Integration::Faye
