/*
 * Announces the configuration records to the registry that the caller passes in, so that it can
 * parse them. The three web cache records are announced twice, once with AddParser and once with
 * AddType.
 */
#include "contracts/registry/Records.h"

#include "contracts/configuration/Account.h"
#include "contracts/configuration/VersionControl.h"
#include "contracts/configuration/WebCache.h"
#include "contracts/registry/Registry.h"

namespace Veltro {

void RegisterConfigurationRecords(Registry& registry) {
  registry.AddParser<FacebookConnectedData>();
  registry.AddParser<PlatformAccountDeactivatedData>();
  registry.AddParser<VersionControl>();
  registry.AddParser<WebCacheData>();
  registry.AddParser<CacheEntry>();
  registry.AddParser<CacheEntryData>();
  registry.AddParser<FacebookLogout>();
  registry.AddParser<AttFacebookLogout>();
  // These three derive from WritableRecord and have a Write beside their Read, unlike
  // VersionControl, which is read but not written.
  registry.AddType<CacheEntryData>();
  registry.AddType<WebCacheData>();
  registry.AddType<CacheEntry>();
  registry.AddParser<GDPRConsentData>();
  registry.AddParser<AgeValidationData>();
  registry.AddParser<DataContracts::DeviceData>();
}

}  // namespace Veltro
