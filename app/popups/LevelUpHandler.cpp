/*
 * Settles a pending level-up, either by taking the turn for a popup or by collecting the bonus in
 * the background, in which case the next handler is asked. The quiet way runs from CollectQuietly
 * through the bonus model's answer to FinishLevelUp, which may start another collection for levels
 * reached in between. The Collection handle of the level-up model marks a request that is still
 * open.
 */
#include "app/popups/LevelUpHandler.h"

#include "app/economy/IBonusModel.h"
#include "app/economy/ILevelModel.h"
#include "app/economy/ILevelUpModel.h"
#include "app/economy/IUserModel.h"
#include "app/economy/IWalletModel.h"
#include "app/popups/Notifications.h"
#include "games/catalogue/IBetConfiguration.h"
#include "games/kit/game/IPavexGame.h"
#include "games/kit/host/IPavexModel.h"

namespace Veltro {
namespace {

bool HasPopup(IModelLocator& models) {
  const auto level = models.Get<ILevelModel>()->TryGetLevel(models.Get<ILevelUpModel>()->CurrentLevel());
  return level && level->ShouldShowLevelUpPopUp;
}

void CollectQuietly(IModelLocator& models);

void FinishLevelUp(IModelLocator& models, const Ref<const LevelUpNotification>& notification) {
  const bool isInGame = static_cast<bool>(models.Get<IPavexModel>()->CurrentGame());
  const auto levelUp = models.Get<ILevelUpModel>();
  // Read before Collect, which may end the pending state.
  const bool isNews = isInGame && levelUp->IsPending();  // else the player has changed
  levelUp->Collect(notification->Reward.Level);
  models.Get<IWalletModel>()->ShowNewCoins(notification->Reward.Coins);
  if (isNews) models.Get<INotificationsModel>()->Queue(notification);
  // What was reached meanwhile. A popup waits for the next run.
  if (isInGame && levelUp->IsPending() && !HasPopup(models)) CollectQuietly(models);
}

void CollectQuietly(IModelLocator& models) {
  const auto levelUp = models.Get<ILevelUpModel>();
  // The listener holds it, and goes with the answer or when a restart forgets the question.
  const auto collection = MakeRef<Tracked>();
  levelUp->Collection = collection.Get();
  // Keeps the reward as it was when asked. If it stood at level 5 and the player reaches 6 before
  // the answer, only level 5 is collected with it.
  const auto notification = MakeRef<const LevelUpNotification>(levelUp->Reward());
  models.Get<IBonusModel>()
      ->Collect(BonusType::LevelUpBonus)
      ->Then(&dynamic_cast<Tracked&>(*levelUp),
             [collection, notification, &models] { FinishLevelUp(models, notification); });
}

}  // namespace

bool LevelUpHandler::Handle() {
  const auto levelUp = Get<ILevelUpModel>();
  if (!levelUp->IsPending()) return false;
  // Comes before the checks below, so new bets open up even while a collection is running or a
  // popup is due.
  if (levelUp->Reward().HasUnlockedBet) ChangeBetLevels();

  if (levelUp->Collection) return false;  // or its coins would be told twice
  if (HasPopup(ModelLocator())) return TakeTurn();
  CollectQuietly(ModelLocator());
  return false;
}

void LevelUpHandler::ChangeBetLevels() const {
  const auto bet = Get<IPavexModel>()->CurrentBet();
  // The old limits, to be compared after ChangeLevel. If they go from 1 and 5 to 1 and 10, the
  // game is told only of the maximum 10.
  const auto minimum = bet->MinBetLevel();
  const auto maximum = bet->MaxBetLevel();
  bet->ChangeLevel(Get<IUserModel>()->UserExperience().Value()->Level);

  const auto game = Get<IPavexModel>()->CurrentGame();
  if (!game) return;
  if (bet->MinBetLevel() != minimum)
    game->ChangeMinimumBetLevel(static_cast<std::int32_t>(bet->MinBetLevel()));
  if (bet->MaxBetLevel() != maximum)
    game->ChangeMaximumBetLevel(static_cast<std::int32_t>(bet->MaxBetLevel()));
}

}  // namespace Veltro
