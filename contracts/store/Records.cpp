/*
 * Gives the registry parsers for store records; nested ones such as Catalog are read by their
 * owners' Read instead.
 */
#include "contracts/registry/Records.h"

#include "contracts/registry/Registry.h"
#include "contracts/store/Catalog.h"
#include "contracts/store/Payments.h"

namespace Veltro {

void RegisterStoreRecords(Registry& registry) {
  registry.AddParser<PaymentCreatedData>();
  registry.AddParser<CatalogData>();
  registry.AddParser<PaymentsConsumedData>();
  registry.AddParser<PiggyBankUpdate>();
}

}  // namespace Veltro
