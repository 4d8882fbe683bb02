/*
 * Lists two services as static rows whose functions register them in the context, provided that
 * their feature is switched on. With the feature off a row returns early and registers nothing.
 */
#include "app/ingame/jackpots/GameUpdateService.h"
#include "app/ingame/jackpots/JackpotsService.h"
#include "backend/api/IEbrixService.h"
#include "base/Rows.h"
#include "platform/context/VeltroContext.h"
#include "platform/context/VeltroFeatures.h"
#include "startup/Order.h"

namespace Veltro {
namespace {

using enum ServiceType;

const Row<VeltroContext> jackpotsService(ServiceOrder::Jackpots, [](VeltroContext& context) {
  if (!VeltroFeatures::Instance().Jackpots) return;
  context.Register<IJackpotsService>(
      Public,
      MakeRef<JackpotsService>(MakeRef<JackpotManager>(), context.Ebrix(), context.Router(), context.User()));
});

const Row<VeltroContext> gameUpdateService(ServiceOrder::GameUpdates, [](VeltroContext& context) {
  if (!VeltroFeatures::Instance().DeprecatedGameUpdate) return;
  Log::Debug("GameUpdateFactory", "DEPRECATED game update was selected!");
  // Asks the context for the jackpots service while it runs, so its place in ServiceOrder has to
  // come after that row.
  context.Register<IGameUpdateService>(
      Public, MakeRef<GameUpdateService>(context.Ebrix(), context.Router(), context.Jackpots()));
});

}  // namespace
}  // namespace Veltro
