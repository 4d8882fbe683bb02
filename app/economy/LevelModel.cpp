/*
 * Holds the levels sorted by number and answers questions about them by search. Levels arrive
 * through the router and replace the whole list, while a change of experience checks whether
 * enough of them lie ahead and asks the backend for more if not. Such a question returns nothing
 * here, as its answer is simply the next list to arrive. Experience that comes before the session
 * has started is looked at again when it starts.
 */
#include "app/economy/LevelModel.h"

#include <algorithm>
#include <stdexcept>

#include "app/economy/IUserModel.h"
#include "backend/api/IEbrixService.h"
#include "backend/api/RequestRecords.h"
#include "backend/routing/DataRouterService.h"
#include "contracts/session/InitData.h"
#include "platform/context/IVeltroContext.h"

namespace Veltro {
namespace {

std::int64_t NumberOf(const Ref<ILevel>& level) { return level->Number; }

}  // namespace

void LevelModel::Initialize() {
  Get<IUserModel>()->UserExperience().OnChange.Add(this, &LevelModel::OnExperience);
  VeltroContext()->Router()->Subscribe<Sequence<ILevel>>(this, &LevelModel::TakeLevels);
  VeltroContext()->Router()->Subscribe<IInitData>(this, &LevelModel::OnSession);
}

void LevelModel::TakeLevels(const List<Ref<ILevel>>& levels) {
  std::vector<Ref<ILevel>> sorted(*levels);
  // The searches below need this order. Levels with equal numbers stay as they came, so
  // TryGetLevel finds the first of them.
  std::ranges::stable_sort(sorted, {}, NumberOf);
  levels_ = MakeList(std::move(sorted));
}

void LevelModel::OnExperience(const Ref<IPlayerExperience>& experience) {
  if (!hasSession_ || !experience) return;
  // With levels 1 to 8, a player at 3 needs 8 and nothing happens, but at 4 the missing 9 is asked
  // for. Each further change asks again until the levels have come.
  if (!HasLevel(std::int64_t{experience->Level} + LevelBuffer)) RequestLevels();
}

// Everybody has got their parts of it by now.
void LevelModel::OnSession(const Ref<IInitData>&) {
  // Must be set first, or OnExperience would return at once.
  hasSession_ = true;
  OnExperience(Get<IUserModel>()->UserExperience().Value());
}

// The answer comes through the router.
void LevelModel::RequestLevels() {
  const auto request = MakeRef<GameUpdateRequest>();
  request->Levels = true;
  VeltroContext()->Ebrix()->GameUpdateCall(request);
}

std::vector<Ref<ILevel>> LevelModel::GetLevels(std::int64_t startLevelNumber,
                                               std::int64_t endLevelNumber) const {
  if (levels_->empty()) throw std::out_of_range("No level is known yet");
  const auto first = std::ranges::lower_bound(*levels_, startLevelNumber, {}, NumberOf);
  const auto end = std::ranges::upper_bound(*levels_, endLevelNumber, {}, NumberOf);
  // A reversed range can put first behind end: from 6 to 2 among 2, 3, 5, 6 gives the positions 3
  // and 1, which make no valid vector.
  return first < end ? std::vector(first, end) : std::vector<Ref<ILevel>>();
}

Ref<ILevel> LevelModel::TryGetLevel(std::int64_t levelNumber) const {
  // In a gap the search stops at the next higher level, for example at 5 when 4 is missing, so the
  // number has to be compared as well.
  const auto found = std::ranges::lower_bound(*levels_, levelNumber, {}, NumberOf);
  return found != levels_->end() && (*found)->Number == levelNumber ? *found : nullptr;
}

bool LevelModel::HasLevel(std::int64_t levelNumber) const {
  // Compares the two ends alone, so a gap between them counts as known. The check for an empty
  // list comes first because MinLevel would throw.
  return !levels_->empty() && MinLevel()->Number <= levelNumber && levelNumber <= MaxLevel()->Number;
}

Ref<ILevel> LevelModel::GetLevel(std::int64_t levelNumber) const {
  if (const auto level = TryGetLevel(levelNumber)) return level;
  throw std::out_of_range(Format("Level {0} is unknown", levelNumber));
}

bool LevelModel::HasLevelWithExperience(std::int64_t experience) const {
  return !levels_->empty() && MinLevel()->Xp <= experience && experience <= MaxLevel()->Xp;
}

}  // namespace Veltro
