/*
 * Two rows at namespace scope, each tied to a place in ServiceOrder, add the competition services
 * to a context. Each lambda looks at its feature switch first and returns before it builds or
 * registers anything if that is off. Otherwise it makes a manager from the clock and the deferred
 * calls, and hands it to the service registered under its interface.
 */
#include "app/competitions/missions/MissionsService.h"
#include "app/competitions/tournaments/TournamentsService.h"
#include "base/Rows.h"
#include "platform/context/VeltroContext.h"
#include "platform/context/VeltroFeatures.h"
#include "startup/Order.h"

namespace Veltro {
namespace {

const Row<VeltroContext> missionsService(ServiceOrder::Missions, [](VeltroContext& context) {
  if (!VeltroFeatures::Instance().Missions) return;
  const auto store = MakeRef<MissionsManager>(context.Get<ITime>(), context.DeferredCallFactory());
  context.Register<IMissionsService>(
      ServiceType::Public,
      MakeRef<MissionsService>(store, context.Ebrix(), context.Router(), context.Get<IUpdateController>(),
                               context.NetworkReachability(), context.Faye(), context.User()));
});

const Row<VeltroContext> tournaments(ServiceOrder::Tournaments, [](VeltroContext& context) {
  if (!VeltroFeatures::Instance().Tournaments) return;
  const auto store = MakeRef<TournamentsManager>(context.Get<ITime>(), context.DeferredCallFactory());
  // The last three arguments stand in another order than for missions.
  context.Register<ITournamentsService>(
      ServiceType::Public,
      MakeRef<TournamentsService>(store, context.Ebrix(), context.Router(), context.Get<IUpdateController>(),
                                  context.User(), context.NetworkReachability(), context.Faye()));
});

}  // namespace
}  // namespace Veltro
