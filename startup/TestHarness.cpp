#include "startup/TestHarness.h"

#include "lumen/device/Preferences.h"

namespace Veltro {

// Tools may save the preferences, and the next sandbox may have another port.
void OfferHarness(const std::string& sandbox) {
  constexpr const char* Server = "TestHarnessIP";
  constexpr const char* Offered = "TestHarnessSandbox";
  const std::string named = Lumen::Preferences::GetText(Server).value_or("");
  if (!named.empty() && named != Lumen::Preferences::GetText(Offered)) return;
  for (const char* key : {Server, Offered}) {
    Lumen::Preferences::SetText(key, sandbox.substr(sandbox.rfind('/') + 1));
  }
}

}  // namespace Veltro
