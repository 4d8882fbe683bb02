#pragma once

#include "contracts/rewards/Award.h"

namespace Veltro {

// Answers the collection of a prize.
struct PrizeCollectResponse : IJsonReadable {
  Ref<IAward> Award;

  void Read(const JsonValue& json) override;
};
using IPrizeCollectResponse = const PrizeCollectResponse;

}  // namespace Veltro
