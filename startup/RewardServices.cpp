/*
 * Declares rows that pair a place in ServiceOrder with a function that registers a service in the
 * context. The functions build a service from what they take out of the context, so whatever they
 * ask for has to be registered earlier. Apart from the timers, each is bound to a feature switch.
 */
#include "app/economy/rewards/Inventory.h"
#include "app/economy/rewards/ProgressionMeters.h"
#include "app/economy/rewards/RewardsService.h"
#include "backend/api/IEbrixService.h"
#include "backend/routing/IUserService.h"
#include "base/Rows.h"
#include "platform/context/VeltroContext.h"
#include "platform/context/VeltroFeatures.h"
#include "startup/Order.h"

namespace Veltro {
namespace {

using enum ServiceType;

const Row<VeltroContext> expirationTimers(ServiceOrder::ExpirationTimers, [](VeltroContext& context) {
  context.Register<IExpirationTimerFactory>(Internal, MakeRef<ExpirationTimerFactory>());
});

// Needs the timer factory of the row above, so ServiceOrder has to place ExpirationTimers before
// ProgressionMeters.
const Row<VeltroContext> meters(ServiceOrder::ProgressionMeters, [](VeltroContext& context) {
  if (!VeltroFeatures::Instance().ProgressionMeters) return;
  const auto manager = MakeRef<ProgressionMeters::Manager>(context.Get<IExpirationTimerFactory>());
  context.Register<IProgressionMeterService>(
      Public, MakeRef<ProgressionMeterService>(manager, context.Ebrix(), context.Router()));
});

const Row<VeltroContext> rewards(ServiceOrder::Rewards, [](VeltroContext& context) {
  // With the feature off this row registers nothing, so IRewardsService isn't to be had from it.
  if (!VeltroFeatures::Instance().Rewards) return;
  context.Register<IRewardsService>(
      Public,
      MakeRef<RewardsService>(MakeRef<RewardsManager>(), context.Ebrix(), context.Router(), context.User()));
});

const Row<VeltroContext> inventory(ServiceOrder::Inventory, [](VeltroContext& context) {
  if (!VeltroFeatures::Instance().Inventory) return;
  // The time and the deferred calls must already be in the context.
  const auto manager = MakeRef<InventoryManager>(context.Get<ITime>(), context.Get<IDeferredCallFactory>());
  context.Register<IInventoryService>(Public,
                                      MakeRef<InventoryService>(manager, context.Router(), context.User()));
});

}  // namespace
}  // namespace Veltro
