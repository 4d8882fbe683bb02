#include "app/economy/LevelUpModel.h"

#include "app/economy/ILevelModel.h"
#include "app/economy/IUserModel.h"
#include "backend/routing/IUserService.h"
#include "games/catalogue/BetConfiguration.h"
#include "games/catalogue/IGameSession.h"
#include "games/kit/host/IPavexModel.h"
#include "platform/context/IVeltroContext.h"

namespace Veltro {

void LevelUpModel::Initialize() {
  Get<IUserModel>()->UserExperience().AddListenerAndCallIt(this, &LevelUpModel::OnExperience);
  VeltroContext()->User()->UserChanged.Add(this, &LevelUpModel::OnUserChanged);
}

void LevelUpModel::Dispose() {
  Get<IUserModel>()->UserExperience().OnChange.Remove(this, &LevelUpModel::OnExperience);
  VeltroContext()->User()->UserChanged.Remove(this, &LevelUpModel::OnUserChanged);
}

void LevelUpModel::OnExperience(const Ref<IPlayerExperience>& experience) {
  if (!experience) return;
  const bool isLevelDown = experience->Level < currentLevel_;
  currentLevel_ = experience->Level;
  if (isLevelDown || previousLevel_ == 0) previousLevel_ = currentLevel_;
}

void LevelUpModel::ForceLevelUpdate() {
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
  if (levels->GetLevelsAsReadOnly()->empty()) return 0;
  std::int64_t coins = 0;
  for (const auto& level : levels->GetLevels(std::int64_t{previousLevel_} + 1, currentLevel_)) {
    coins += level->Reward;
  }
  return coins;
}

bool LevelUpModel::HasUnlockedBet() const {
  const auto session = Get<IPavexModel>()->CurrentGameSession();
  if (!session) return false;
  const auto highestBet = [&](std::int32_t level) {
    return BetConfiguration(session->Game(), level, 1000).MaxBetLevel();
  };
  return highestBet(previousLevel_) < highestBet(currentLevel_);
}

}  // namespace Veltro
