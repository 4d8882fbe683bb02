/*
 * Fills the server's settings from the JSON of a session start, member by member, with helpers
 * that decide how much a bad member costs. A failing Required read, or a missing record marked
 * Absent::Fails, fails the whole answer, so no session comes of it. Spare and Spared turn a
 * failure into a warning and let the reading go on; they are used for the settings of third-party
 * services. Nested records are read by their own Read methods, while the parameters of feature
 * flags come from a factory that picks the class by the type named in the JSON.
 */
#include "contracts/session/ServerConfiguration.h"

#include "contracts/bonuses/BonusConfiguration.h"
#include "contracts/games/SelectedGame.h"
#include "contracts/jackpots/JackpotTemplate.h"
#include "contracts/missions/MissionsData.h"
#include "contracts/player/Loyalty.h"
#include "contracts/registry/Sparing.h"
#include "contracts/rewards/Reward.h"
#include "contracts/session/GameUpdate.h"
#include "contracts/store/Payments.h"
#include "contracts/tournaments/Tournament.h"

namespace Veltro {
namespace {

// T is deduced from the value and becomes part of the parameter's class. Code that wants the value
// back has to cast to FeatureFlagParameterOf with exactly that type, so a change in what the
// caller passes breaks such casts.
template <class T>
Ref<IFeatureFlagParameter> CreateFeatureFlagParameter(const Text& type, const Text& name, T value) {
  const auto parameter = MakeRef<FeatureFlagParameterOf<T>>();
  parameter->Type = type;
  parameter->Name = name;
  parameter->Value = std::move(value);
  return parameter;
}

}  // namespace

void CrmConfiguration::Read(const JsonValue& json) {
  Required(json, "crm_action_url", CrmActionUrl);
  Required(json, "promotion_url", PromotionUrl);
  Required(json, "interval_time", IntervalTime);
  Required(json, "max_crm_queue", MaxCrmQueue);
  NonNull(json, "available_for", AvailableFor);
}

void FayeConfiguration::Read(const JsonValue& json) {
  Required(json, "url", Url);
  // This key is in camel case, unlike the others of the record, and has to stay spelled that way
  // to match the JSON.
  Required(json, "secureUrl", SecureUrl);
  Required(json, "channel", Channel);
  Required(json, "client_channel", ClientChannel);
  Required(json, "enabled", Enabled);
  // Unlike the two channels above, this one may be missing without failing the session.
  Optional(json, "club_channel", ClubChannel);
}

void GeotrackingConfiguration::Read(const JsonValue& json) {
  Required(json, "enabled", Enabled);
  Required(json, "track_url", TrackUrl);
}

void AppsflyerConfiguration::Read(const JsonValue& json) {
  Required(json, "developer_key", DeveloperKey);
  // Both keys are required within the record, but the caller reads it through Spared, so an object
  // without app_id costs a warning and not the session.
  Required(json, "app_id", AppId);
  Flag(json, "events_reporting_enabled", EventReportingEnabled);
}

void IntercomIoConfiguration::Read(const JsonValue& json) {
  // Unknown has no name in this table; it is what Position holds before anything is read.
  static constexpr auto Names =
      NamesOf<IntercomNotificationPosition>({{IntercomNotificationPosition::TopLeft, "top_left"},
                                             {IntercomNotificationPosition::TopRight, "top_right"},
                                             {IntercomNotificationPosition::BottomRight, "bottom_right"},
                                             {IntercomNotificationPosition::BottomLeft, "bottom_left"}});
  Required(json, "app_id", AppId);
  // With {"app_id": "x"} the line above succeeds and this one fails. Spared in
  // ServerConfiguration::Read then gives a warning, and the session still starts.
  Required(json, "api_key", ApiKey);
  Required(json, "padding_x", PaddingX);
  Required(json, "padding_y", PaddingY);
  Required(json, "position", Position, Names);
}

void AgeValidation::Read(const JsonValue& json) {
  Flag(json, "perform_age_validation", PerformAgeValidation);
  // The numbers stay 0 when they are not sent, so 0 can't be told from a missing limit.
  Optional(json, "minimum_age", MinimumAge);
  Optional(json, "allowed_retries", AllowedRetries);
  Optional(json, "validate_age_url", ValidateAgeUrl);
}

void ChatSettings::Read(const JsonValue& json) {
  EachItem<ReportingReason>(json, "reporting_reasons", ReportingReasons);
}

// Reads the type first and lets it decide both how the value is read and which class is made.
// {"type": "int", "name": "rows", "value": 3} becomes an integer parameter named rows that holds
// 3. A new type needs a line here and a class that readers can cast to.
Ref<IFeatureFlagParameter> FeatureFlagParameterFactory::Create(const JsonValue& json) {
  // A null element gives a null parameter and doesn't fail the flag it belongs to.
  if (json.IsNull()) return nullptr;
  const Text type = json["type"].AsText();
  const Text name = json["name"].AsText();
  if (type == "string") return CreateFeatureFlagParameter(type, name, json["value"].AsText());
  if (type == "int") return CreateFeatureFlagParameter(type, name, json["value"].AsInt());
  if (type == "float") return CreateFeatureFlagParameter(type, name, json["value"].AsFloat());
  // The value of an unknown type is not looked at. Null tells the caller to keep an empty place
  // for it.
  return nullptr;
}

void FeatureFlag::Read(const JsonValue& json) {
  Required(json, "name", Name);
  Required(json, "value", Value);
  // The null results of Create stay in the list, so each parameter keeps its position. An object
  // in place of the array, such as {}, gives an empty list.
  EachItemBy(json, "parameters", Parameters, &FeatureFlagParameterFactory::Create,
             Absent::Empties | Absent::AlsoNoArray);
}

// The reads work directly on this object, so a failure halfway leaves the earlier fields set.
// Factory gives its caller null in that case and not the half-filled record.
void ServerConfiguration::Read(const JsonValue& json) {
  // Read without a helper, yet still needed: an answer without server_time fails.
  ServerTime = json["server_time"].AsUnixTime();
  Required(json, "validate_session_token", ValidateSessionToken);
  Required(json, "sound_enabled", SoundEnabled);
  Required(json, "base_url", BaseUrl);
  Required(json, "select_game_url", SelectGameUrl);
  Required(json, "after_spin_update_url", AfterSpinUpdateUrl);
  Required(json, "tutorial_seen_url", TutorialSeenUrl);
  Required(json, "create_payment_url", CreatePaymentUrl);
  Required(json, "payments_catalogs_url", PaymentsCatalogsUrl);
  Required(json, "log_events_url", LogEventsUrl);
  Required(json, "collect_bonuses_url", CollectBonusesUrl);
  Required(json, "bonuses_status_url", BonusesStatusUrl);
  Required(json, "toggle_sound_url", ToggleSoundUrl);
  Required(json, "leaderboard_url", LeaderboardUrl);
  Required(json, "facebook_api_connect_url", FacebookApiConnectUrl);
  Required(json, "api_device_url", ApiDeviceUrl);
  Required(json, "contact_us_url", ContactUsUrl);
  Required(json, "set_favourite_game_url", SetFavouriteGameUrl);
  Required(json, "remove_favourite_game_url", RemoveFavouriteGameUrl);
  Required(json, "max_idle_time_in_slot_game", MaxIdleTimeInSlotGame);
  Required(json, "display_feedback_button", DisplayFeedbackButton);
  // A null here makes the inner read fail, and Spare turns that into one warning. Without Spare
  // the same null would cost the player the session.
  Spare("otherlevels_update_interval",
        [&] { Optional(json, "otherlevels_update_interval", OtherLevelsUpdateInterval); });
  Required(json, "permissions_update_url", PermissionsUpdateUrl);
  Required(json, "reinit_interval", ReinitInterval);
  Required(json, "log_errors_url", LogErrorsUrl);
  Required(json, "mobile_payload_url", MobilePayloadUrl);
  Required(json, "terms_and_conditions_url", TermsAndConditionsUrl);
  Required(json, "privacy_policy_url", PrivacyPolicyUrl);
  // The same key occurs here and inside age_validation. The two are read into separate fields, and
  // neither is derived from the other.
  Flag(json, "perform_age_validation", PerformAgeValidation);
  // Within this method the plain name AgeValidation means the member, so the type needs its
  // namespace. The same goes for the other qualified Veltro types below.
  Nested<Veltro::AgeValidation>(json, "age_validation", AgeValidation);
  Optional(json, "process_unconsumed_payments", ProcessUnconsumedPayments);
  Optional(json, "deactivate_platform_account_url", DeactivatePlatformAccountUrl);
  Optional(json, "recurring_rewards_updates_url", RecurringRewardsUpdatesUrl);
  // This key starts with a capital letter, unlike the others of this record.
  Nested<Gift>(json, "Gift", Gifts);
  Items<FeatureFlag>(json, "feature_flags", FeatureFlags);
  // Records marked Absent::Fails are those a session can't do without, so after a successful read
  // their references are set.
  Nested<JackpotConfiguration>(json, "jackpots", Jackpots, Absent::Fails);
  Nested<FayeConfiguration>(json, "faye", Faye, Absent::Fails);
  Nested<CrmConfiguration>(json, "crm", Crm, Absent::Fails);
  Nested<DataContracts::PavexConfiguration>(json, "pavex", Pavex, Absent::Fails);
  Nested<GeotrackingConfiguration>(json, "geotracking", Geotracking, Absent::Fails);
  // A missing teak passes silently, while an explicit null gives a warning.
  Spared<TeakConfiguration>(json, "teak", Teak);
  Nested<BonusConfiguration>(json, "bonuses", Bonuses, Absent::Fails);
  Nested<TimeoutConfiguration>(json, "timeout", Timeout, Absent::Fails);
  Nested<PaymentsConfiguration>(json, "payments", Payments, Absent::Fails);
  Nested<LoyaltyConfiguration>(json, "loyalty", Loyalty, Absent::Fails);
  // Made before the read so that the record exists even if appsflyer is missing or null. Its texts
  // are then absent, but code can reach into it without a test.
  AppsFlyer = MakeRef<AppsflyerConfiguration>();
  Spared<AppsflyerConfiguration>(json, "appsflyer", AppsFlyer);
  // Made first for the same reason. The read below isn't spared, however, so it has to precede no
  // warning but a failure if the record is malformed.
  GameUpdates = MakeRef<GameUpdateConfiguration>();
  Nested<GameUpdateConfiguration>(json, "game_updates", GameUpdates);
  Optional(json, "ping_url", PingUrl);
  // The flag makes a null count as absent, where teak above warns of it.
  Spared<IntercomIoConfiguration>(json, "intercomio", IntercomIo, Absent::AlsoNull);
  NonNull(json, "process_spin_waiting_time", ProcessSpinWaitingTime);
  Optional(json, "auto_remove_special_offer", AutoRemoveSpecialOffer);
  Nested<Veltro::PlayerProfileConfiguration>(json, "player_profile", PlayerProfileConfiguration,
                                             Absent::AlsoNull);
  Optional(json, "update_profile_badge_url", UpdateProfileBadgeUrl);
  Nested<Veltro::MissionsConfiguration>(json, "missions", MissionsConfiguration, Absent::AlsoNull);
  Optional(json, "facebook_logout_url", FacebookLogoutUrl);
  Optional(json, "att_facebook_logout_url", AttFacebookLogoutUrl);
  // The key and the field differ in name here, as they do for collectables_url and
  // get_consent_status_url below.
  Optional(json, "collect_meter_reward_url", ProgressionMeterCollectUrl);
  Optional(json, "season_info_seen_url", SeasonInfoSeenUrl);
  Optional(json, "season_url", SeasonUrl);
  Optional(json, "collectables_url", CollectablesBaseApiPathUrl);
  Nested<Veltro::TournamentSettings>(json, "tournaments", TournamentSettings);
  Nested<Veltro::RewardsConfiguration>(json, "rewards", RewardsConfiguration);
  Optional(json, "get_consent_status_url", GDPRConsentUrl);
  // The last argument turns the value sent into the enum. MetaGame is Unknown until then, and so
  // is PlayNowLogic, which is read the same way.
  Optional(json, "metagame", MetaGame, MetaGameFactory);
  Optional(json, "free_trial_eligibility", FreeTrialEligibility);
  Nested<Veltro::LiveOpsConfiguration>(json, "liveops", LiveOpsConfiguration);
  Nested<Veltro::NotificationsSettings>(json, "notifications_settings", NotificationsSettings);
  Nested<Veltro::BetWarningPopup>(json, "bet_warning_popup", BetWarningPopup);
  Optional(json, "play_now_logic", PlayNowLogic, Configuration::PlayNowLogicTypeFactory);
  Nested<Veltro::ChatSettings>(json, "chat_settings", ChatSettings);
  Nested<Veltro::LeaguesSettings>(json, "leagues", LeaguesSettings);
  Optional(json, "user_flags_url", UserFlagsUrl);
}

}  // namespace Veltro
