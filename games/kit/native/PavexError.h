/*
 * Gives each error of the lobby's side a number and one shared record of number, text and fatal
 * flag. The flag follows a pattern: commands that come at the wrong moment (5001 and 5003 to 5006)
 * and RecoveryFailed are not fatal, the others are. PavexEvents reads the same flag on the errors
 * that a game tells, to choose between Error and Warning.
 */
#pragma once

#include "base/Ref.h"
#include "games/kit/native/ErrorPayload.h"

namespace Veltro {

struct PavexErrorCodes {
  // Unscoped within a struct, so the names need its prefix while the values turn into plain
  // integers without a cast. Each number is written out, so a line put between two others shifts
  // none. 5015 and 5016 are not taken here.
  enum : std::int32_t {
    HandShakeTimeoutError = 4003,
    LoadingError = 5000,
    GameAlreadySpinning = 5001,
    GenericError = 5002,
    EnableDuringSpin = 5003,
    DisableDuringSpin = 5004,
    GameAlreadyCreated = 5005,
    GameNotStarted = 5006,
    RestartGameError = 5007,
    RenderError = 5008,
    InvalidBalanceError = 5009,
    RecoveryFailedFatal = 5010,
    RecoveryFailed = 5011,
    InvalidConfiguration = 5012,
    TriggerJackpotFailed = 5013,
    CollectJackpotFailed = 5014,
    InternalPavexError = 5017,
    PlaceBetFailed = 5018,
    SettleBetFailed = 5019
  };
};

// The errors that the lobby's side reports. Whoever handles them may know them by record.
class PavexError {
  using Codes = PavexErrorCodes;

 public:
  // Inline static makes one record for all the files that include this header. Knowing an error by
  // record rests on that: a second MakeRef with the same values would be another record.
  static inline const Ref<IErrorPayload> LoadingError =
      MakeRef<IErrorPayload>(Codes::LoadingError, "Loading Error", true);
  static inline const Ref<IErrorPayload> GameAlreadySpinning =
      MakeRef<IErrorPayload>(Codes::GameAlreadySpinning, "Game is already spinning", false);
  static inline const Ref<IErrorPayload> GenericError =
      MakeRef<IErrorPayload>(Codes::GenericError, "Generic Error", true);
  static inline const Ref<IErrorPayload> EnableDuringSpin =
      MakeRef<IErrorPayload>(Codes::EnableDuringSpin, "Attempt to enable game during spin", false);
  static inline const Ref<IErrorPayload> DisableDuringSpin =
      MakeRef<IErrorPayload>(Codes::DisableDuringSpin, "Attempt to disable game during spin", false);
  static inline const Ref<IErrorPayload> GameAlreadyCreated =
      MakeRef<IErrorPayload>(Codes::GameAlreadyCreated, "Game has already been created", false);
  static inline const Ref<IErrorPayload> GameNotStarted =
      MakeRef<IErrorPayload>(Codes::GameNotStarted, "Game has not been started", false);
  static inline const Ref<IErrorPayload> RestartGameError =
      MakeRef<IErrorPayload>(Codes::RestartGameError, "Game failed to restart", true);
  static inline const Ref<IErrorPayload> RenderError =
      MakeRef<IErrorPayload>(Codes::RenderError, "Render failed with an exception", true);
  static inline const Ref<IErrorPayload> InvalidBalanceError =
      MakeRef<IErrorPayload>(Codes::InvalidBalanceError, "Balance set to a negative number", true);
  // This and the next are a pair: 5010 is fatal, 5011 is not.
  static inline const Ref<IErrorPayload> RecoveryFailedFatal =
      MakeRef<IErrorPayload>(Codes::RecoveryFailedFatal, "Recovery failed fatally", true);
  static inline const Ref<IErrorPayload> RecoveryFailed =
      MakeRef<IErrorPayload>(Codes::RecoveryFailed, "Recovery failed", false);
  static inline const Ref<IErrorPayload> InvalidConfiguration =
      MakeRef<IErrorPayload>(Codes::InvalidConfiguration, "Invalid Configuration", true);
  static inline const Ref<IErrorPayload> TriggerJackpotFailed =
      MakeRef<IErrorPayload>(Codes::TriggerJackpotFailed, "Trigger Jackpot Failed", true);
  static inline const Ref<IErrorPayload> CollectJackpotFailed =
      MakeRef<IErrorPayload>(Codes::CollectJackpotFailed, "Collect Jackpot Failed", true);
  static inline const Ref<IErrorPayload> InternalPavexError =
      MakeRef<IErrorPayload>(Codes::InternalPavexError, "An error occurred inside Pavex", true);
  static inline const Ref<IErrorPayload> PlaceBetFailed =
      MakeRef<IErrorPayload>(Codes::PlaceBetFailed, "Place Bet Failed", true);
  static inline const Ref<IErrorPayload> SettleBetFailed =
      MakeRef<IErrorPayload>(Codes::SettleBetFailed, "Settle Bet Failed", true);
  // The one number outside the 5000s, so a check for 5000 and above misses it.
  static inline const Ref<IErrorPayload> HandShakerTimeoutError =
      MakeRef<IErrorPayload>(Codes::HandShakeTimeoutError, "Hand Shake Timeout", true);
};

}  // namespace Veltro
