/*
 * Carries out the two engine calls that need more than a plain publish: ending a game and asking a
 * question.
 */
#include "games/kit/game/PavexMethods.h"

#include "lumen/device/Screen.h"
#include "lumen/drawing/Painter.h"

namespace Veltro {

void PavexMethods::DestroyGame() const {
  Publish(PavexMethod::DestroyGame);
  // There may be no painter; then nothing is discarded.
  if (Lumen::Painter* painter = Lumen::Screen::Painter()) painter->DiscardState();
}

bool PavexMethods::Ask(const PavexMethod& method, const std::function<Text()>& parameters) const {
  try {
    // The payload is built inside the try, so a failing translator also yields false.
    return FromJSonToBool(native_->Publish(method, parameters()));
  } catch (...) {  // an answer that can't be read is a refusal
    LogTo(logger_, "PavexMethods", Enums::LogLevel::Error, "{0} failed: {1}", method.Name, CurrentFailure());
    return false;
  }
}

}  // namespace Veltro
