/*
 * Declares the client through which the app asks the backend for things. The calls share one
 * shape: requests_ builds the HTTP request, connections_ posts it, and the caller gets a promise.
 * An Answer carries a record, while a plain Promise<> tells only of success or failure. Install or
 * Init has to succeed before the other calls can. The factories and the clock are fixed at
 * construction; apiToken_ and start_ are the state that changes.
 */
#pragma once

#include "backend/api/IInternalClient.h"

namespace Veltro {

// Names are enough for the declarations below. A source file that makes a call includes the full
// record type, since reading an answer has to build it.
class HttpRequest;
class IRequestFactory;
class IRestConnectionFactory;
struct AfterSpinUpdateData;
struct AgeValidationData;
struct AttFacebookLogout;
struct BonusesCollectedData;
struct BonusesStatus;
struct ConnectFacebookRequest;
struct FacebookConnectedData;
struct FacebookLogout;
struct IOptInObjective;
struct JackpotsUpdate;
struct PreviousTournament;
struct ProgressionMeterCollectedData;
struct PromotionTriggeredData;
struct RecurringRewardsUpdatesData;
struct SeasonUpdate;
struct ServerConfiguration;
struct TournamentWinCollectedData;
namespace DataContracts {
struct Leaderboard;
struct PlayerProfile;
}  // namespace DataContracts

// Makes the calls to the backend. It learns their addresses from the answer that starts a session; a call
// without one fails. Each outcome reaches the caller as it is.
class Ebrix final : public IInternalClient, public std::enable_shared_from_this<Ebrix> {
 public:
  // The object has to be owned by a shared pointer before shared_from_this works on it, so nothing
  // in a constructor may rely on that.
  Ebrix(Ref<IRequestFactory> requestFactory, Ref<IRestConnectionFactory> connectionFactory, Ref<ITime> clock);
  // With a clock of its own.
  Ebrix(Ref<IRequestFactory> requestFactory, Ref<IRestConnectionFactory> connectionFactory);

  // The host is a parameter here and in Init because no address is known yet; the later calls take
  // none.
  Answer<InstallData> Install(const std::string& host, Ref<InstallRequest> request) override;
  Answer<InitData> Init(const std::string& host, Text token, Ref<TextMap> optional = {}) override;

  // The same clock for the whole life of the client. SendMobilePayload hands it to its request
  // too.
  Ref<ITime> ServerTime() const override { return serverTime_; }
  // This is a reference to the field, so a caller who keeps it sees later tokens, and must not
  // outlive the client. Copy it to hold on to one value.
  const Text& ApiToken() const { return apiToken_; }  // the latest

  Answer<SelectedGameConfiguration> SelectGame(std::int32_t gameId) override;
  Ref<Promise<>> CallGeotracking() override;
  Ref<Promise<>> CallTutorialSeen() override;
  // The promise can fail even when the answer is good as a whole, since the payment inside it may
  // be refused. ProcessUnconsumedPayment works the same way.
  Answer<PaymentCreatedData> CreatePayment(Ref<CreatePaymentRequest> request) override;
  Answer<CatalogData> LoadCatalog(Text location, Text type) override;
  Answer<CatalogData> LoadCatalogs(Text location, std::vector<CatalogType> types,
                                   List<std::string> tags) override;
  Answer<PaymentsConsumedData> ProcessUnconsumedPayment(Ref<ConsumePaymentRequest> request) override;
  Ref<Promise<>> LogEvent(Ref<EventData> event) override;
  Answer<ProcessedSpinData> ProcessSpin(Ref<ProcessSpinRequest> request) override;
  // The one call here that asks for a response type accepting a blank body; it then gives a record
  // with defaults.
  Answer<DataContracts::DeviceData> SaveDeviceInfo(Ref<SaveDeviceInfoRequest> request) override;
  Answer<MobilePayloadSentData> SendMobilePayload(Ref<TextMap> payload, Text name = {}) override;
  Answer<PlatformAccountDeactivatedData> DeactivatePlatformAccount() override;
  // Four parameters of one type stand side by side, so swapped arguments compile without a word.
  Answer<CrmActionLoggedData> LogCrmAction(Text eventType, Text offerId, Text data, Text token) override;
  Answer<BetPlacedData> PlaceBet(Ref<PlaceBetRequest> request) override;
  Answer<BetSettledData> SettleBet(Ref<SettleBetRequest> request) override;
  Answer<JackpotWinCollectedData> CollectJackpotWin(std::int32_t uncollectedWinId) override;
  Answer<JackpotsWinData> JackpotsWinCall(Ref<JackpotsWinRequest> request) override;
  // The request is held until the answer comes, because the result is made from both. Don't change
  // it in the meantime.
  Answer<GameUpdate> GameUpdateCall(Ref<GameUpdateRequest> request) override;  // gives a GameUpdateResponse
  Answer<MissionsData> GetMissions(std::optional<std::int32_t> gameId) override;
  Answer<FeatureTotalWinChangedData> FeatureWin(Ref<FeatureTotalWinChangedRequest> request) override;
  // This overload takes the log as bytes and the one further down takes it as text. Both expect
  // the same kind of answer and so share an address.
  Answer<PavexRecoveryLogResponse> SendPavexRecoveryLog(Bytes recoveryBlock,
                                                        Ref<const GameConfiguration> game) override;
  Answer<TournamentUpdate> TournamentUpdateCall(Ref<TournamentUpdateRequest> request) override;
  Answer<RewardsCollectedData> CollectRewards(List<std::int64_t> uncollectedRewardIds) override;
  Answer<UncollectedRewardsData> GetUncollectedRewards(List<std::string> sourceTypes) override;
  Answer<GDPRConsentData> CheckGDPRConsent() override;

  // Those that aren't for everybody:
  Ref<Promise<>> ContactUs(Text userId, Text sessionId, Text email, Text name, Text subject, Text message,
                           Text location);
  Answer<AfterSpinUpdateData> AfterSpinUpdate();
  Answer<BonusesCollectedData> CollectBonuses(List<std::string> types);
  Answer<BonusesStatus> LoadBonusesStatus(List<std::string> types);
  Ref<Promise<>> ToggleSound();
  Answer<DataContracts::Leaderboard> LoadLeaderboard(List<std::string> ids);
  Answer<FacebookConnectedData> ConnectFacebook(Ref<ConnectFacebookRequest> request);
  Ref<Promise<>> AddFavouriteGame(Text gameConfigurationId);
  Ref<Promise<>> RemoveFavouriteGame(Text gameConfigurationId);
  Ref<Promise<>> UpdatePermissions(Text permissions);
  Ref<Promise<>> LogError(Text type, Text message, Ref<TextMap> customParameters);
  Answer<PromotionTriggeredData> TriggerPromotion(Text promotionCode);
  Answer<JackpotsUpdate> LoadJackpots(std::optional<std::int32_t> gameId);
  Answer<TournamentWinCollectedData> CollectTournamentWin(std::int32_t uncollectedWinId);
  Answer<DataContracts::PlayerProfile> GetPlayerProfile(bool badges, bool stats, bool name);
  Ref<Promise<>> SetPlayerProfileName(Text name);
  Ref<Promise<>> ObjectivesOptIn(Text missionInstanceId, std::int32_t templateId,
                                 List<Ref<IOptInObjective>> objectives);
  // The type needs its namespace, since inside the class the plain name means this method. The
  // same goes for AttFacebookLogout and SeasonUpdate.
  Answer<Veltro::FacebookLogout> FacebookLogout();
  Answer<Veltro::AttFacebookLogout> AttFacebookLogout();
  Answer<ProgressionMeterCollectedData> CollectProgressionMeter(std::int32_t uncollectedRewardId);
  Answer<Veltro::SeasonUpdate> SeasonUpdate();
  Ref<Promise<>> SetSeasonInfoPopUpSeen(bool seen);
  Answer<PavexRecoveryLogResponse> SendPavexRecoveryLog(Text recoveryData, Ref<const GameConfiguration> game);
  Answer<AgeValidationData> ValidateAge(std::int32_t age);
  Answer<RecurringRewardsUpdatesData> RecurringRewardsUpdate(Text option, bool includeRewards);
  Answer<PreviousTournament> GetPreviousTournament(std::int32_t instanceId);

 private:
  const Ref<IRequestFactory> requests_;
  const Ref<IRestConnectionFactory> connections_;
  const Ref<ITime> serverTime_;
  // Kept as an optional text, so having no token differs from having an empty one.
  Text apiToken_;
  // Held weakly, so this field doesn't keep a start alive after everybody else has let go of it.
  // It has to be locked, and the result tested, before use.
  std::weak_ptr<BasePromise> start_;  // the latest, whose answer alone counts
};

}  // namespace Veltro
