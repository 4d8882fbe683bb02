/*
 * Adds parsers for tournament answers to the registry it is given; TournamentData is absent from
 * the list, as TournamentUpdate::Read names that type itself when reading its items.
 */
#include "contracts/registry/Records.h"

#include "contracts/registry/Registry.h"
#include "contracts/tournaments/Leaderboard.h"
#include "contracts/tournaments/Tournament.h"

namespace Veltro {

void RegisterTournamentRecords(Registry& registry) {
  registry.AddParser<DataContracts::Leaderboard>();
  registry.AddParser<TournamentUpdate>();
  registry.AddParser<TournamentWin>();
  registry.AddParser<TournamentContributionResultPush>();
  registry.AddParser<TournamentWinCollectedData>();
  registry.AddParser<PreviousTournament>();
}

}  // namespace Veltro
