/*
 * Adds the parsers of four campaign record types to the registry that the caller passes in, and
 * returns nothing.
 */
#include "contracts/registry/Records.h"

#include "contracts/campaigns/Crm.h"
#include "contracts/registry/Registry.h"

namespace Veltro {

void RegisterCampaignRecords(Registry& registry) {
  registry.AddParser<MobilePayloadSentData>();
  registry.AddParser<CrmActionLoggedData>();
  registry.AddParser<PromotionTriggeredData>();
  registry.AddParser<DataContracts::Crm>();
}

}  // namespace Veltro
