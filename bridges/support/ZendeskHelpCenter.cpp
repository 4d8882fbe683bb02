/*
 * Stands between the app's nullable texts and the native bridge. A missing bridge or a null key
 * for Initialize() throws, a custom field that cannot be used is skipped with a warning, and the
 * rest is passed straight on.
 */
#include "bridges/support/ZendeskHelpCenter.h"

#include "base/Exception.h"
#include "core/log/Log.h"

namespace Veltro {
namespace {

// Returns a reference into text, so the result must not outlive the caller's Text.
const std::string& NotNull(const Text& text, const char* name) {
  if (!text) throw ArgumentException(std::string(name) + " cannot be null");
  return *text;
}

}  // namespace

ZendeskHelpCenter::ZendeskHelpCenter(Ref<IZendeskNativeBridge> zendeskNativeBridge)
    : bridge_(std::move(zendeskNativeBridge)) {
  // Looks at the member, because the parameter has already been moved from.
  if (!bridge_) throw ArgumentException("zendeskNativeBridge cannot be null");
}

void ZendeskHelpCenter::Initialize(const Text& url, const Text& applicationId, const Text& oAuthClientId) {
  // Checked in separate statements because the order in which a call's arguments are evaluated is
  // not fixed. If several are null, the exception names the first of URL, application id and
  // client id.
  const std::string& address = NotNull(url, "Zendesk URL");
  const std::string& application = NotNull(applicationId, "Application Id");
  bridge_->Initialize(address, application, NotNull(oAuthClientId, "OAuth Client Id"));
}

void ZendeskHelpCenter::UpdateUserDetails(std::string_view name, std::string_view email) {
  bridge_->UpdateUserDetails(name, email);
}

void ZendeskHelpCenter::SetCustomFields(std::map<Text, Text> fields) {
  std::map<std::int64_t, std::string> known;
  for (const auto& [key, value] : fields) {
    if (!key) {
      Log::Warn(this, "The CustomField Key is NULL");
    } else if (!value) {
      Log::Warn(this, "The value for key {0} is NULL", *key);
    } else if (const auto id = ParseInteger(*key)) {
      // If two keys give the same number, the later one in the map's order wins.
      known[*id] = *value;
    } else {
      Log::Warn(this, "Failed to parse entry key as long: {0}", *key);
    }
  }
  // Sent even when no field was usable, so the bridge then gets an empty map.
  bridge_->SetCustomFields(known);
}

void ZendeskHelpCenter::SetContactConfig(const List<std::string>& ticketTags, std::string_view,
                                         std::string_view subject) {
  bridge_->SetContactConfig(ticketTags, subject);
}

void ZendeskHelpCenter::Show(const List<std::string>& articleFilters) { bridge_->Show(articleFilters); }

}  // namespace Veltro
