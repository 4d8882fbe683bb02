/*
 * Holds one table of translators per engine version and hands out the table for a given version.
 * Some rows read a game's JSON event into a payload, others write configuration, jackpot values or
 * touches as JSON for the engine. Each table after the first starts as a copy of an earlier one
 * and replaces the rows that differ, so a change to a row reaches later tables until one of them
 * replaces it again. The tables are constants built at compile time, and the readers keep no state
 * between calls.
 */
#include "games/kit/payloads/PayloadTranslators.h"

#include "games/kit/payloads/PayloadJson.h"
#include "games/kit/payloads/PayloadWriters.h"

namespace Veltro {
namespace {

template <class T>
Ref<T> Empty(const JsonValue&) {
  // The message is ignored, so nothing in it can make the reading fail. The parameter is there
  // only to fit the row of the table.
  return MakeRef<T>();
}

template <class T>
Ref<T> Success(const JsonValue& json) {
  return MakeRef<T>(json["success"].AsBool());
}

template <class T>
Ref<T> State(const JsonValue& json) {
  return MakeRef<T>(json["state"].AsText());
}

std::int64_t Wager(const JsonValue& json) { return json["wager"].AsLong(); }
std::int64_t Win(const JsonValue& json) { return json["win"].AsLong(); }

// Versions differ in the name of the session id member, so the caller passes it in. The whole
// message is kept in compact form next to the values read from it.
SignedPayload SignedWith(std::string_view sessionId, const JsonValue& json) {
  return {json["token"].AsLong(), json[sessionId].AsString(), json["signature"].AsString(), json.Compact()};
}
SignedPayload Signed(const JsonValue& json) { return SignedWith("pavex_session_id", json); }
SignedPayload SignedInPavex10(const JsonValue& json) { return SignedWith("session_id", json); }

// ---- Rounds

template <auto Sign>
Ref<IRoundStartedPayload> RoundStarted(const JsonValue& json) {
  // Sign is a template argument, not a parameter, so each instance remains a plain function of one
  // JSON value that fits into a table row.
  return MakeRef<IRoundStartedPayload>(Sign(json), Wager(json));
}

Ref<IRoundStartedPayload> RoundStartedWithLevels(const JsonValue& json) {
  // The concrete type is made here, because the list is filled in after construction. The caller
  // sees only the interface.
  const auto payload = MakeRef<RoundStartedPayload>(Signed(json), Wager(json));
  EachItemBy(json, "wager_per_level", payload->WagerPerLevel, &JsonValue::AsLong);
  return payload;
}

template <auto Sign>
Ref<IRoundEndedPayload> RoundEnded(const JsonValue& json) {
  return MakeRef<IRoundEndedPayload>(Sign(json), Wager(json), Win(json));
}

Ref<IPersistentDataPayload> PersistentData(const JsonValue& json, std::string_view key) {
  const auto data = json.Find(key);
  // There are three outcomes: null where the member is absent, an empty text marked as not
  // updated, or the new text marked as updated.
  if (!data) return nullptr;
  const bool updated = (*data)["updated"].AsBool();
  // The text is read only when it was updated, so a message may leave out "persistent_data" when
  // "updated" is false.
  return MakeRef<IPersistentDataPayload>(updated ? (*data)["persistent_data"].AsString() : "", updated);
}

Ref<RoundEndedPayload> RoundEndedWithData(const JsonValue& json) {
  // The concrete type is returned so that RoundEndedWithMissions can still add its part.
  return MakeRef<RoundEndedPayload>(Signed(json), Wager(json), Win(json),
                                    PersistentData(json, "persistent_game_data"),
                                    PersistentData(json, "persistent_global_data"));
}

MissionSymbolResultPayload MissionSymbolResult(const JsonValue& json) {
  // A symbol arrives as an array whose places differ from the order of the fields, and designated
  // initializers must follow the fields. For example, [true,3,500,2,[1,4],1] gives a wild symbol
  // with index 3, win 500, 2 occurrences, paylines 1 and 4, and a unique count of 1. One
  // unreadable payline empties that list but doesn't fail the symbol.
  return {.IsWild = json[0].AsBool(),
          .PaylinesPerCombo = ReadListOr<std::uint32_t>(json[4], EmptyList()),
          .SymbolIndex = json[1].AsInt(),
          .SymbolWinAmount = json[2].AsLong(),
          .TotalOccurrenceCount = json[3].AsUnsigned(),
          .TotalUniqueWinningCount = json[5].AsUnsigned()};
}

Ref<IMissionResultsPayload> MissionResults(const JsonValue& json) {
  const auto results = json.Find("mission_results");
  // Null tells a round without mission results from one whose results are empty. The true passed
  // below sets DoHaveMissionResults.
  if (!results) return nullptr;
  const auto payload = MakeRef<MissionResultsPayload>(true);
  EachItemBy(*results, "symbols", payload->MissionSymbolResults, MissionSymbolResult, Absent::Fails);
  // The number of wins falls back to 0 when it can't be read, while the lists on either side are
  // read with Absent::Fails.
  payload->NumWins = ReadOr(*results, "num_win_lines", 0U);
  EachItemBy(*results, "global_paylines_with_match_requirement", payload->PaylineCounts,
             &JsonValue::AsUnsigned, Absent::Fails);
  // Only the mission part is kept as text here. The signed part already holds the whole message.
  payload->SerializedMissionResults = results->Compact();
  return payload;
}

Ref<IRoundEndedPayload> RoundEndedWithMissions(const JsonValue& json) {
  const auto payload = RoundEndedWithData(json);
  payload->MissionResults = MissionResults(json);
  return payload;
}

Ref<IPlayStartedPayload> PlayStartedInHalden(const JsonValue& json) {
  const auto payload = MakeRef<PlayStartedPayload>();
  // Other versions ignore the content of this event. Here the flag is read, but it may be missing,
  // and the payload then keeps its default.
  Optional(json, "autoPlayEnabled", payload->AutoPlayEnabled);
  return payload;
}

Ref<IStakeChangedPayload> StakeChanged(const JsonValue& json) {
  return MakeRef<IStakeChangedPayload>(json["value"].AsLong());
}

Ref<IBalanceInsufficientPayload> BalanceInsufficient(const JsonValue& json) {
  return MakeRef<IBalanceInsufficientPayload>(json["balance"].AsDouble(), json["stake"].AsDouble());
}

Ref<IAutoPlayToggledPayload> AutoPlayToggled(const JsonValue& json) {
  const auto payload = MakeRef<AutoPlayToggledPayload>();
  // A missing member leaves Enabled unset, which ToText reports as an empty payload.
  Optional(json, "enabled", payload->Enabled);
  return payload;
}

// ---- Features and jackpots

Ref<FeatureTotalWinChangedPayload> FeatureTotalWin(const JsonValue& json) {
  return MakeRef<FeatureTotalWinChangedPayload>(Signed(json), json["feature_win_changed_count"].AsInt(),
                                                Wager(json), Win(json));
}

Ref<IFeatureTotalWinChangedPayload> FeatureTotalWinWithMissions(const JsonValue& json) {
  // The fields of the simpler version are read first, and the optional ones are then added to the
  // same object.
  const auto payload = FeatureTotalWin(json);
  Optional(json, "accumulated_win", payload->AccumulatedWin);
  payload->MissionResults = MissionResults(json);
  Optional(json, "feature_name", payload->FeatureName);
  return payload;
}

Ref<INotifyGameRulesActivePayload> GameRulesActive(const JsonValue& json) {
  return MakeRef<INotifyGameRulesActivePayload>(json["activeState"].AsBool());
}

std::uint32_t UnsignedOrZero(std::int64_t number) {
  // Numbers that don't fit become 0 instead of wrapping around: -1 and 4294967296 both give 0,
  // while 4294967295 is kept.
  return std::in_range<std::uint32_t>(number) ? static_cast<std::uint32_t>(number) : 0;
}

std::uint32_t TierPosition(const JsonValue& level) {
  const std::int64_t number = level.AsLong();
  // Games count levels from 1 and positions count from 0, so level 3 becomes position 2. Zero and
  // negative levels give 0, and testing before subtracting keeps the lowest 64-bit number from
  // overflowing.
  return number > 0 ? UnsignedOrZero(number - 1) : 0;
}

template <auto Sign>
Ref<IJackpotTriggeredPayload> JackpotTriggered(const JsonValue& json) {
  // The level is called "level" here but "tier_position" in JackpotTriggeredWithBonus. Both are
  // counted from 1.
  return MakeRef<IJackpotTriggeredPayload>(Sign(json), TierPosition(json["level"]), Wager(json));
}

Ref<IJackpotTriggeredPayload> JackpotTriggeredWithBonus(const JsonValue& json) {
  const auto payload =
      MakeRef<JackpotTriggeredPayload>(Signed(json), TierPosition(json["tier_position"]), Wager(json));
  // Bonus and multiplier stay unset when the game doesn't send them, so a bonus of 0 can be told
  // from none.
  Optional(json, "bonus_win", payload->Bonus);
  Optional(json, "win_multiplier", payload->Multiplier);
  return payload;
}

template <auto Sign>
Ref<ICollectJackpotWinPayload> CollectJackpotWin(const JsonValue& json) {
  // An id that is negative or too large for 32 bits becomes 0.
  return MakeRef<ICollectJackpotWinPayload>(Sign(json), UnsignedOrZero(json["winID"].AsLong()));
}

Ref<IJackpotOnDemandPayload> JackpotOnDemand(const JsonValue& json) {
  const auto payload = MakeRef<JackpotOnDemandPayload>(Signed(json), Wager(json));
  EachItemBy(json, "increments", payload->Increments, &JsonValue::AsLong, Absent::Fails);
  return payload;
}

// ---- The game's life

Ref<ILoadingProgressPayload> LoadingProgress(const JsonValue& json) {
  return MakeRef<ILoadingProgressPayload>(json["percentage"].AsFloat());
}

Ref<IErrorPayload> Error(const JsonValue& json) {
  return MakeRef<IErrorPayload>(json["code"].AsInt(), json["message"].AsText(), json["fatal"].AsBool());
}

Ref<IRecoveryStatusPayload> RecoveryProgress(const JsonValue& json) {
  const std::int32_t code = json["status"].AsInt();
  const auto status = static_cast<RecoveryStatus>(code);
  // The check relies on InvalidBlob being the lowest known status and Completed the highest. A
  // status added outside these bounds would be turned into Unknown until the check is widened. The
  // code itself is passed on unchanged.
  const bool known = status >= RecoveryStatus::InvalidBlob && status <= RecoveryStatus::Completed;
  return MakeRef<IRecoveryStatusPayload>(known ? status : RecoveryStatus::Unknown, code,
                                         json["data"].AsText(), json["flags"].AsInt());
}

Ref<IServerResponsePayload> ServerResponse(const JsonValue& json) {
  const std::string api = ReadOr<std::string>(json, "api", "missing");
  const auto data = json.Find("data");
  // Only data with a "body" is passed on alone. Otherwise the whole message goes along so that
  // nothing is lost: {"api":"spin"} gives the name "spin (malformed)", and without a readable name
  // it is "missing (malformed)".
  if (data && data->Has("body")) return MakeRef<IServerResponsePayload>(api, data->Compact());
  return MakeRef<IServerResponsePayload>(api + " (malformed)", json.Compact());
}

// ---- The versions, each a copy of the one before with some rows replaced

template <PavexVersion Version, auto Write>
constexpr auto For = [](auto& payload) { return Write(payload, Version); };

// The base of the other tables. Rows not named here, such as the one for JackpotOnDemand, keep the
// default of PayloadTranslators until a later table sets them. For ties a writer to its version,
// since a row passes no version itself.
constexpr PayloadTranslators Pavex10{
    .AutoPlayToggledPayloadTranslator = AutoPlayToggled,
    .BalanceInsufficientPayloadTranslator = BalanceInsufficient,
    .BeginUserInputStatePayloadTranslator = State<IBeginUserInputStatePayload>,
    .CollectJackpotWinPayloadTranslator = CollectJackpotWin<SignedInPavex10>,
    .DestroyedPayloadTranslator = Success<IDestroyedPayload>,
    .EndUserInputStatePayloadTranslator = State<IEndUserInputStatePayload>,
    .ErrorPayloadTranslator = Error,
    .FeatureEndedPayloadTranslator = Empty<IFeatureEndedPayload>,
    .FeatureStartedPayloadTranslator = Empty<IFeatureStartedPayload>,
    .InformBigWinPayloadTranslator = Empty<IInformBigWinPayload>,
    .InvokeServicePayloadTranslator = Empty<IInvokeServicePayload>,
    .JackpotTriggeredPayloadTranslator = JackpotTriggered<SignedInPavex10>,
    .JackpotWinPayloadTranslator = WriteJackpotWin,
    .JackpotUpdateTranslator = For<PavexVersion::Pavex10, WriteJackpotUpdate>,
    .LoadedPayloadTranslator = Success<ILoadedPayload>,
    .LoadingProgressPayloadTranslator = LoadingProgress,
    .NotifyGameRulesActivePayloadTranslator = GameRulesActive,
    .NotifyWinSnapAvailablePayloadTranslator = Empty<INotifyWinSnapAvailablePayload>,
    .PlayEndedPayloadTranslator = Empty<IPlayEndedPayload>,
    .PlayStartedPayloadTranslator = Empty<IPlayStartedPayload>,
    .RecoveryStatusPayloadTranslator = RecoveryProgress,
    .RoundEndedPayloadTranslator = RoundEnded<SignedInPavex10>,
    .RoundPresentedPayloadTranslator = Empty<IRoundPresentedPayload>,
    .RoundStartedPayloadTranslator = RoundStarted<SignedInPavex10>,
    .StakeChangedPayloadTranslator = StakeChanged,
    .PavexConfigurationTranslator = For<PavexVersion::Pavex10, WriteConfiguration>,
    .PavexAssetConfigurationTranslator = WriteAssets,
    .PavexBetConfigurationTranslator = WriteBets,
    .PavexJackpotConfigurationTranslator = For<PavexVersion::Pavex10, WriteJackpots>,
    .PavexSessionConfigurationTranslator = WriteSession,
    .PavexSoundConfigurationTranslator = WriteSound,
    .PavexTouchTranslator = For<PavexVersion::Pavex10, WriteTouch>,
};

// The lambda is called on the spot, which allows a copy to be changed row by row and still gives a
// constant.
constexpr PayloadTranslators Pavex13 = [] {
  PayloadTranslators set = Pavex10;
  set.CollectJackpotWinPayloadTranslator = CollectJackpotWin<Signed>;
  set.JackpotTriggeredPayloadTranslator = JackpotTriggeredWithBonus;
  set.JackpotUpdateTranslator = For<PavexVersion::Pavex13, WriteJackpotUpdate>;
  // The lambda only turns the result into the interface type. A function that returns the concrete
  // type can't stand in the row directly, as function pointers don't convert by their return type.
  set.RoundEndedPayloadTranslator = [](const JsonValue& json) -> Ref<IRoundEndedPayload> {
    return RoundEndedWithData(json);
  };
  set.RoundStartedPayloadTranslator = RoundStartedWithLevels;
  set.FeatureTotalWinPayloadTranslator = [](const JsonValue& json) -> Ref<IFeatureTotalWinChangedPayload> {
    return FeatureTotalWin(json);
  };
  // Pavex14 and Pavex15 don't replace this row, so their configurations are also written with
  // Pavex13 as the version.
  set.PavexConfigurationTranslator = For<PavexVersion::Pavex13, WriteConfiguration>;
  set.PavexJackpotConfigurationTranslator = For<PavexVersion::Pavex13, WriteJackpots>;
  return set;
}();

constexpr PayloadTranslators Pavex14 = [] {
  PayloadTranslators set = Pavex13;
  set.RoundEndedPayloadTranslator = RoundEndedWithMissions;
  set.FeatureTotalWinPayloadTranslator = FeatureTotalWinWithMissions;
  set.RequestExitGamePayloadTranslator = Empty<IRequestExitGamePayload>;
  return set;
}();

constexpr PayloadTranslators Pavex15 = [] {
  PayloadTranslators set = Pavex14;
  set.JackpotOnDemandPayloadTranslator = JackpotOnDemand;
  return set;
}();

// Starts from Pavex15 but goes back to the simple readers for rounds and triggered jackpots, now
// with the session id under "pavex_session_id". Rows not named here, such as the one for feature
// wins with missions, stay as in Pavex15.
constexpr PayloadTranslators Halden = [] {
  PayloadTranslators set = Pavex15;
  set.JackpotTriggeredPayloadTranslator = JackpotTriggered<Signed>;
  set.JackpotUpdateTranslator = For<PavexVersion::Halden, WriteJackpotUpdate>;
  set.PlayStartedPayloadTranslator = PlayStartedInHalden;
  set.RoundEndedPayloadTranslator = RoundEnded<Signed>;
  set.RoundStartedPayloadTranslator = RoundStarted<Signed>;
  set.ConnectionDroppedPayloadTranslator = Empty<IConnectionDroppedPayload>;
  set.ConnectionRecoveredPayloadTranslator = Empty<IConnectionRecoveredPayload>;
  set.RecoveryStartedPayloadTranslator = Empty<IRecoveryStartedPayload>;
  set.RecoveryEndedPayloadTranslator = Success<IRecoveryEndedPayload>;
  set.ServerResponsePayloadTranslator = ServerResponse;
  set.PavexConfigurationTranslator = For<PavexVersion::Halden, WriteConfiguration>;
  set.PavexJackpotConfigurationTranslator = For<PavexVersion::Halden, WriteJackpots>;
  set.PavexTouchTranslator = For<PavexVersion::Halden, WriteTouch>;
  return set;
}();

// The place in the array is the number of the enum value, so the order must follow the enum.
// Pavex15 stands twice because two versions share its table, which puts Halden at index 5.
constexpr std::array Versions{Pavex10, Pavex13, Pavex14, Pavex15, Pavex15, Halden};  // by PavexVersion

}  // namespace

IPayloadTranslators& PayloadTranslatorFactory::Get(PavexVersion pavexVersion) {
  const auto version = static_cast<std::size_t>(pavexVersion);
  // A negative value turns into a huge unsigned number, so this one comparison covers both ends of
  // the range.
  if (version >= Versions.size()) {
    throw ArgumentException(Format("pavexVersion is out of range: {0}", static_cast<int>(pavexVersion)));
  }
  // The tables live as long as the program, so callers may hold on to the reference.
  return Versions[version];
}

}  // namespace Veltro
