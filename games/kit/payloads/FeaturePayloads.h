#pragma once

#include "games/kit/payloads/RoundPayloads.h"

namespace Veltro {

// What happens inside a round, such as free spins.

struct FeatureTotalWinChangedPayload : SignedPayload {
  std::int32_t FeatureWinChangedCount = 0;
  std::int64_t Wager = 0;
  std::int64_t Win = 0;
  // Without a value no sum is known, which is not the same as a sum of 0.
  std::optional<std::int64_t> AccumulatedWin;
  // Null until it is set, so it has to be checked before use.
  Ref<IMissionResultsPayload> MissionResults;
  Text FeatureName;
};
using IFeatureTotalWinChangedPayload = const FeatureTotalWinChangedPayload;
std::string ToText(const FeatureTotalWinChangedPayload& payload);

struct FeatureStartedPayload : EmptyPayload {};
using IFeatureStartedPayload = const FeatureStartedPayload;

struct FeatureEndedPayload : EmptyPayload {};
using IFeatureEndedPayload = const FeatureEndedPayload;

struct InformBigWinPayload : EmptyPayload {};
using IInformBigWinPayload = const InformBigWinPayload;

struct InvokeServicePayload : EmptyPayload {};
using IInvokeServicePayload = const InvokeServicePayload;

struct NotifyWinSnapAvailablePayload : EmptyPayload {};
using INotifyWinSnapAvailablePayload = const NotifyWinSnapAvailablePayload;

// The rules are shown, or no longer.
struct NotifyGameRulesActivePayload {
  bool Active = false;
};
using INotifyGameRulesActivePayload = const NotifyGameRulesActivePayload;
std::string ToText(const NotifyGameRulesActivePayload& payload);

}  // namespace Veltro
