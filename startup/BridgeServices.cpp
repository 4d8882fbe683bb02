#include "backend/api/IEbrixService.h"
#include "backend/routing/DataRouterService.h"
#include "base/Rows.h"
#include "bridges/analytics/IAdvertisingInfo.h"
#include "bridges/telemetry/TestMonitoring.h"
#include "contracts/session/InitData.h"
#include "platform/context/VeltroContext.h"
#include "platform/device/consent/AppTrackingService.h"
#include "startup/FirebaseFactory.h"

namespace Veltro {
namespace {

// What a device tells whose player has deleted the identifier.
class NobodysIdentifier final : public IAdvertisingInfo {
 public:
  bool HasDataAvailable() const override { return true; }
  Text AdvertisingId() const override { return "00000000-0000-0000-0000-000000000000"; }
  bool IsAdvertisingTrackingEnabled() const override { return false; }
  Ref<Promise<>> RequestAdvertisingIdentifier() override {
    const auto done = MakeRef<Promise<>>();
    done->Dispatch();
    return done;
  }
};

// Only some systems make an app ask the player.
class NoNeedToAsk final : public IAppTrackingManager {
 public:
  bool RequiresTrackingTransparency() const override { return false; }
  AppTrackingStatus Status() const override { return AppTrackingStatus::Unknown; }
  Ref<Promise<AppTrackingStatus>> RequestAuthorisation() override {
    const auto answer = MakeRef<Promise<AppTrackingStatus>>();
    answer->Dispatch(Status());
    return answer;
  }
};

const Row<VeltroContext> monitoring(20, [](VeltroContext& context) {
  context.Register<INewRelicService>(ServiceType::Public, MakeRef<TestMonitoring>());
});

const Row<VeltroContext> tracking(45, [](VeltroContext& context) {
  const auto service = MakeRef<AppTrackingService>(
      [ebrix = context.Ebrix()](Ref<TextMap> payload) { ebrix->SendMobilePayload(std::move(payload)); },
      [ebrix = context.Ebrix()](Ref<EventData> event) { ebrix->LogEvent(std::move(event)); },
      MakeRef<NobodysIdentifier>(), MakeRef<NoNeedToAsk>());
  context.Router()->Subscribe<IInitData>(
      service.Get(), [service = service.Get(), isInitialised = false](const Ref<IInitData>&) mutable {
        if (isInitialised) return;
        Log::Info("AppTracking", "Initialising AppTracingService");
        service->Initialise();
        isInitialised = true;
      });
  context.Register<IAppTrackingService>(ServiceType::Public, service);
});

const Row<VeltroContext> firebase(52, [](VeltroContext& context) {
  const auto factory =
      MakeRef<FirebaseFactory>(context.Router(), context.Ebrix(), context.AppTrackingService());
  context.Register<IFirebase>(ServiceType::Infrastructure, factory->Create());
  context.Register(ServiceType::Internal, factory);  // it still has the id to send
});

}  // namespace
}  // namespace Veltro
