/*
 * Keeps the loyalty table and the player's place in it, and raises an event when the place is
 * updated. Place and table may come in either order: Placed joins them whenever one of them
 * changes. A new table is sorted and checked before the stored lists are replaced, and the cells
 * of each benefit are arranged so that an index means the same level in each row.
 */
#include "app/economy/loyalty/LoyaltyManager.h"

#include <algorithm>

#include "core/log/Log.h"

namespace Veltro {
namespace {

// The cells by the place of their level in the list of ids.
List<Ref<ILoyaltyBonusCell>> Arrange(const List<Ref<ILoyaltyBonusCell>>& cells,
                                     std::vector<std::int64_t> levelIds) {
  // One slot for each level, null where the benefit has no cell. The ids are a copy of the
  // caller's, since the loop may append to them.
  std::vector<Ref<ILoyaltyBonusCell>> slots(levelIds.size());
  for (const auto& cell : *cells) {
    const auto level = std::ranges::find(levelIds, cell->LoyaltyLevelId);
    const auto slot = static_cast<std::size_t>(level - levelIds.begin());
    // A cell of an unknown level gets a slot behind the others: with the ids 10, 20 and 30, one
    // for 40 lands in slot 3. Ids and slots must grow together, or later lookups would point at
    // the wrong slot.
    if (slot == slots.size()) {
      levelIds.push_back(cell->LoyaltyLevelId);
      slots.emplace_back();
    }
    // When two cells name the same level, the later one stays.
    slots[slot] = cell;
  }
  return MakeList(std::move(slots));
}

}  // namespace

void LoyaltyManager::UpdateLoyaltyLevel(std::int32_t position, std::int64_t points) {
  if (position < 0 || points < 0) return;
  LoyaltyProgress next;
  next.LoyaltyLevelPosition = position;
  next.LoyaltyPoints = points;
  // Only positions count, not points: from 1 to 2 is a step up, and 2 again is neither up nor
  // down.
  if (userLevel_) {
    next.HasLevelledUp = userLevel_->LoyaltyLevelPosition < position;
    next.HasLevelledDown = userLevel_->LoyaltyLevelPosition > position;
  }
  const auto progress = Placed(next);
  // Stored before the event, so that a listener who asks for UserLevel gets the new one.
  userLevel_ = progress;
  LoyaltyLevelUpdated.Raise(progress);
}

void LoyaltyManager::UpdateLoyaltyMetaData(bool isEnabled, const List<Ref<ILoyaltyLevel>>& levels,
                                           const List<Ref<ILoyaltyBonus>>& bonusTable) {
  // Taken over even when the table below is refused.
  isEnabled_ = isEnabled;
  if (levels->empty()) return;

  std::vector sorted(*levels);
  std::ranges::stable_sort(sorted, {}, [](const auto& level) { return level->PointsToUnlock; });
  std::vector<std::int64_t> ids;
  for (const auto& level : sorted) {
    if (std::ranges::find(ids, level->Id) != ids.end()) {
      return Log::Warn("LoyaltyManager", "Two loyalty levels have the id {0}; the old table stays",
                       level->Id);
    }
    ids.push_back(level->Id);
  }

  std::vector<Ref<ILoyaltyBonus>> benefits;
  for (const auto& benefit : *bonusTable) {
    // A copy, so that the caller's benefit keeps its own cells.
    const auto arranged = MakeRef<DataContracts::LoyaltyBonus>(*benefit);
    arranged->Cells = Arrange(benefit->Cells, ids);
    benefits.push_back(arranged);
  }
  levels_ = MakeList(std::move(sorted));
  bonusTable_ = MakeList(std::move(benefits));
  // Level and percentage are worked out again from the new table; points and step flags stay, and
  // no event is raised.
  if (userLevel_) userLevel_ = Placed(*userLevel_);
}

Ref<ILoyaltyProgress> LoyaltyManager::Placed(LoyaltyProgress progress) const {
  if (levels_) {
    const auto position = static_cast<std::size_t>(progress.LoyaltyLevelPosition);
    // Can't wrap below zero, because an empty list of levels is never stored.
    const std::size_t last = levels_->size() - 1;
    progress.LoyaltyLevel = levels_->at(std::min(position, last));
    progress.PercentComplete = 1;
    // With levels at 1000 and 5000 points, 3000 gives 2000 / 4000 = 0.5. The result isn't limited:
    // 600 gives -0.1 and 9000 gives 2. On the last level, or behind it, it stays 1.
    if (position < last) {
      const auto from = static_cast<double>(progress.LoyaltyLevel->PointsToUnlock);
      const auto to = static_cast<double>(levels_->at(position + 1)->PointsToUnlock);
      const auto points = static_cast<double>(progress.LoyaltyPoints);
      progress.PercentComplete = static_cast<float>((points - from) / (to - from));
    }
  }
  return MakeRef<LoyaltyProgress>(std::move(progress));
}

}  // namespace Veltro
