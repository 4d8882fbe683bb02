/*
 * Starts a session with the backend and learns from it where the other calls go. Install and Init
 * are asked at a given host under fixed paths; their answers bring the API token, and Init's also
 * brings the server time and the configuration. Register then caches the configured addresses in
 * the connection factory by response type. Optional addresses that are missing leave those of an
 * earlier session in place.
 */
#include "backend/api/Ebrix.h"

#include "backend/api/EbrixCalls.h"
#include "backend/api/IRequestFactory.h"
#include "contracts/games/SelectedGame.h"
#include "contracts/jackpots/JackpotTemplate.h"
#include "contracts/missions/MissionsData.h"
#include "contracts/player/Player.h"
#include "contracts/rewards/Reward.h"
#include "contracts/session/GameUpdate.h"
#include "contracts/session/InitData.h"
#include "contracts/session/ServerConfiguration.h"
#include "contracts/tournaments/Tournament.h"
#include "core/utilities/Given.h"
#include "core/utilities/Time.h"

namespace Veltro {
namespace {

// Tells the connections where the calls go.
class Endpoints {
 public:
  // An absent base becomes an empty string, so the paths then stand by themselves.
  Endpoints(IRestConnectionFactory& connections, const Text& base)
      : connections_(connections), base_(base.value_or("")) {}

  template <class Response>
  void Set(const Text& path) {
    // Plain joining, with no slash added: base "B" and path "/x" give "B/x". An absent path gives
    // "B", which is cached all the same.
    connections_.Cache<Response>(base_ + path.value_or(""));
  }
  // Without a path the one from an earlier session stays.
  template <class Response>
  void SetIfGiven(const Text& path) {
    // A path that is present but empty counts as given and puts the bare base in place of the
    // earlier address.
    if (path) Set<Response>(path);
  }

 private:
  IRestConnectionFactory& connections_;
  const std::string base_;
};

// Pavex, Crm, Jackpots, GameUpdates and Geotracking are read without a check, so the configuration
// must have them. The sections tested with an if may be absent.
void Register(IRestConnectionFactory& connections, IConfiguration& c) {
  Endpoints at(connections, c.BaseUrl);
  at.Set<EbrixHttpResponseOf<AfterSpinUpdateData>>(c.AfterSpinUpdateUrl);
  at.Set<EbrixHttpResponseOf<SelectedGameConfiguration>>(c.SelectGameUrl);
  at.Set<EbrixHttpResponseOf<TutorialSeenData>>(c.TutorialSeenUrl);
  at.Set<PaymentEbrixHttpResponseOf<PaymentCreatedData>>(c.CreatePaymentUrl);
  at.Set<EbrixHttpResponseOf<CatalogData>>(c.PaymentsCatalogsUrl);
  at.Set<PaymentEbrixHttpResponseOf<PaymentsConsumedData>>(c.ProcessUnconsumedPayments);
  // Responses without data are typed by their request, here LogEventsHttpRequest, so they stay
  // distinct types and don't share one address.
  at.Set<EmptyEbrixHttpResponseOf<LogEventsHttpRequest>>(c.LogEventsUrl);
  at.Set<EbrixHttpResponseOf<BonusesCollectedData>>(c.CollectBonusesUrl);
  at.Set<EbrixHttpResponseOf<BonusesStatus>>(c.BonusesStatusUrl);
  at.Set<EbrixHttpResponseOf<ToggleSoundData>>(c.ToggleSoundUrl);
  at.Set<EbrixHttpResponseOf<DataContracts::Leaderboard>>(c.LeaderboardUrl);
  at.Set<EbrixHttpResponseOf<ProcessedSpinData>>(c.Pavex->ProcessSpinUrl);
  at.Set<EbrixHttpResponseOf<FacebookConnectedData>>(c.FacebookApiConnectUrl);
  at.Set<EmptyStringHttpResponseOf<DataContracts::DeviceData>>(c.ApiDeviceUrl);
  at.Set<EbrixHttpResponseOf<FavouriteGameAddedData>>(c.SetFavouriteGameUrl);
  at.Set<EbrixHttpResponseOf<FavouriteGameRemovedData>>(c.RemoveFavouriteGameUrl);
  at.Set<EbrixHttpResponseOf<PermissionsUpdatedData>>(c.PermissionsUpdateUrl);
  at.Set<EmptyEbrixHttpResponseOf<LogErrorHttpRequest>>(c.LogErrorsUrl);
  at.Set<EbrixHttpResponseOf<MobilePayloadSentData>>(c.MobilePayloadUrl);
  at.Set<EbrixHttpResponseOf<CrmActionLoggedData>>(c.Crm->CrmActionUrl);
  at.Set<EbrixHttpResponseOf<PromotionTriggeredData>>(c.Crm->PromotionUrl);
  at.Set<EbrixHttpResponseOf<BetPlacedData>>(c.Pavex->PlaceBetUrl);
  at.Set<EbrixHttpResponseOf<BetSettledData>>(c.Pavex->SettleBetUrl);
  at.Set<EbrixHttpResponseOf<JackpotsUpdate>>(c.Jackpots->LoadJackpotsUrl);
  at.Set<EbrixHttpResponseOf<JackpotWinCollectedData>>(c.Jackpots->JackpotsCollectCallUrl);
  at.Set<EbrixHttpResponseOf<JackpotsWinData>>(c.Jackpots->JackpotWinUrl);
  at.Set<EmptyEbrixHttpResponseOf<ContactUsHttpRequest>>(c.ContactUsUrl);

  at.SetIfGiven<EbrixHttpResponseOf<FeatureTotalWinChangedData>>(c.Pavex->FeatureWinUrl);
  at.SetIfGiven<EbrixHttpResponseOf<FacebookLogout>>(c.FacebookLogoutUrl);
  at.SetIfGiven<EbrixHttpResponseOf<AttFacebookLogout>>(c.AttFacebookLogoutUrl);
  at.SetIfGiven<EbrixHttpResponseOf<GameUpdate>>(c.GameUpdates->Url);
  at.SetIfGiven<EbrixHttpResponseOf<ProgressionMeterCollectedData>>(c.ProgressionMeterCollectUrl);
  at.SetIfGiven<EmptyEbrixHttpResponseOf<SetSeasonInfoPopUpSeenHttpRequest>>(c.SeasonInfoSeenUrl);
  at.SetIfGiven<EbrixHttpResponseOf<GDPRConsentData>>(c.GDPRConsentUrl);
  at.SetIfGiven<EbrixHttpResponseOf<PlatformAccountDeactivatedData>>(c.DeactivatePlatformAccountUrl);
  at.SetIfGiven<EbrixHttpResponseOf<RecurringRewardsUpdatesData>>(c.RecurringRewardsUpdatesUrl);
  at.SetIfGiven<EbrixHttpResponseOf<SeasonUpdate>>(c.SeasonUrl);
  // With the flag off nothing is cached, but nothing is removed either: an address from an earlier
  // session stays.
  if (c.Pavex->PavexRecoveryLogEnabled) {
    at.SetIfGiven<EbrixHttpResponseOf<PavexRecoveryLogResponse>>(c.Pavex->PavexRecoveryLogUrl);
  }
  if (c.PlayerProfileConfiguration) {
    at.Set<EbrixHttpResponseOf<DataContracts::PlayerProfile>>(
        c.PlayerProfileConfiguration->GetPlayerProfileUrl);
    at.Set<EmptyEbrixHttpResponseOf<PlayerProfileDataHttpRequest>>(
        c.PlayerProfileConfiguration->SetPlayerProfileNameUrl);
  }
  if (c.MissionsConfiguration) {
    at.SetIfGiven<EbrixHttpResponseOf<MissionsData>>(c.MissionsConfiguration->ListUrl);
    // This path is fixed, so the missions section just has to be present, even without a ListUrl.
    at.Set<EmptyEbrixHttpResponseOf<ObjectivesOptInHttpRequest>>("/api/missions/opt_in");
  }
  if (c.RewardsConfiguration) {
    at.SetIfGiven<EbrixHttpResponseOf<RewardsCollectedData>>(c.RewardsConfiguration->RewardsCollectCallUrl);
    at.SetIfGiven<EbrixHttpResponseOf<UncollectedRewardsData>>(c.RewardsConfiguration->RewardsListUrl);
  }
  if (c.AgeValidation) {
    at.SetIfGiven<EbrixHttpResponseOf<AgeValidationData>>(c.AgeValidation->ValidateAgeUrl);
  }
  if (c.TournamentSettings) {
    at.SetIfGiven<EbrixHttpResponseOf<TournamentWinCollectedData>>(
        c.TournamentSettings->TournamentWinCollectUrl);
    at.SetIfGiven<EbrixHttpResponseOf<TournamentUpdate>>(c.TournamentSettings->TournamentUpdatesUrl);
    at.SetIfGiven<EbrixHttpResponseOf<PreviousTournament>>(c.TournamentSettings->TournamentInstancesUrl);
  }
  // The only whole address.
  if (const Text& url = c.Geotracking->TrackUrl; url && !url->empty()) {
    connections.Cache<EmptyEbrixHttpResponseOf<GeotrackingHttpRequest>>(*url);
  }
}

}  // namespace

// Init calls through serverTime_, so the clock must not be null either, though it doesn't pass
// through Given.
Ebrix::Ebrix(Ref<IRequestFactory> requestFactory, Ref<IRestConnectionFactory> connectionFactory,
             Ref<ITime> clock)
    : requests_(Given(std::move(requestFactory), "requestFactory")),
      connections_(Given(std::move(connectionFactory), "connectionFactory")),
      serverTime_(std::move(clock)) {}

Ebrix::Ebrix(Ref<IRequestFactory> requestFactory, Ref<IRestConnectionFactory> connectionFactory)
    : Ebrix(std::move(requestFactory), std::move(connectionFactory), MakeRef<Time>()) {}

Answer<InstallData> Ebrix::Install(const std::string& host, Ref<InstallRequest> request) {
  // The configured addresses arrive with Init, so this one is built from the host and must be
  // cached before the request is asked.
  connections_->Cache<EbrixHttpResponseOf<InstallData>>(host + "/api/install");
  const auto answer = Ask<InstallData>(connections_, requests_->CreateInstallRequest(std::move(request)));
  // The callback holds a strong reference, so this object lives until the answer is in. The token
  // is stored before the returned promise hands the answer on.
  return Following<Ref<IInstallData>>(
      answer, [self = Ref<Ebrix>(shared_from_this())](const Ref<IInstallData>& installed) {
        self->apiToken_ = installed->User->ApiToken;
        return installed;
      });
}

Answer<InitData> Ebrix::Init(const std::string& host, Text token, Ref<TextMap> optional) {
  connections_->Cache<EbrixHttpResponseOf<InitData>>(host + "/api/init");
  // Applies to a null map alone; a map from the caller, even an empty one, is used as it is,
  // without "api_version" being added.
  if (!optional) optional = TextMap::Of({{"api_version", "2"}});
  const auto request = requests_->CreateDefaultRequest(std::move(optional));
  // The given token counts from now on, before the answer has come.
  apiToken_ = std::move(token);
  const auto answer = Ask<InitData>(connections_, request);
  // Since an earlier start the player may have become another one.
  const auto earlier = std::exchange(start_, answer.Shared()).lock();
  // If player A's start is still open when B's begins, A's is aborted, so that a late answer
  // doesn't put A's token and addresses over B's.
  if (earlier && earlier->State() == PromiseState::Pending) earlier->Abort();
  return Following<Ref<IInitData>>(answer,
                                   [self = Ref<Ebrix>(shared_from_this())](const Ref<IInitData>& session) {
                                     const Text& newToken = session->User->ApiToken;
                                     // Without a new token the one passed in stays: given "T" and
                                     // an answer of "", apiToken_ is still "T".
                                     if (newToken && !newToken->empty()) self->apiToken_ = newToken;
                                     self->serverTime_->Resync(session->Settings->ServerTime);
                                     // Runs before the promise returned by Init is settled, so a
                                     // caller who waits for it finds the addresses cached.
                                     Register(*self->connections_, *session->Settings);
                                     return session;
                                   });
}

}  // namespace Veltro
