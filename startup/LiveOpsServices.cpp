#include "app/liveops/events/LiveOpsFactory.h"
#include "app/liveops/events/LiveOpsService.h"
#include "base/Rows.h"
#include "core/threads/LumenHelper.h"
#include "core/threads/VeltroSingleton.h"
#include "platform/context/VeltroContext.h"
#include "platform/context/VeltroFeatures.h"

namespace Veltro {
namespace {

const Row<VeltroContext> liveEvents(34, [](VeltroContext& context) {
  if (!VeltroFeatures::Instance().LiveOps) return;
  const Ref<LumenHelper> lifecycle =
      VeltroSingleton::GetMonoBehaviourSingletonObject<LumenHelper>(false)->Shared<LumenHelper>();
  const auto service = LiveOpsFactory::Create(context, lifecycle);
  context.LogLevelSet.Add(service.Get(), [service = service.Get()](LogLevel level) {
    const bool isDebug = level != LogLevel::None;
    service->SetWebsocketLogLevel(isDebug ? Websocket::LogLevel::Debug : Websocket::LogLevel::Info);
    service->SetIsDebug(isDebug);
  });
  context.Register<ILiveOpsService>(ServiceType::Public, service);
});

}  // namespace
}  // namespace Veltro
