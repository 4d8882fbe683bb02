/*
 * Deals with a pending level-up. Changed bet limits are applied first; then Handle either takes
 * the turn, if the level wants a popup, or collects the bonus quietly and returns false. The quiet
 * way ends in FinishLevelUp, which runs when the bonus has been collected, shows the new coins and
 * queues a notification.
 */
#include "framework/app/popups/LevelUpHandler.h"

#include "app/economy/IBonusModel.h"
#include "app/economy/ILevelModel.h"
#include "app/economy/ILevelUpModel.h"
#include "app/economy/IUserModel.h"
#include "app/economy/IWalletModel.h"
#include "framework/app/popups/Notifications.h"
#include "games/catalogue/IBetConfiguration.h"
#include "games/kit/game/IPavexGame.h"
#include "games/kit/host/IPavexModel.h"

namespace Veltro {
namespace {

void FinishLevelUp(IModelLocator& models) {
  // Without a current game this leaves before Collect, so the level-up stays as it is.
  if (!models.Get<IPavexModel>()->CurrentGame()) return;
  const auto levelUp = models.Get<ILevelUpModel>();
  const bool isNews = levelUp->IsPending();  // else a popup has told of it meanwhile
  const auto notification = MakeRef<const LevelUpNotification>(levelUp->Reward());
  levelUp->Collect();  // ends what the reward tells of
  models.Get<IWalletModel>()->ShowNewCoins(notification->Reward.Coins);
  if (isNews) models.Get<INotificationsModel>()->Queue(notification);
}

}  // namespace

bool LevelUpHandler::Handle() {
  const auto levelUp = Get<ILevelUpModel>();
  if (!levelUp->IsPending()) return false;
  if (levelUp->Reward().HasUnlockedBet) ChangeBetLevels();

  const auto level = Get<ILevelModel>()->TryGetLevel(levelUp->CurrentLevel());
  // A level that isn't found is treated like one that wants no popup.
  if (level && level->ShouldShowLevelUpPopUp) return TakeTurn();
  CollectQuietly();
  return false;
}

void LevelUpHandler::ChangeBetLevels() const {
  const auto bet = Get<IPavexModel>()->CurrentBet();
  // Both limits are read before ChangeLevel, so that the game hears only of one that moved. If
  // they go from 1 and 10 to 1 and 12, only ChangeMaximumBetLevel is called, with 12.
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

void LevelUpHandler::CollectQuietly() const {
  const auto levelUp = Get<ILevelUpModel>();
  // The bonus has been asked for already and the answer is still out, so a second Handle must not
  // ask again.
  if (levelUp->Collection) return;
  // The listener holds it, and goes with the answer or when a restart forgets the question.
  const auto collection = MakeRef<Tracked>();
  levelUp->Collection = collection.Get();
  Get<IBonusModel>()
      ->Collect(BonusType::LevelUpBonus)
      ->Then(&dynamic_cast<Tracked&>(*levelUp),
             [collection, &models = ModelLocator()] { FinishLevelUp(models); });
}

}  // namespace Veltro
