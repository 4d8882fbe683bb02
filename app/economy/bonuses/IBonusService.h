#pragma once

#include "app/economy/bonuses/IBonusStoreReader.h"
#include "contracts/bonuses/BonusesService.h"
#include "core/promises/ToolkitPromise.h"

namespace Veltro {

// Keeps the player's bonuses in step with the backend, and collects them.
class IBonusService {
 public:
  template <class T>
  using Promise = Oxbel::Types::Promises::Promise<T>;

  virtual ~IBonusService() = default;
  virtual Ref<const IBonusStoreReader> BonusStoreReader() const = 0;
  // By the time that its listeners are called, the store and the wallet know the answer.
  virtual Ref<Promise<Ref<IBonusesCollectResponse>>> CollectBonuses(const std::vector<BonusType>& types) = 0;
  virtual Ref<Promise<Ref<IBonusesStatusResponse>>> RefreshBonuses() = 0;
  virtual void SetApiConfiguration(const std::string& host, const std::string& basePath) = 0;
};

}  // namespace Veltro
