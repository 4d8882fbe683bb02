#pragma once

#include "app/competitions/tournaments/ITournament.h"
#include "backend/api/PeriodicUpdater.h"

namespace Veltro {

// Keeps the slot tournaments in step with the backend.
class ITournamentsService : public IPeriodicUpdater<Ref<TournamentUpdateRequest>, TournamentUpdate>,
                            public ITournamentsReader {};

}  // namespace Veltro
