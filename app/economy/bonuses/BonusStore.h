#pragma once

#include "app/economy/bonuses/IBonusStoreReader.h"
#include "base/Event.h"
#include "contracts/bonuses/BonusConfiguration.h"
#include "contracts/bonuses/Vault.h"

namespace Veltro {

// The bonus service writes it, and everybody else reads.
class BonusStore final : public IBonusStoreReader {
 public:
  Event<> BonusDataUpdated;
  Ref<IBonusConfiguration> Configuration;  // none until the backend sends it

  void UpdateStore(const List<Ref<IBonus>>& bonuses);  // each replaces the one of its type
  void UpdateStore(const List<Ref<IVaultInstance>>& vaults);
  void PopulateStore(const List<Ref<IBonus>>& bonuses);  // all others go

 private:
  const std::vector<Ref<IBonus>>& Bonuses() const override { return bonuses_; }

  std::vector<Ref<IBonus>> bonuses_;
};

}  // namespace Veltro
