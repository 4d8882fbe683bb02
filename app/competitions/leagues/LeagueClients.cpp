#include "app/competitions/leagues/LeagueClients.h"

#include "contracts/registry/Errors.h"

namespace Veltro {
namespace {

template <class Record, class... TError>
Ref<Promise<Ref<const Record>>> GetRecord(IHttpRequestFactory& requests, std::string url,
                                          std::string_view operation, const Text& apiToken) {
  if (!apiToken) return Rest::WithoutParameter<Ref<const Record>>("apiToken", operation);
  return requests.Create<Record, const Record, TError...>(std::move(url))
      ->WithHttpMethod("GET")
      ->WithQueryParam("api_token", apiToken)
      ->Execute();
}

}  // namespace

Ref<Promise<Ref<ILeague>>> LeaguesApi::Leagues(const Text& apiToken) {
  return GetRecord<League>(*requestFactory_, UrlOf("/leagues"), "Leagues", apiToken);
}

Ref<Promise<Ref<LeaguesClient::ILeaderboardResponse>>> LeaguesApi::Leaderboard(const Text& apiToken) {
  return GetRecord<LeaguesClient::LeaderboardResponse>(*requestFactory_, UrlOf("/leagues/leaderboard"),
                                                       "Leaderboard", apiToken);
}

Ref<Promise<Ref<ITopContributors>>> LeaguesApi::LeaguesTopContributorsGet(const Text& apiToken) {
  return GetRecord<TopContributors>(*requestFactory_, UrlOf("/leagues/top_contributors"),
                                    "LeaguesTopContributorsGet", apiToken);
}

Ref<Promise<Ref<IParticipantStatusResponse>>> LeaguesApi::ParticipantStatus(const Text& apiToken) {
  return GetRecord<ParticipantStatusResponse>(*requestFactory_, UrlOf("/leagues/participant_status"),
                                              "ParticipantStatus", apiToken);
}

Ref<Promise<Ref<TournamentsClient::ILeaderboardResponse>>>
TournamentsApi::TournamentsIntraGroupLeaderboardGet(const Text& apiToken) {
  return GetRecord<TournamentsClient::LeaderboardResponse, Rest::ErrorModel>(
      *requestFactory_, UrlOf("/tournaments/intra_group/leaderboard"), "TournamentsIntraGroupLeaderboardGet",
      apiToken);
}

Ref<Promise<Ref<IPayoutResponse>>> TournamentsApi::TournamentsIntraGroupPayoutTiersGet(const Text& apiToken) {
  return GetRecord<PayoutResponse, Rest::ErrorModel>(*requestFactory_,
                                                     UrlOf("/tournaments/intra_group/payout_tiers"),
                                                     "TournamentsIntraGroupPayoutTiersGet", apiToken);
}

}  // namespace Veltro
