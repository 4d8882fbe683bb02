#include "app/economy/bonuses/BonusService.h"
#include "backend/routing/IUserService.h"
#include "base/Rows.h"
#include "bridges/notifications/INotificationsService.h"
#include "core/toolkit/VirtualLumen.h"
#include "platform/context/IApplicationContext.h"
#include "platform/context/VeltroContext.h"
#include "platform/context/VeltroFeatures.h"

namespace Veltro {
namespace {

class BonusesNotificationServiceProvider final : public IBonusesNotificationServiceProvider {
 public:
  explicit BonusesNotificationServiceProvider(Ref<INotificationsService> service)
      : service_(std::move(service)) {}

  void CancelNotification(std::int32_t id) override {
    if (service_) service_->CancelNotification(id);
  }
  std::optional<std::int32_t> TryScheduleNotification(const Text& title, const Text& text,
                                                      const Ref<const TextMap>& userData, const Text& profile,
                                                      std::int32_t secondsDelay,
                                                      const Text& localisedTitleKey,
                                                      const Text& localisedTextKey) override {
    if (!service_) return {};
    return service_->TryScheduleNotification(title, text, userData, profile, secondsDelay, localisedTitleKey,
                                             localisedTextKey);
  }

 private:
  const Ref<INotificationsService> service_;  // may be absent
};

class BonusesUserServiceProvider final : public IBonusesUserServiceProvider {
 public:
  explicit BonusesUserServiceProvider(Ref<IUserService> service) : service_(std::move(service)) {}

  Ref<IPlayer> Player() const override { return service_->Player(); }

 private:
  const Ref<IUserService> service_;
};

class BonusesApplicationContextProvider final : public IBonusesApplicationContextProvider {
 public:
  explicit BonusesApplicationContextProvider(Ref<IApplicationContext> app) : app_(std::move(app)) {}

  Text ApiToken() const override { return app_ ? app_->ApiToken() : Text(); }

 private:
  const Ref<IApplicationContext> app_;  // may be absent
};

class BonusServiceFactory final : public IServiceFactory<IBonusService> {
 public:
  explicit BonusServiceFactory(const IInternalContext& context) : context_(context) {}

  bool ShouldRegister() const override { return VeltroFeatures::Instance().Bonuses; }
  Veltro::ServiceType ServiceType() const override { return ServiceType::Public; }
  Ref<IBonusService> Create() override {
    const auto executor = MakeRef<Networking::LumenRequestExecutor>(
        VirtualLumen::Lumen::Instance(), VirtualLumen::CoroutineScheduler::Instance());
    const auto service =
        MakeRef<BonusService>(MakeRef<BonusStore>(), MakeRef<BonusesApi>(executor), context_.Router(),
                              MakeRef<BonusesNotificationServiceProvider>(context_.Notifications()),
                              MakeRef<BonusesUserServiceProvider>(context_.User()),
                              MakeRef<BonusesApplicationContextProvider>(context_.App()));
    service->SetApiConfiguration(context_.HostUrl(), "/api");
    return service;
  }

 private:
  const IInternalContext& context_;
};

const Row<VeltroContext> bonusService(29, [](VeltroContext& context) {
  context.Register(BonusServiceFactory(context));
});

}  // namespace
}  // namespace Veltro
