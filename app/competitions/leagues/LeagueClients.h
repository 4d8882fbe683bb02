#pragma once

#include "app/rest/ServiceClients.h"
#include "contracts/leagues/ClubTournament.h"
#include "contracts/leagues/Leaderboard.h"
#include "contracts/leagues/League.h"
#include "contracts/leagues/TopContributors.h"

// The clients of the services by which clubs compete, and the members of a club with each other.
namespace Veltro {

class LeaguesApi final : public RestClient {
 public:
  using RestClient::RestClient;
  Ref<Promise<Ref<ILeague>>> Leagues(const Text& apiToken);
  Ref<Promise<Ref<LeaguesClient::ILeaderboardResponse>>> Leaderboard(const Text& apiToken);
  Ref<Promise<Ref<ITopContributors>>> LeaguesTopContributorsGet(const Text& apiToken);
  Ref<Promise<Ref<IParticipantStatusResponse>>> ParticipantStatus(const Text& apiToken);
};

class TournamentsApi final : public RestClient {
 public:
  using RestClient::RestClient;
  Ref<Promise<Ref<TournamentsClient::ILeaderboardResponse>>> TournamentsIntraGroupLeaderboardGet(
      const Text& apiToken);
  Ref<Promise<Ref<IPayoutResponse>>> TournamentsIntraGroupPayoutTiersGet(const Text& apiToken);
};

}  // namespace Veltro
