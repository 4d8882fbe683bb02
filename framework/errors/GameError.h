/*
 * Gives failures of games and bets a class of their own, with shared instances that can be posted
 * directly or copied with a callback.
 */
#pragma once

#include "framework/errors/Error.h"

namespace Veltro {

// Of games and their bets.
class GameError : public Error {
 public:
  using Error::Error;
  // WithCallBack copies through this, so the copy can still be recognized as a GameError by a
  // dynamic cast.
  Ref<Error> Clone() const override { return CloneAs<GameError>(); }

  // These keep the defaults: the generic title, dismissable, no group and priority 500. Without a
  // group, two different ones can wait in the queue together, while the same one posted twice is
  // queued once.
  static inline const Ref<const Error> SelectGameFailed = MakeRef<GameError>("ERROR_GAME_SELECT_FAILED");
  static inline const Ref<const Error> PlaceBetFailed = MakeRef<GameError>("ERROR_GAME_PLACE_BET_FAILED");
  static inline const Ref<const Error> SettleBetFailed = MakeRef<GameError>("ERROR_GAME_SETTLE_BET_FAILED");
  static inline const Ref<const Error> TriggerJackpotFailed =
      MakeRef<GameError>("ERROR_GAME_TRIGGER_JACKPOT_FAILED");
  static inline const Ref<const Error> CollectJackpotFailed =
      MakeRef<GameError>("ERROR_GAME_COLLECT_JACKPOT_FAILED");
  static inline const Ref<const Error> LoadFailed = MakeRef<GameError>("ERROR_GAME_LOAD_FAILED");
  static inline const Ref<const Error> InvalidBalance = MakeRef<GameError>("ERROR_GAME_BALANCE_INVALID");
  static inline const Ref<const Error> RestartGameFailed = MakeRef<GameError>("ERROR_GAME_RESTART_FAILED");
  static inline const Ref<const Error> UnhandledGameError = MakeRef<GameError>("ERROR_GAME_UNHANDLED");
  static inline const Ref<const Error> GameDoesntExist = MakeRef<GameError>("ERROR_GAME_DOESNT_EXIST");
  static inline const Ref<const Error> GameNotConfiguredCorrectly =
      MakeRef<GameError>("ERROR_GAME_NOT_CONFIGURED_CORRECTLY");
  static inline const Ref<const Error> ProviderNotConfiguredCorrectly =
      MakeRef<GameError>("ERROR_PROVIDER_NOT_CONFIGURED_CORRECTLY");
  // Its key doesn't begin with ERROR_ as the others here do, so a search by that prefix misses it.
  static inline const Ref<const Error> MultiTierJackpotLoadFailed =
      MakeRef<GameError>("MULTITIER_JACKPOT_LOAD_FAILED");
};

}  // namespace Veltro
