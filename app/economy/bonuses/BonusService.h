#pragma once

#include "app/economy/bonuses/BonusStore.h"
#include "app/economy/bonuses/IBonusService.h"
#include "app/economy/rest/BonusesApi.h"
#include "backend/routing/DataRouterService.h"
#include "base/TextMap.h"
#include "contracts/bonuses/BonusesStatus.h"
#include "contracts/player/Player.h"

namespace Veltro {

// What the service asks of the platform.

using IBonusesDataRouterServiceProvider = IDataRouterService;

class IBonusesNotificationServiceProvider {
 public:
  virtual ~IBonusesNotificationServiceProvider() = default;
  virtual void CancelNotification(std::int32_t id) = 0;
  // The id to cancel it by, or none when it isn't scheduled.
  virtual std::optional<std::int32_t> TryScheduleNotification(const Text& title, const Text& text,
                                                              const Ref<const TextMap>& userData,
                                                              const Text& profile, std::int32_t secondsDelay,
                                                              const Text& localisedTitleKey,
                                                              const Text& localisedTextKey) = 0;
};

class IBonusesUserServiceProvider {
 public:
  virtual ~IBonusesUserServiceProvider() = default;
  virtual Ref<IPlayer> Player() const = 0;
};

class IBonusesApplicationContextProvider {
 public:
  virtual ~IBonusesApplicationContextProvider() = default;
  virtual Text ApiToken() const = 0;
};

class BonusService final : public Tracked, public IBonusService {
 public:
  BonusService(Ref<BonusStore> model, Ref<IBonusesApi> bonusesApi,
               Ref<IBonusesDataRouterServiceProvider> router,
               Ref<IBonusesNotificationServiceProvider> notifications, Ref<IBonusesUserServiceProvider> user,
               Ref<IBonusesApplicationContextProvider> applicationContext);

  Ref<const IBonusStoreReader> BonusStoreReader() const override { return model_; }
  Ref<Promise<Ref<IBonusesCollectResponse>>> CollectBonuses(const std::vector<BonusType>& types) override;
  Ref<Promise<Ref<IBonusesStatusResponse>>> RefreshBonuses() override;
  void SetApiConfiguration(const std::string& host, const std::string& basePath) override;

 private:
  void OnBonuses(const List<Ref<IBonus>>& bonuses);
  void OnUpdate(const Ref<IBonusUpdateNotification>& update);

  void Publish(const List<Ref<IBonus>>& bonuses) const;
  void ScheduleReminders();

  const Ref<BonusStore> model_;
  const Ref<IBonusesDataRouterServiceProvider> router_;
  const Ref<IBonusesApi> bonusesApi_;
  const Ref<IBonusesNotificationServiceProvider> notifications_;
  const Ref<IBonusesUserServiceProvider> user_;
  const Ref<IBonusesApplicationContextProvider> applicationContext_;
  std::int32_t collections_ = 0;  // under way
  std::vector<std::int32_t> scheduledNotifications_;
};

}  // namespace Veltro
