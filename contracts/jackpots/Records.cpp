/*
 * Adds the parsers of four jackpot messages to the caller's registry; they are not registered
 * until this function is called.
 */
#include "contracts/registry/Records.h"

#include "contracts/jackpots/JackpotStatus.h"
#include "contracts/registry/Registry.h"

namespace Veltro {

void RegisterJackpotRecords(Registry& registry) {
  registry.AddParser<JackpotWinCollectedData>();
  registry.AddParser<JackpotsUpdate>();
  registry.AddParser<JackpotsWinData>();
  registry.AddParser<JackpotWinInfoPush>();
}

}  // namespace Veltro
