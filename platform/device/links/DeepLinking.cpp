#include "platform/device/links/DeepLinking.h"

#include "base/ProcessState.h"
#include "base/Query.h"
#include "core/log/Log.h"
#include "lumen/device/Preferences.h"

namespace Veltro {
namespace {

using Lumen::Preferences;

constexpr std::size_t LongestLink = 8 * 1024;

Ref<IDeepLinking> sharedDeepLinking;

const ProcessState freshDeepLinking([] { sharedDeepLinking = nullptr; });

// A link that can't be taken off the disk waits: the next start would use it again.
std::string TakeLaunchUrl() {
  const std::string url = Preferences::GetText(DeepLinking::LaunchUrl).value_or("");
  if (url.empty()) return {};
  Preferences::SetText(DeepLinking::LaunchUrl, "");
  try {
    Preferences::Save();
    return url;
  } catch (const std::exception& exception) {
    Preferences::SetText(DeepLinking::LaunchUrl, url);
    Log::Warn("DeepLinking", "The link has to wait: {0}", exception);
    return {};
  }
}

}  // namespace

const Ref<IDeepLinking>& DeepLinking::Instance() {
  if (!sharedDeepLinking) sharedDeepLinking = MakeRef<DeepLinking>();
  return sharedDeepLinking;
}

bool DeepLinking::HasDeepLink() {
  std::string query = TakeLaunchUrl();
  if (query.size() > LongestLink) {  // the main thread reads it
    Log::Warn(this, "A link of {0} bytes is ignored", query.size());
    query.clear();
  }
  TextMap parameters;
  for (const auto& [name, value] : ReadQuery(Replace(query, "+", " "))) {
    if (value) parameters.Set(name, value);
  }
  deepLink_ = MakeRef<const TextMap>(std::move(parameters));
  return !query.empty();
}

}  // namespace Veltro
