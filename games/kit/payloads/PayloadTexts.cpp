/*
 * Writes payloads as one-line texts of labelled values. An overload fills a fixed pattern and
 * leaves nested parts to the overloads for their own types, so a round's text contains those of
 * its mission results and its signed part. Small helpers put a fixed phrase in place of a list or
 * part that isn't there, which keeps absent apart from empty or zero. Token, session id and
 * signature are masked in one place, the overload for the signed part.
 */
#include "games/kit/payloads/FeaturePayloads.h"
#include "games/kit/payloads/GameLifePayloads.h"
#include "games/kit/payloads/JackpotPayloads.h"

namespace Veltro {
namespace {

// The last characters are enough to tell two secrets apart.
std::string Masked(std::string_view secret) {
  constexpr std::size_t shown = 4;
  // The masking counts UTF-16 units, because overwriting single bytes could cut a multi-byte UTF-8
  // character in half.
  std::u16string text = ToUtf16(secret);
  // A text of four units or fewer is masked completely, since its tail would be the whole secret.
  // So "session" becomes "***sion", but "42" becomes "**".
  std::fill_n(text.begin(), text.size() > shown ? text.size() - shown : text.size(), u'*');
  return ToUtf8(text);
}

template <class T>
std::string ListText(const List<T>& items, std::string_view absent, std::string_view separator = ",") {
  // Only a null list gives the absent phrase. An empty one gives an empty text.
  if (!items) return std::string(absent);
  std::vector<std::string> texts;
  for (const T& item : *items) texts.push_back(ToText(item));
  return Join(texts, separator);
}

template <class T>
std::string BracketedListText(const List<T>& items, std::string_view absent) {
  // The null test is repeated here so that the absent phrase stays without brackets. An empty list
  // still gets them.
  return items ? Format("[ {0} ]", ListText(items, absent)) : std::string(absent);
}

// Narrows a payload to its signed base, so that the overload for SignedPayload is picked. Passing
// the whole payload would lead back to the overload that is just being written, without end.
const SignedPayload& SignedPart(const SignedPayload& payload) { return payload; }

// Works for whatever can be tested and dereferenced, so references to parts and optional numbers
// share it. An optional zero is present and is written as a number, not as the absent phrase.
template <class Part>
std::string PartText(const Part& part, std::string_view absent) {
  return part ? ToText(*part) : std::string(absent);
}

}  // namespace

// ---- Rounds

std::string ToText(const SignedPayload& payload) {
  // SignedWith also stores the complete message in the payload. It is left out here, as it holds
  // the same three values unmasked.
  return Format("Token: {0}, SessionID: {1}, Signature: {2}", Masked(ToText(payload.Token)),
                Masked(ToText(payload.SessionId)), Masked(ToText(payload.Signature)));
}

std::string ToText(const RoundStartedPayload& payload) {
  return Format("Wager: {0}, WagerPerLevel: {1}, {2}", payload.Wager,
                ListText(payload.WagerPerLevel, "No WagerPerLevel"), SignedPart(payload));
}

std::string ToText(const PersistentDataPayload& payload) {
  return Format("PayloadData: {0}, Updated: {1}", payload.PayloadData, payload.Updated);
}

std::string ToText(const MissionSymbolResultPayload& payload) {
  return Format(
      "IsWild: {0}, PaylinesPerCombo: ({1}), SymbolIndex: {2}, SymbolWinAmount: {3}, "
      "TotalOccurrenceCount: {4}, TotalUniqueWinningCount: {5}",
      payload.IsWild, BracketedListText(payload.PaylinesPerCombo, "No PaylinesPerCombo"), payload.SymbolIndex,
      payload.SymbolWinAmount, payload.TotalOccurrenceCount, payload.TotalUniqueWinningCount);
}

std::string ToText(const MissionResultsPayload& payload) {
  // The items of MissionSymbolResults go through the overload above, so their texts stand inside
  // these brackets with brackets of their own.
  return Format("DoHaveMissionResults: {0}, MissionSymbolResults: {1}, NumWins: {2}, PaylineCounts: {3}",
                payload.DoHaveMissionResults,
                BracketedListText(payload.MissionSymbolResults, "No MissionSymbolResults"), payload.NumWins,
                BracketedListText(payload.PaylineCounts, "No PaylineCounts"));
}

std::string ToText(const RoundEndedPayload& payload) {
  // The three parts are null for versions whose reader doesn't fill them, such as Pavex10, so the
  // phrases are ordinary output and no sign of an error.
  return Format(
      "Wager: {0}, Win: {1}, PersistentGameData: {2}, PersistentGlobalData: {3}, MissionResults: {4}, {5}",
      payload.Wager, payload.Win, PartText(payload.PersistentGameData, "No Persistent Game Data"),
      PartText(payload.PersistentGlobalData, "No Persistent Global Data"),
      PartText(payload.MissionResults, "No Mission Result Data"), SignedPart(payload));
}

std::string ToText(const PlayStartedPayload& payload) {
  return Format("AutoPlayEnabled: {0}", payload.AutoPlayEnabled);
}

std::string ToText(const StakeChangedPayload& payload) { return Format("Value: {0}", payload.Value); }

std::string ToText(const BalanceInsufficientPayload& payload) {
  return Format("Balance: {0}, Stake: {1}", payload.Balance, payload.Stake);
}

std::string ToText(const AutoPlayToggledPayload& payload) {
  // Enabled may be unset, which is not the same as false, so it is tested before it is
  // dereferenced.
  return payload.Enabled ? Format("Enabled: {0}", *payload.Enabled) : "AutoPlayToggledPayload Empty";
}

std::string ToText(const BeginUserInputStatePayload& payload) { return Format("State: {0}", payload.State); }
std::string ToText(const EndUserInputStatePayload& payload) { return Format("State: {0}", payload.State); }

// ---- Jackpots

std::string ToText(const JackpotTriggeredPayload& payload) {
  return Format("TierPosition: {0}, Wager: {1}, Bonus: {2}, Multiplier: {3}, {4}", payload.TierPosition,
                payload.Wager, PartText(payload.Bonus, "No Bonus"),
                PartText(payload.Multiplier, "No Multiplier"), SignedPart(payload));
}

std::string ToText(const CollectJackpotWinPayload& payload) {
  return Format("WinID: {0}, {1}", payload.WinId, SignedPart(payload));
}

std::string ToText(const JackpotOnDemandPayload& payload) {
  return Format("Wager: {0}, Increments: {1}, {2}", payload.Wager,
                BracketedListText(payload.Increments, "No Increments"), SignedPart(payload));
}

std::string ToText(const JackpotUpdatePayload& payload) {
  // These lists are set apart by a comma and a space, unlike the others: 100 and 200 give "100,
  // 200".
  return Format("Values: {0}, TickerValues: {1}, TickingIntervals: {2}",
                ListText(payload.Values, "<null>", ", "), ListText(payload.TickerValues, "<null>", ", "),
                ListText(payload.TickingIntervals, "<null>", ", "));
}

std::string ToText(const JackpotWinPayload& payload) {
  return Format("WinID: {0}, TierPosition: {1}, WinAmount: {2}", payload.WinId, payload.TierPosition,
                payload.WinAmount);
}

// ---- Features

std::string ToText(const FeatureTotalWinChangedPayload& payload) {
  // A null name and an empty one are treated alike, and the test for null must come first.
  const bool named = payload.FeatureName && !payload.FeatureName->empty();
  return Format(
      "FeatureWinChangedCount: {0}, Wager: {1}, Win: {2}, AccumlatedWin: {3}, MissionResults: {4}, "
      "FeatureName: {5}, {6}",
      payload.FeatureWinChangedCount, payload.Wager, payload.Win, PartText(payload.AccumulatedWin, "NULL"),
      PartText(payload.MissionResults, "No Mission Results"),
      named ? *payload.FeatureName : "Unknown Feature", SignedPart(payload));
}

std::string ToText(const NotifyGameRulesActivePayload& payload) {
  return Format("Active: {0}", payload.Active);
}

// ---- The game's life

std::string ToText(const LoadedPayload& payload) { return Format("Success: {0}", payload.Success); }
std::string ToText(const DestroyedPayload& payload) { return Format("Success: {0}", payload.Success); }
std::string ToText(const RecoveryEndedPayload& payload) { return Format("Success: {0}", payload.Success); }
std::string ToText(const LoadingProgressPayload& payload) {
  return Format("Progress: {0}", payload.Progress);
}

std::string ToText(const RecoveryStatusPayload& payload) {
  // Code keeps the number the game sent, so a status shown as unknown can still be traced.
  return Format("RecoveryStatus: {0}, Code: {1}, Data: {2}, Flags: {3}", payload.Status, payload.Code,
                payload.Data, payload.Flags);
}

std::string ToText(const ServerResponsePayload& payload) {
  // For a message without a proper body, the translator has already marked Api as malformed and
  // put the whole message into Data.
  return Format("Api: {0}, Data: {1}", payload.Api, payload.Data);
}

}  // namespace Veltro
