/*
 * Tells how far the player has advanced since the last collection, by two marks: the level
 * collected up to and the level reached. Experience moves the second, collecting moves the first
 * up to it, and the reward is worked out from both whenever it is asked for. Another user sets
 * both to 0, which makes the next level reported a new starting point. The start of a session also
 * collects a level-up bonus that still waits at the backend.
 */
#include "app/economy/LevelUpModel.h"

#include "app/economy/IBonusModel.h"
#include "app/economy/ILevelModel.h"
#include "app/economy/IUserModel.h"
#include "app/economy/IWalletModel.h"
#include "backend/routing/DataRouterService.h"
#include "backend/routing/IUserService.h"
#include "contracts/session/InitData.h"
#include "games/catalogue/BetConfiguration.h"
#include "games/catalogue/IGameSession.h"
#include "games/kit/host/IPavexModel.h"
#include "platform/context/IVeltroContext.h"

namespace Veltro {

void LevelUpModel::Initialize() {
  // The listener is called at once as well, so a level known before this model becomes the
  // starting point.
  Get<IUserModel>()->UserExperience().AddListenerAndCallIt(this, &LevelUpModel::OnExperience);
  VeltroContext()->User()->UserChanged.Add(this, &LevelUpModel::OnUserChanged);
  VeltroContext()->Router()->Subscribe<IInitData>(this, &LevelUpModel::OnInitData);
}

void LevelUpModel::OnExperience(const Ref<IPlayerExperience>& experience) {
  if (!experience) return;
  // Has to be worked out before the next line overwrites the old level.
  const bool isLevelDown = experience->Level < currentLevel_;
  currentLevel_ = experience->Level;
  // 0 means that no level was seen yet. A first level of 7 sets both marks to 7, then 10 leaves 8
  // to 10 pending, and a fall to 9 sets both to 9.
  if (isLevelDown || previousLevel_ == 0) previousLevel_ = currentLevel_;
}

// A restart forgets which levels weren't collected yet. Their coins wait at the backend.
void LevelUpModel::OnInitData(const Ref<IInitData>&) {
  const auto bonuses = Get<IBonusModel>();
  const auto waiting = bonuses->TryGetBonus(BonusType::LevelUpBonus);
  if (!waiting || waiting->Amount <= 0 || waiting->IsCollected) return;
  // The wallet shows the coins only after the collection has succeeded.
  bonuses->Collect(BonusType::LevelUpBonus)->Then(this, [this] { Get<IWalletModel>()->ShowNewCoins(); });
}

void LevelUpModel::ForceLevelUpdate() {
  // Without known experience both marks stay as they are.
  if (const auto experience = Get<IUserModel>()->UserExperience().Value()) {
    previousLevel_ = currentLevel_ = experience->Level;
  }
}

CumulativeLevelUpReward LevelUpModel::Reward() const {
  return {.Level = currentLevel_,
          .LevelsAdvanced = currentLevel_ - previousLevel_,
          .Coins = RewardAmount(),
          .HasUnlockedBet = HasUnlockedBet(),
          .UnlockedGames = nullptr};
}

std::int64_t LevelUpModel::RewardAmount() const {
  const auto levels = Get<ILevelModel>();
  // GetLevels throws on an empty list, so this case must be caught first.
  if (levels->GetLevelsAsReadOnly()->empty()) return 0;
  std::int64_t coins = 0;
  // The level of the first mark is already collected, hence the + 1. From 7 to 10 the rewards of
  // 8, 9 and 10 are added. With both marks at 10 the range is 11 to 10, which is empty and gives
  // 0.
  for (const auto& level : levels->GetLevels(std::int64_t{previousLevel_} + 1, currentLevel_)) {
    coins += level->Reward;
  }
  return coins;
}

bool LevelUpModel::HasUnlockedBet() const {
  const auto session = Get<IPavexModel>()->CurrentGameSession();
  if (!session) return false;
  const auto highestBet = [&](std::int32_t level) {
    // Both calls differ in the level alone, so a higher result for the current level comes from
    // the levels gained.
    return BetConfiguration(session->Game(), level, 1000).MaxBetLevel();
  };
  return highestBet(previousLevel_) < highestBet(currentLevel_);
}

}  // namespace Veltro
