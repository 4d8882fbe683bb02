/*
 * Declares the settings a session start brings along: one large record, ServerConfiguration, and
 * the smaller ones it refers to. Each fills itself in Read, where ServerConfiguration hands every
 * nested part to that part's own type. Consumers hold the const aliases, so settings are not
 * changed through them once read. A reference may be null where its part is allowed to be missing,
 * and which parts those are is decided in ServerConfiguration::Read, not by the types here.
 */
#pragma once

#include "contracts/configuration/ServerSettings.h"
#include "contracts/registry/Errors.h"

namespace Veltro {

struct BetWarningPopup;
struct BonusConfiguration;
struct GameUpdateConfiguration;
struct Gift;
struct JackpotConfiguration;
struct LoyaltyConfiguration;
struct MissionsConfiguration;
struct PaymentsConfiguration;
struct RewardsConfiguration;
struct TournamentSettings;
namespace DataContracts {
struct PavexConfiguration;
}

struct CrmConfiguration : IJsonReadable {
  Text CrmActionUrl;
  Text PromotionUrl;
  std::int32_t IntervalTime = 0;
  std::int32_t MaxCrmQueue = 0;
  // Optional so that a value that was not sent differs from a 0 that was.
  std::optional<std::int32_t> AvailableFor;

  void Read(const JsonValue& json) override;
};
using ICrmConfiguration = const CrmConfiguration;

// How the backend's pushes are received.
struct FayeConfiguration : IJsonReadable {
  Text Url;
  Text SecureUrl;
  Text Channel;
  Text ClientChannel;
  bool Enabled = false;
  Text ClubChannel;

  void Read(const JsonValue& json) override;
};
using IFayeConfiguration = const FayeConfiguration;

struct GeotrackingConfiguration : IJsonReadable {
  bool Enabled = false;
  Text TrackUrl;

  void Read(const JsonValue& json) override;
};
using IGeotrackingConfiguration = const GeotrackingConfiguration;

struct AppsflyerConfiguration : IJsonReadable {
  Text DeveloperKey;
  Text AppId;
  // Filled from events_reporting_enabled, with an s that the field lacks.
  bool EventReportingEnabled = false;

  void Read(const JsonValue& json) override;
};
using IAppsflyerConfiguration = const AppsflyerConfiguration;

// The corners run clockwise from the top left, from 1 to 4; Unknown is 0. The names used in the
// JSON are listed in IntercomIoConfiguration::Read.
enum class IntercomNotificationPosition : std::int32_t {
  Unknown,
  TopLeft,
  TopRight,
  BottomRight,
  BottomLeft
};

// The messenger within the app.
struct IntercomIoConfiguration : IJsonReadable {
  Text AppId;
  Text ApiKey;
  std::int32_t PaddingX = 0;
  std::int32_t PaddingY = 0;
  IntercomNotificationPosition Position = IntercomNotificationPosition::Unknown;

  void Read(const JsonValue& json) override;
};
using IIntercomIoConfiguration = const IntercomIoConfiguration;

// The limits and the address may each be missing, so check that ValidateAgeUrl holds a text before
// calling it.
struct AgeValidation : IJsonReadable {
  bool PerformAgeValidation = false;
  std::int32_t MinimumAge = 0;
  std::int32_t AllowedRetries = 0;
  Text ValidateAgeUrl;

  void Read(const JsonValue& json) override;
};
using IAgeValidation = const AgeValidation;

// The chat of the player's club.
struct ChatSettings : IJsonReadable {
  List<Ref<IReportingReason>> ReportingReasons;

  void Read(const JsonValue& json) override;
};
using IChatSettings = const ChatSettings;

// FeatureFlag::Read passes the address of Create to EachItemBy, so its signature has to suit that
// helper.
struct FeatureFlagParameterFactory {
  static Ref<IFeatureFlagParameter> Create(const JsonValue& json);  // none for an unknown type
};

// A switch of the server's.
struct FeatureFlag : IJsonReadable {
  Text Name;
  Text Value;
  // There is one entry for each element sent, and the positions match the JSON. Test an entry
  // before use, then cast it to the FeatureFlagParameterOf that fits its Type.
  List<Ref<IFeatureFlagParameter>> Parameters;  // null for an unknown type

  void Read(const JsonValue& json) override;
};
using IFeatureFlag = const FeatureFlag;

// What the server tells the app about itself when a session starts: its clock, the path of each call, to be
// appended to BaseUrl as it stands, and the settings of all features.
struct ServerConfiguration : IJsonReadable {
  DateTime ServerTime;
  bool ValidateSessionToken = false;
  bool SoundEnabled = false;
  Text BaseUrl;
  Text SelectGameUrl;
  Text AfterSpinUpdateUrl;
  Text TutorialSeenUrl;
  Text CreatePaymentUrl;
  Text PaymentsCatalogsUrl;
  Text LogEventsUrl;
  Text CollectBonusesUrl;
  Text BonusesStatusUrl;
  Text ToggleSoundUrl;
  Text LeaderboardUrl;
  Text FacebookApiConnectUrl;
  Text ApiDeviceUrl;
  Text ContactUsUrl;
  Text SetFavouriteGameUrl;
  Text RemoveFavouriteGameUrl;
  std::int32_t MaxIdleTimeInSlotGame = 0;
  bool DisplayFeedbackButton = false;
  // A bad value for this setting costs a warning, not the session.
  std::int32_t OtherLevelsUpdateInterval = 0;
  Text PermissionsUpdateUrl;
  std::int32_t ReinitInterval = 0;  // seconds in the background after which a new session starts; 0: never
  Text LogErrorsUrl;
  Text MobilePayloadUrl;
  Text TermsAndConditionsUrl;  // a whole address, as is the next one
  Text PrivacyPolicyUrl;
  // Sent separately from the field of the same name in AgeValidation; the two may differ.
  bool PerformAgeValidation = false;
  // Null if the server sends no age_validation.
  Ref<IAgeValidation> AgeValidation;
  // A text, although the name reads like a switch.
  Text ProcessUnconsumedPayments;
  Text DeactivatePlatformAccountUrl;
  Text RecurringRewardsUpdatesUrl;
  Ref<const Gift> Gifts;
  List<Ref<IFeatureFlag>> FeatureFlags;
  // A successful read sets this reference, as it does Faye, Crm, Pavex, Geotracking, Bonuses,
  // Timeout, Payments and Loyalty; without one of them the answer fails.
  Ref<const JackpotConfiguration> Jackpots;
  Ref<IFayeConfiguration> Faye;
  Ref<ICrmConfiguration> Crm;
  Ref<const DataContracts::PavexConfiguration> Pavex;
  Ref<IGeotrackingConfiguration> Geotracking;
  // May be null even after a successful read, since a bad teak is skipped with a warning.
  Ref<ITeakConfiguration> Teak;
  Ref<const BonusConfiguration> Bonuses;
  Ref<ITimeoutConfiguration> Timeout;
  Ref<const PaymentsConfiguration> Payments;
  Ref<const LoyaltyConfiguration> Loyalty;
  // Both records are made in Read and not by an initializer, so they are null in a
  // ServerConfiguration that was never read.
  Ref<IAppsflyerConfiguration> AppsFlyer;  // never absent, as are the game updates
  Ref<const GameUpdateConfiguration> GameUpdates;
  Text PingUrl;  // a whole address
  // Null when the record was not sent, so test it before use.
  Ref<IIntercomIoConfiguration> IntercomIo;
  std::int32_t ProcessSpinWaitingTime = 0;
  bool AutoRemoveSpecialOffer = false;
  // This reference and those to the missions, tournaments, rewards, live ops, notifications, bet
  // warning, chat and leagues settings may be missing from a valid answer.
  Ref<IPlayerProfileConfiguration> PlayerProfileConfiguration;
  Text UpdateProfileBadgeUrl;
  Ref<const Veltro::MissionsConfiguration> MissionsConfiguration;
  Text FacebookLogoutUrl;
  Text AttFacebookLogoutUrl;
  Text ProgressionMeterCollectUrl;
  Text SeasonInfoSeenUrl;
  Text SeasonUrl;
  Text CollectablesBaseApiPathUrl;
  Ref<const Veltro::TournamentSettings> TournamentSettings;
  Ref<const Veltro::RewardsConfiguration> RewardsConfiguration;
  Text GDPRConsentUrl;
  // Starts as Unknown, so code that switches on it needs a case for that, as it does for
  // PlayNowLogic.
  MetaGameState MetaGame = MetaGameState::Unknown;
  bool FreeTrialEligibility = false;
  Ref<ILiveOpsConfiguration> LiveOpsConfiguration;
  Ref<INotificationsSettings> NotificationsSettings;
  Ref<const Veltro::BetWarningPopup> BetWarningPopup;
  PlayNowLogicType PlayNowLogic = PlayNowLogicType::Unknown;
  Ref<IChatSettings> ChatSettings;
  Ref<ILeaguesSettings> LeaguesSettings;
  Text UserFlagsUrl;

  void Read(const JsonValue& json) override;
};
using IConfiguration = const ServerConfiguration;

}  // namespace Veltro
