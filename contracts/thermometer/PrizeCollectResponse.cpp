/*
 * Reads the prize collected, leaving Award null where the key is absent or null.
 */
#include "contracts/thermometer/PrizeCollectResponse.h"

namespace Veltro {

void PrizeCollectResponse::Read(const JsonValue& json) {
  const auto award = json.Find("award");
  if (award && !award->IsNull()) Award = Veltro::Award::Create(*award);
}

}  // namespace Veltro
