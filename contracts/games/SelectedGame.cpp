/*
 * Fills the records of a starting game from JSON: how its server is reached, which session it runs
 * in and what came back for its recovery log. The selected game reads its error part from the
 * outer object and the rest from a nested one, passing the provider, assets and engine data on to
 * readers of their own types. The two dates of the log go through a helper that turns UTC into
 * device time.
 */
#include "contracts/games/SelectedGame.h"

#include "base/Clock.h"
#include "base/Format.h"
#include "contracts/games/Assets.h"
#include "contracts/games/Provider.h"

namespace Veltro {
namespace {

// A date marked as UTC is moved by the clock's offset for that very date: at two hours ahead,
// 12:00 becomes 14:00. One without the mark is kept as written. A missing key leaves the field
// alone, and a text that cannot be parsed throws.
void LocalDate(const JsonValue& json, std::string_view key, DateTime& field) {
  const auto value = json.Find(key);
  if (!value) return;
  bool isUtc = false;
  const auto date = DateTime::Parse(value->AsString(), &isUtc);
  if (!date) throw JsonException(Format("\"{0}\" is no date", key));
  field = isUtc ? *date + Clock::Current().UtcOffset(*date) : *date;
}

}  // namespace

void DataContracts::PavexConfiguration::Read(const JsonValue& json) {
  Required(json, "full_logging_enabled", FullLoggingEnabled);
  Required(json, "place_bet_url", PlaceBetUrl);
  Required(json, "settle_bet_url", SettleBetUrl);
  ProcessSpinUrl = "";
  Optional(json, "process_spin_url", ProcessSpinUrl);
  NonNull(json, "jackpot_value_modifier_enabled", JackpotValueModifierEnabled);
  NonNull(json, "jackpot_value_modifer", JackpotValueModifer);
  Optional(json, "feature_win_url", FeatureWinUrl);
  Optional(json, "pavex_recovery_log_enabled", PavexRecoveryLogEnabled);
  Optional(json, "pavex_recovery_log_url", PavexRecoveryLogUrl);
}

void PavexRecoveryLogResponse::Read(const JsonValue& json) {
  Optional(json, "id", Id);
  Optional(json, "game_account_id", GameAccountId);
  Optional(json, "game_name", GameName);
  Optional(json, "log_file_path", LogFilePath);
  LocalDate(json, "created_at", CreatedAt);
  LocalDate(json, "updated_at", UpdatedAt);
  Optional(json, "platform_account_id", PlatformAccountId);
  Optional(json, "client_id", ClientId);
  Optional(json, "version_id", VersionId);
}

void HaldenData::Read(const JsonValue& json) {
  NonNull(json, "halden_url", HaldenUrl);
  NonNull(json, "server_host", ServerHost);
  NonNull(json, "platform_account_id", PlatformAccountId);
  NonNull(json, "game_id", GameId);
  NonNull(json, "game_session_id", GameSessionId);
  NonNull(json, "variation", Variation);
}

void SelectedGameConfiguration::Read(const JsonValue& json) {
  // The base reads from the outer object, beside "game_configuration" and not inside it.
  ErrorableData::Read(json);
  // If the key is missing, a default value takes its place, so the reads below need no check of
  // their own.
  const JsonValue game = json.Find("game_configuration").value_or(JsonValue());
  NonNull(game, "id", Id);
  NonNull(game, "game_id", GameId);
  NonNull(game, "swf_root", SwfRoot);
  NonNull(game, "swf_file", SwfFile);
  NonNull(game, "game_session", GameSession);
  NonNull(game, "game_session_token", GameSessionToken);
  NonNull(game, "loading_assets", LoadingAssets);
  NonNull(game, "width", Width);
  NonNull(game, "height", Height);
  NonNull(game, "line_options", LineOptions);
  NonNull(game, "rtp_variant", RtpVariant);
  // A number, not to be confused with the text in "game_session_token".
  NonNull(game, "token", Token);
  NonNull(game, "recovery_retries", RecoveryRetries);
  Nested<DataContracts::Provider>(game, "provider", Provider, Absent::AlsoNull);
  NonNull(game, "apply_recover", ApplyRecover);
  EachItem<CommonAsset>(game, "required_assets", RequiredAssets, Absent::AlsoNoArray);
  // The type has to be qualified, because inside this method the plain name HaldenData means the
  // field.
  Nested<Veltro::HaldenData>(game, "halden_data", HaldenData, Absent::AlsoNull);
}

}  // namespace Veltro
