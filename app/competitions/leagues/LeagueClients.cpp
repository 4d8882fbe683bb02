/*
 * Turns each question about leagues and tournaments into one GetRecord call, which gets the path,
 * the operation's name and the player's token. The name isn't sent as part of the path: it turns
 * up in the message of the failure when the token is empty. The record type in the template is the
 * concrete one, while callers get its interface.
 */
#include "app/competitions/leagues/LeagueClients.h"

#include "contracts/registry/Errors.h"

namespace Veltro {

Ref<Promise<Ref<ILeague>>> LeaguesApi::Leagues(const Text& apiToken) {
  return GetRecord<League>("/leagues", "Leagues", apiToken);
}

Ref<Promise<Ref<LeaguesClient::ILeaderboardResponse>>> LeaguesApi::Leaderboard(const Text& apiToken) {
  return GetRecord<LeaguesClient::LeaderboardResponse>("/leagues/leaderboard", "Leaderboard", apiToken);
}

Ref<Promise<Ref<ITopContributors>>> LeaguesApi::LeaguesTopContributorsGet(const Text& apiToken) {
  return GetRecord<TopContributors>("/leagues/top_contributors", "LeaguesTopContributorsGet", apiToken);
}

Ref<Promise<Ref<IParticipantStatusResponse>>> LeaguesApi::ParticipantStatus(const Text& apiToken) {
  return GetRecord<ParticipantStatusResponse>("/leagues/participant_status", "ParticipantStatus", apiToken);
}

Ref<Promise<Ref<TournamentsClient::ILeaderboardResponse>>>
TournamentsApi::TournamentsIntraGroupLeaderboardGet(const Text& apiToken) {
  // Naming Rest::ErrorModel makes a refusal carry the server's code and message, as an
  // ApiExceptionOf<Rest::ErrorModel>.
  return GetRecord<TournamentsClient::LeaderboardResponse, Rest::ErrorModel>(
      "/tournaments/intra_group/leaderboard", "TournamentsIntraGroupLeaderboardGet", apiToken);
}

Ref<Promise<Ref<IPayoutResponse>>> TournamentsApi::TournamentsIntraGroupPayoutTiersGet(const Text& apiToken) {
  return GetRecord<PayoutResponse, Rest::ErrorModel>("/tournaments/intra_group/payout_tiers",
                                                     "TournamentsIntraGroupPayoutTiersGet", apiToken);
}

}  // namespace Veltro
