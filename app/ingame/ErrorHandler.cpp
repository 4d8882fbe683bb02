/*
 * Pairs the kit's errors with those shown to the player, and handles a reported error by looking
 * up its code, posting the match or else calling the fallback.
 */
#include "app/ingame/ErrorHandler.h"

#include "framework/errors/GameError.h"
#include "games/kit/native/PavexError.h"

namespace Veltro {

const std::vector<KitError>& KitErrors() {
  // Built on the first call and kept from then on, so the returned reference stays valid for
  // callers.
  static const std::vector<KitError> errors = {
      {PavexError::LoadingError, GameError::LoadFailed},
      {PavexError::GenericError, GameError::UnhandledGameError},
      {PavexError::RestartGameError, GameError::RestartGameFailed},
      {PavexError::RenderError, GameError::UnhandledGameError},
      {PavexError::InvalidBalanceError, GameError::InvalidBalance},
      {PavexError::InvalidConfiguration, GameError::LoadFailed},
      {PavexError::TriggerJackpotFailed, GameError::TriggerJackpotFailed},
      {PavexError::CollectJackpotFailed, GameError::CollectJackpotFailed},
      {PavexError::InternalPavexError, GameError::UnhandledGameError},
      {PavexError::PlaceBetFailed, GameError::PlaceBetFailed},
      {PavexError::SettleBetFailed, GameError::SettleBetFailed}};
  return errors;
}

void ErrorHandler::ProcessError(const Ref<IErrorPayload>& errorPayload) const {
  // Just the code is looked up. Without a match and without a callback, nothing happens.
  if (const auto error = handledErrors_.ProcessException(errorPayload->Code)) {
    errorModel_->Post(error);
  } else if (unhandledErrorCallback_) {
    unhandledErrorCallback_();
  }
}

}  // namespace Veltro
