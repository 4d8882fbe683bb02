/*
 * Hands one registry to the registration function of each contract folder in turn, when
 * Registry::Instance is first built; as its maps are filled with emplace, a type registered twice
 * under one kind keeps its first entry.
 */
#include "contracts/registry/Records.h"

namespace Veltro {

void RegisterRecords(Registry& registry) {
  RegisterCommonRecords(registry);
  RegisterPlayerRecords(registry);
  RegisterConfigurationRecords(registry);
  RegisterRewardRecords(registry);
  RegisterGameRecords(registry);
  RegisterJackpotRecords(registry);
  RegisterStoreRecords(registry);
  RegisterCampaignRecords(registry);
  RegisterAnalyticsRecords(registry);
  RegisterBonusRecords(registry);
  RegisterProgressRecords(registry);
  RegisterMissionRecords(registry);
  RegisterTournamentRecords(registry);
  RegisterPushRecords(registry);
  RegisterSessionRecords(registry);
}

}  // namespace Veltro
