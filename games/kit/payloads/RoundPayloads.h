#pragma once

#include "games/kit/payloads/Payload.h"

namespace Veltro {

// An event that the backend believes, because the kit has signed it.
struct SignedPayload {
  std::int64_t Token = 0;
  Text SessionId;
  Text Signature;
  std::string OriginalJson;  // the whole event, as the signature wants it sent on
};
using ISignedPayload = const SignedPayload;
std::string ToText(const SignedPayload& payload);  // of its secrets only the last characters

struct RoundStartedPayload : SignedPayload {
  std::int64_t Wager = 0;
  List<std::int64_t> WagerPerLevel;
};
using IRoundStartedPayload = const RoundStartedPayload;
std::string ToText(const RoundStartedPayload& payload);

// What a game wants to find again the next time it starts.
struct PersistentDataPayload {
  std::string PayloadData;
  bool Updated = false;
};
using IPersistentDataPayload = const PersistentDataPayload;
std::string ToText(const PersistentDataPayload& payload);

// What one symbol of the reels did for the player's missions.
struct MissionSymbolResultPayload {
  bool IsWild = false;
  List<std::uint32_t> PaylinesPerCombo;
  std::int32_t SymbolIndex = 0;
  std::int64_t SymbolWinAmount = 0;
  std::uint32_t TotalOccurrenceCount = 0;
  std::uint32_t TotalUniqueWinningCount = 0;
};
using IMissionSymbolResultPayload = const MissionSymbolResultPayload;
std::string ToText(const MissionSymbolResultPayload& payload);

struct MissionResultsPayload {
  bool DoHaveMissionResults = false;
  List<MissionSymbolResultPayload> MissionSymbolResults;
  std::uint32_t NumWins = 0;  // winning lines
  List<std::uint32_t> PaylineCounts;
  std::string SerializedMissionResults;
};
using IMissionResultsPayload = const MissionResultsPayload;
std::string ToText(const MissionResultsPayload& payload);

struct RoundEndedPayload : SignedPayload {
  std::int64_t Wager = 0;
  std::int64_t Win = 0;
  Ref<IPersistentDataPayload> PersistentGameData;
  Ref<IPersistentDataPayload> PersistentGlobalData;  // of all games together
  Ref<IMissionResultsPayload> MissionResults;
};
using IRoundEndedPayload = const RoundEndedPayload;
std::string ToText(const RoundEndedPayload& payload);

// The player has seen how the round ended.
struct RoundPresentedPayload : EmptyPayload {};
using IRoundPresentedPayload = const RoundPresentedPayload;

struct PlayStartedPayload {
  bool AutoPlayEnabled = false;
};
using IPlayStartedPayload = const PlayStartedPayload;
std::string ToText(const PlayStartedPayload& payload);

struct PlayEndedPayload : EmptyPayload {};
using IPlayEndedPayload = const PlayEndedPayload;

struct StakeChangedPayload {
  std::int64_t Value = 0;
};
using IStakeChangedPayload = const StakeChangedPayload;
std::string ToText(const StakeChangedPayload& payload);

struct BalanceInsufficientPayload {
  double Balance = 0;
  double Stake = 0;
};
using IBalanceInsufficientPayload = const BalanceInsufficientPayload;
std::string ToText(const BalanceInsufficientPayload& payload);

struct AutoPlayToggledPayload {
  std::optional<bool> Enabled;  // absent where the game only says that it changes
};
using IAutoPlayToggledPayload = const AutoPlayToggledPayload;
std::string ToText(const AutoPlayToggledPayload& payload);

// The game waits for the player in a state of that name.
struct BeginUserInputStatePayload {
  Text State;
};
using IBeginUserInputStatePayload = const BeginUserInputStatePayload;
std::string ToText(const BeginUserInputStatePayload& payload);

struct EndUserInputStatePayload {
  Text State;
};
using IEndUserInputStatePayload = const EndUserInputStatePayload;
std::string ToText(const EndUserInputStatePayload& payload);

}  // namespace Veltro
