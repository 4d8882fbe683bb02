/*
 * Turns a game's JSON answer into a bool, with its "r" member as the verdict.
 */
#include "games/kit/payloads/PayloadJson.h"

namespace Veltro {

bool FromJSonToBool(const Text& answer) {
  if (!answer || answer->empty()) return false;
  const KeptJson json = KeptJson::Parse(*answer);
  return !json->IsNull() && (*json)["r"].AsBool();
}

}  // namespace Veltro
