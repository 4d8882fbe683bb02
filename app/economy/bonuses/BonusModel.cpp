/*
 * Passes collections and refreshes on to the bonus service and remembers how the last collection
 * of each type went. The service is looked up in the context at each call, and where there is none
 * the caller gets a failed promise or a null reader.
 */
#include "app/economy/bonuses/BonusModel.h"

#include "app/economy/bonuses/IBonusService.h"
#include "backend/routing/DataRouterService.h"
#include "core/promises/Follow.h"
#include "core/promises/PromiseFactory.h"
#include "platform/context/IVeltroContext.h"

namespace Veltro {
namespace {

// Converts the service's promise to the general kind by hand, because template deduction doesn't
// look through such a conversion.
template <class Answer>
Ref<Promise<>> OutcomeOf(const Ref<IBonusService::Promise<Answer>>& call) {
  return OutcomeOf(Ref<Promise<Answer>>(call));
}

Ref<Promise<>> NoBonuses() { return PromiseFactory::CreateFailedPromise("This build has no bonuses"); }

}  // namespace

Ref<Promise<>> BonusModel::Collect(const std::vector<BonusType>& types) {
  const auto service = VeltroContext()->Bonuses();
  const auto collection = service ? OutcomeOf(service->CollectBonuses(types)) : NoBonuses();
  // The types share one promise, so if it fails each of them counts as refused. A later collection
  // takes the place of the earlier one.
  for (const BonusType type : types) collections_[type] = collection;
  return collection;
}

bool BonusModel::IsRefused(BonusType type) const {
  const auto last = collections_.find(type);
  // A collection that is still pending isn't refused, nor is a type that was never collected.
  return last != collections_.end() && last->second->State() == PromiseState::Failed;
}

Ref<Promise<>> BonusModel::RefreshBonusStatus() {
  const auto service = VeltroContext()->Bonuses();
  return service ? OutcomeOf(service->RefreshBonuses()) : NoBonuses();
}

Ref<const IBonusStoreReader> BonusModel::Held() const {
  const auto service = VeltroContext()->Bonuses();
  return service ? service->BonusStoreReader() : nullptr;
}

RecordSource& BonusModel::Arrivals() { return *VeltroContext()->Router(); }

}  // namespace Veltro
