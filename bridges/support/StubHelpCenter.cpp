/*
 * Answers the calls with fixed lines in the engine log. The arguments are unnamed and unused, so
 * no user details are written there.
 */
#include "bridges/support/StubHelpCenter.h"

#include "lumen/device/EngineLog.h"

namespace Veltro {

using Lumen::EngineLog;

// Accepts null arguments, where ZendeskHelpCenter would throw.
void StubHelpCenter::Initialize(const Text&, const Text&, const Text&) {
  EngineLog::Information("Zendesk Lumen Plugin - ZendeskStub - Initalize");
}
void StubHelpCenter::UpdateUserDetails(std::string_view, std::string_view) {
  EngineLog::Information("Zendesk Lumen Plugin - ZendeskStub - UpdateUserDetails");
}
void StubHelpCenter::SetContactConfig(const List<std::string>&, std::string_view, std::string_view) {
  EngineLog::Information("Zendesk Lumen Plugin - ZendeskStub - SetContactConfig");
}
void StubHelpCenter::Show(const List<std::string>&) {
  EngineLog::Information("Zendesk Lumen Plugin - ZendeskStub - Show");
}

}  // namespace Veltro
