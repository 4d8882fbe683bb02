/*
 * Holds at most one bonus of each type, in the order in which the types first came. Each list of
 * bonuses goes through Decorate, which swaps cashback and reward bonuses for copies that the store
 * may change, and ends with one BonusDataUpdated. Vault updates later reach those copies through
 * IMutableRewardBonus, without raising the event.
 */
#include "app/economy/bonuses/BonusStore.h"

#include "contracts/bonuses/UnscheduledBonus.h"

namespace Veltro {

// Some bonuses change while they are held. Records never do, so the store keeps copies of those.
namespace Bonuses {
namespace {

bool HasMultipliers(const IBonus& bonus) {
  return bonus.LoyaltyMultipliers && !bonus.LoyaltyMultipliers->empty();
}

// Without multipliers of its own it has those of the one before it.
struct CashbackBonus final : Veltro::CashbackBonus {
  CashbackBonus(const ICashbackBonus& bonus, const Ref<IBonus>& held) : Veltro::CashbackBonus(bonus) {
    // The held one may itself have taken its multipliers from an earlier one, so they last over
    // any number of updates without them.
    if (!HasMultipliers(*this) && held && HasMultipliers(*held))
      LoyaltyMultipliers = held->LoyaltyMultipliers;
  }
};

struct IMutableRewardBonus {
  virtual ~IMutableRewardBonus() = default;
  virtual void UpdateVaultPrize(IVaultInstance& vault) = 0;  // the first one from that vault, if any
};

template <std::derived_from<Veltro::RewardBonus> T>
struct RewardBonus final : T, IMutableRewardBonus {
  explicit RewardBonus(const T& bonus) : T(bonus) {}

  void UpdateVaultPrize(IVaultInstance& vault) override {
    // The copied bonus still shares its list with the record, so the change goes into a new list
    // and a new prize.
    std::vector<Ref<ICoinRewardPrizeValue>> prizes(*this->Prizes);
    for (auto& prize : prizes) {
      const auto before = dynamic_pointer_cast<IVaultRewardPrizeValue>(prize);
      if (!before || before->Id != vault.Id) continue;
      const auto now = MakeRef<VaultRewardPrizeValue>(*before);
      now->Value = vault.Value;
      now->ReceivedAt = Clock::Current().UtcNow();
      prize = now;
      // The loop can't go on after the move, hence the return.
      this->Prizes = MakeList(std::move(prizes));
      return;
    }
  }
};

template <class T>
bool TryDecorate(Ref<IBonus>& bonus) {
  const auto record = dynamic_pointer_cast<const T>(bonus);
  if (record) bonus = MakeRef<RewardBonus<T>>(*record);
  return static_cast<bool>(record);
}

Ref<IBonus> Decorate(Ref<IBonus> bonus, const Ref<IBonus>& held) {
  if (const auto cashback = dynamic_pointer_cast<ICashbackBonus>(bonus)) {
    return MakeRef<CashbackBonus>(*cashback, held);
  }
  // Stops at the first type that fits.
  TryDecorate<InstantRewardBonus>(bonus) || TryDecorate<TurboRewardBonus>(bonus) ||
      TryDecorate<DailyRewardBonus>(bonus);
  return bonus;
}

}  // namespace
}  // namespace Bonuses

void BonusStore::UpdateStore(const List<Ref<IBonus>>& bonuses) {
  if (!bonuses) throw ArgumentException("Expected not null bonuses");
  for (const auto& bonus : *bonuses) {
    // Looked up anew for each bonus, so of two with the same type in one list the later wins.
    const auto held = std::ranges::find(bonuses_, bonus->Type, [](const auto& one) { return one->Type; });
    if (held == bonuses_.end()) {
      bonuses_.push_back(Bonuses::Decorate(bonus, nullptr));
    } else {
      *held = Bonuses::Decorate(bonus, *held);
    }
  }
  BonusDataUpdated.Raise();
}

void BonusStore::UpdateStore(const List<Ref<IVaultInstance>>& vaults) {
  if (!vaults) return;
  for (const auto& bonus : bonuses_) {
    const auto reward = dynamic_pointer_cast<Bonuses::IMutableRewardBonus>(bonus);
    if (!reward) continue;
    for (const auto& vault : *vaults) reward->UpdateVaultPrize(*vault);
  }
}

void BonusStore::PopulateStore(const List<Ref<IBonus>>& bonuses) {
  // On null nothing is cleared, and UpdateStore throws.
  if (bonuses) bonuses_.clear();
  UpdateStore(bonuses);
}

}  // namespace Veltro
