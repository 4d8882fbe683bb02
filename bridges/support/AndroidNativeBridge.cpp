/*
 * Passes support requests to a Java help centre client. Names, tags, subjects, filters and field
 * values go through Redact on the way. If the client can't be made, plugin_ stays null and later
 * requests do nothing, so the game runs on without support.
 */
#include "bridges/support/AndroidNativeBridge.h"

#include <utility>

#include "base/Redact.h"
#include "core/log/Log.h"
#include "lumen/scene/Frames.h"

namespace Veltro {
namespace {

using Lumen::Java;

std::vector<std::string> Redacted(const List<std::string>& texts) {
  std::vector<std::string> redacted;
  // A null list becomes an empty one, so the plug-in gets a list either way.
  if (!texts) return redacted;
  for (const std::string& text : *texts) redacted.push_back(Redact(text));
  return redacted;
}

}  // namespace

AndroidNativeBridge::AndroidNativeBridge() {
  Lumen::Frames::Attempt(nullptr, [this] {
    plugin_ = Java::New("com.kelvane.android.zendesk.ZendeskClient", Java::Activity());
  });
}

template <class... Arguments>
void AndroidNativeBridge::Call(std::string_view method, const Arguments&... arguments) {
  if (!plugin_) return;  // which was told when it couldn't be made
  Lumen::Frames::Attempt(nullptr, [&] { plugin_->Call(method, arguments...); });
}

void AndroidNativeBridge::Initialize(const std::string& url, const std::string& applicationId,
                                     const std::string& oAuthClientId) {
  // Raised by the first call even if there is no plug-in, so later calls are ignored whatever
  // their values.
  if (std::exchange(isInitialised_, true)) return;
  KeepSecret(applicationId);
  KeepSecret(oAuthClientId);
  Call("init", url, applicationId, oAuthClientId);
}

void AndroidNativeBridge::UpdateUserDetails(std::string_view name, std::string_view email) {
  Call("updateUserDetails", Redact(name), Redact(email));
}

void AndroidNativeBridge::SetCustomFields(const std::map<std::int64_t, std::string>& fields) {
  // Done here and not through Call, because building the map can throw as well as the call itself.
  // Either way the exception is logged and the caller isn't told.
  if (!plugin_) return;
  try {
    NamedValues<Java::Value> entries;
    // Ids become text keys, so 42 is sent as "42".
    for (const auto& [id, value] : fields) entries.Set(std::to_string(id), Text(Redact(value)));
    plugin_->Call("setCustomFields", Java::NewMap(entries));
  } catch (const std::exception& exception) {
    Log::Debug(this, "Fail to convert dictionary to java object: {0}", exception.what());
  }
}

void AndroidNativeBridge::SetLogLevel(std::int32_t level) {
  // The exchange stores the new level and gives back the old one, so the plug-in hears only of
  // changes: after a 2, another 2 is skipped and a 3 is sent.
  if (std::exchange(logLevel_, level) != level) Call("setLogLevel", level);
}

void AndroidNativeBridge::SetContactConfig(const List<std::string>& ticketTags, std::string_view subject) {
  Call("setContactConfig", Redacted(ticketTags), Redact(subject));
}

void AndroidNativeBridge::Show(const List<std::string>& articleFilters) {
  Call("showHelpCenter", Redacted(articleFilters));
}

}  // namespace Veltro
