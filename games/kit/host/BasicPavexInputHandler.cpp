/*
 * Passes the touch of the frame, if there is one, to the game model.
 */
#include "games/kit/host/BasicPavexInputHandler.h"

#include "base/Classes.h"
#include "games/kit/game/IPavexGame.h"
#include "games/kit/host/IPavexModel.h"
#include "games/kit/native/PavexTouch.h"

namespace Veltro {

DESCRIBE(BasicPavexInputHandler, (ModelLocatorBehaviour), ())

bool BasicPavexInputHandler::IsHalden() const {
  // Before the first ProcessInput the model is not yet looked up, and the answer is false.
  const auto game = pavexModel_ ? pavexModel_->CurrentGame() : nullptr;
  return game && game->GameVersion() == PavexVersion::Halden;
}

void BasicPavexInputHandler::ProcessInput() {
  // Looked up before IsHalden is asked, which needs the model to find the game's version.
  if (!pavexModel_) pavexModel_ = Get<IPavexModel>();
  if (const auto touch = PavexTouch::OfThisFrame(IsHalden())) pavexModel_->ProcessInput(*touch);
}

}  // namespace Veltro
