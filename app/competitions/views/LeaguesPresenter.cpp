/*
 * Logs a visit to the leagues screen for players with a club, and reads the club's standing from
 * the league model.
 */
#include "app/competitions/views/LeaguesPresenter.h"

#include "app/clubs/IClubsModel.h"
#include "base/Classes.h"
#include "bridges/analytics/IAnalyticsModel.h"

namespace Veltro {

DESCRIBE(LeaguesPresenter, (PresenterBehaviour), (BackToLobby, BackToClubHome))

void LeaguesPresenter::Initialize() {
  const auto club = Get<IClubsModel>()->Club();
  // A club object without an id counts as no club.
  if (club && club->Id) Get<Analytics::IAnalyticsModel>()->LogEnterLeagueOverview(*club->Id);
}

Ref<IParticipantStatus> LeaguesPresenter::ParticipantStatus() {
  const auto league = LeaguesModel()->League();
  return league ? league->ParticipantStatus : nullptr;
}

}  // namespace Veltro
