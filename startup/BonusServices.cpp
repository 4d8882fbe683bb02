/*
 * Builds the bonus service from the context's parts and registers it for everyone, unless the
 * Bonuses feature is off; then this row registers nothing.
 */
#include "app/economy/bonuses/BonusService.h"
#include "base/Rows.h"
#include "platform/context/VeltroContext.h"
#include "platform/context/VeltroFeatures.h"
#include "startup/Order.h"

namespace Veltro {
namespace {

const Row<VeltroContext> bonusService(ServiceOrder::Bonuses, [](VeltroContext& context) {
  if (!VeltroFeatures::Instance().Bonuses) return;
  const auto api = MakeRef<BonusesApi>(MakeRef<Networking::LumenRequestExecutor>());
  const auto service =
      MakeRef<BonusService>(api, context.Router(), context.Notifications(), context.User(), context.App());
  // Set before the service is registered, so that nobody can look it up without its address.
  service->SetApiConfiguration(context.HostUrl(), "/api");
  context.Register<IBonusService>(ServiceType::Public, service);
});

}  // namespace
}  // namespace Veltro
