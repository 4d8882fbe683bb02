/*
 * Declares the registration functions with Registry only forward-declared, so that including this
 * doesn't bring in the registry's templates. A new folder needs both its declaration here and its
 * call in RegisterRecords, since the declaration alone registers nothing.
 */
#pragma once

namespace Veltro {

class Registry;

// Calls those of all folders.
void RegisterRecords(Registry& registry);

void RegisterCommonRecords(Registry& registry);
void RegisterPlayerRecords(Registry& registry);
void RegisterConfigurationRecords(Registry& registry);
void RegisterRewardRecords(Registry& registry);
void RegisterGameRecords(Registry& registry);
void RegisterJackpotRecords(Registry& registry);
void RegisterStoreRecords(Registry& registry);
void RegisterCampaignRecords(Registry& registry);
void RegisterAnalyticsRecords(Registry& registry);
void RegisterBonusRecords(Registry& registry);
void RegisterProgressRecords(Registry& registry);
void RegisterMissionRecords(Registry& registry);
void RegisterTournamentRecords(Registry& registry);
void RegisterPushRecords(Registry& registry);
void RegisterSessionRecords(Registry& registry);

}  // namespace Veltro
