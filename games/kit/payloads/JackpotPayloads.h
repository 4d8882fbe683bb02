#pragma once

#include "games/kit/payloads/RoundPayloads.h"

namespace Veltro {

// What games tell of their jackpots. The kit counts tiers from 1, the lobby from 0.

struct JackpotTriggeredPayload : SignedPayload {
  std::uint32_t TierPosition = 0;
  std::int64_t Wager = 0;
  std::optional<std::int64_t> Bonus;
  std::optional<std::uint32_t> Multiplier;
};
using IJackpotTriggeredPayload = const JackpotTriggeredPayload;
std::string ToText(const JackpotTriggeredPayload& payload);

struct CollectJackpotWinPayload : SignedPayload {
  std::uint32_t WinId = 0;
};
using ICollectJackpotWinPayload = const CollectJackpotWinPayload;
std::string ToText(const CollectJackpotWinPayload& payload);

struct JackpotOnDemandPayload : SignedPayload {
  std::int64_t Wager = 0;
  List<std::int64_t> Increments;
};
using IJackpotOnDemandPayload = const JackpotOnDemandPayload;
std::string ToText(const JackpotOnDemandPayload& payload);

// What games are told, with a value for each tier.

struct JackpotUpdatePayload {
  List<std::int64_t> Values;
  List<std::int64_t> TickerValues;
  List<std::int64_t> TickingIntervals;  // until the next update
};
using IJackpotUpdatePayload = const JackpotUpdatePayload;
std::string ToText(const JackpotUpdatePayload& payload);

struct JackpotWinPayload {
  std::int32_t WinId = 0;
  std::int32_t TierPosition = 0;
  std::int64_t WinAmount = 0;
};
using IJackpotWinPayload = const JackpotWinPayload;
std::string ToText(const JackpotWinPayload& payload);

}  // namespace Veltro
