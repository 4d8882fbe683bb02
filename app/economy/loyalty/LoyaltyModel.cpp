/*
 * Answers questions about the player's tier from the loyalty store, which it asks anew at each
 * call. Its only own state is the pending level-up, set through the store's event and kept until
 * it is cleared. Without a service or a known place, an empty progress takes over, so the getters
 * need no checks of their own. Positions may lie behind the table, which is why levels and
 * neighbours are worked out with limits.
 */
#include "app/economy/loyalty/LoyaltyModel.h"

#include <algorithm>

#include "app/economy/IBonusModel.h"
#include "contracts/bonuses/UnscheduledBonus.h"
#include "contracts/player/Loyalty.h"
#include "platform/context/IVeltroContext.h"

namespace Veltro {

void LoyaltyModel::Initialize() {
  // The pending flag depends on this subscription, so the service has to be there when the model
  // is initialized.
  if (const auto reader = Reader()) {
    reader->LoyaltyLevelUpdated.Add(this, &LoyaltyModel::OnLoyaltyLevelUpdated);
  }
}

// It stays pending through later updates, until the player has been told.
void LoyaltyModel::OnLoyaltyLevelUpdated(const Ref<ILoyaltyProgress>& progress) {
  isPendingLevelUp_ |= progress->HasLevelledUp;
}

Ref<ILoyaltyStoreReader> LoyaltyModel::Reader() const {
  const auto service = VeltroContext()->Loyalty();
  return service ? service->LoyaltyStoreReader() : nullptr;
}

LoyaltyProgress LoyaltyModel::Progress() const {
  const auto reader = Reader();
  const auto progress = reader ? reader->UserLevel() : nullptr;
  // A copy, so callers can read its fields without a null check and can't change the stored
  // progress.
  return progress ? *progress : LoyaltyProgress();
}

List<Ref<ILoyaltyBonus>> LoyaltyModel::BonusTable() const {
  const auto reader = Reader();
  return reader ? reader->BonusTable() : nullptr;
}

bool LoyaltyModel::IsEnabled() const {
  const auto reader = Reader();
  return reader && reader->IsEnabled();
}

List<Ref<ILoyaltyLevel>> LoyaltyModel::Levels() const {
  const auto reader = Reader();
  return reader ? reader->Levels() : nullptr;
}

// ---- Positions

Ref<ILoyaltyLevel> LoyaltyModel::LevelAfter(std::int32_t steps) const {
  const auto levels = Levels();
  // Added in 64 bits, so that a step from the largest position can't overflow.
  const std::int64_t position = std::int64_t{CurrentLevelPosition()} + steps;
  // A current level exists only once there is a table, so the first check also protects the use of
  // levels. From position 7 in a table of three, the step back leads to 6, which is outside too
  // and gives null.
  if (!CurrentLevel() || position < 0 || position >= std::ssize(*levels)) return nullptr;
  return levels->at(static_cast<std::size_t>(position));
}

std::int32_t LoyaltyModel::PreviousLevelPosition() const { return std::max(CurrentLevelPosition() - 1, 0); }

std::int32_t LoyaltyModel::NextLevelPosition() const {
  const auto levels = Levels();
  if (!levels) return 0;
  // Never leaves the table: with three levels, position 0 gives 1, while 1, 2 and 7 give 2. With a
  // single level it is 0.
  return std::min(CurrentLevelPosition(), static_cast<std::int32_t>(levels->size()) - 2) + 1;
}

// A position behind the table belongs to its last level.
bool LoyaltyModel::IsMaxLevel() const {
  // With a single level this is 0 >= 0, so that level is both the lowest and the highest.
  return CurrentLevel() && CurrentLevelPosition() >= NextLevelPosition();
}

bool LoyaltyModel::IsMinLevel() const { return CurrentLevel() && CurrentLevelPosition() == 0; }

Ref<ILoyaltyLevel> LoyaltyModel::LevelById(std::int32_t id) const {
  const auto levels = Levels();
  if (!levels) return nullptr;
  const auto found = std::ranges::find(*levels, id, [](const auto& level) { return level->Id; });
  // Before a table has come any id gives null; afterwards an unknown one is an error.
  if (found == levels->end()) throw InvalidOperationException(Format("No loyalty level has the id {0}", id));
  return *found;
}

// ---- Cashback

bool LoyaltyModel::IsCashbackAvailable() const {
  const auto level = CurrentLevel();
  const auto cashback = Get<IBonusModel>()->TryGetBonus<ICashbackBonus>();
  if (!level || !cashback || !cashback->LoyaltyMultipliers) return false;
  const auto& all = *cashback->LoyaltyMultipliers;
  const auto own =
      std::ranges::find(all, level->Id, [](const auto& one) -> std::int64_t { return one->LoyaltyLevelId; });
  // A level without a multiplier, or with one of 0, earns no cashback.
  return own != all.end() && (*own)->Value > 0;
}

bool LoyaltyModel::IsCashbackAchieved() const {
  const auto cashback = Get<IBonusModel>()->TryGetBonus<ICashbackBonus>();
  // Reaching the minimum is enough: with 1000 to collect, 999 fails and 1000 passes. The level
  // plays no part here.
  return cashback && cashback->Amount >= cashback->MinCollectValue;
}

}  // namespace Veltro
