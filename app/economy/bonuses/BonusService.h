#pragma once

#include <map>

#include "app/economy/bonuses/BonusStore.h"
#include "app/economy/bonuses/IBonusService.h"
#include "app/economy/rest/BonusesApi.h"
#include "backend/routing/DataRouterService.h"
#include "contracts/bonuses/BonusesStatus.h"

namespace Veltro {

class IApplicationContext;
class INotificationsService;
class IUserService;

class BonusService final : public Tracked, public IBonusService {
 public:
  // Without notifications it reminds of nothing.
  BonusService(Ref<IBonusesApi> api, Ref<IDataRouterService> router, Ref<INotificationsService> notifications,
               Ref<IUserService> user, Ref<IApplicationContext> application);

  Ref<const IBonusStoreReader> BonusStoreReader() const override { return model_; }
  Ref<Promise<Ref<IBonusesCollectResponse>>> CollectBonuses(const std::vector<BonusType>& types) override;
  Ref<Promise<Ref<IBonusesStatusResponse>>> RefreshBonuses() override;
  void SetApiConfiguration(const std::string& host, const std::string& basePath) override;

 private:
  void OnBonuses(const List<Ref<IBonus>>& bonuses);
  void OnUpdate(const Ref<IBonusUpdateNotification>& update);
  void ScheduleReminders();
  List<Ref<IBonus>> StillNew(const std::vector<BonusType>& types, const List<Ref<IBonus>>& bonuses,
                             std::int32_t changes);

  const Ref<BonusStore> model_ = MakeRef<BonusStore>();
  const Ref<IBonusesApi> api_;
  const Ref<IDataRouterService> router_;
  const Ref<INotificationsService> notifications_;  // may be absent
  const Ref<IUserService> user_;
  const Ref<IApplicationContext> application_;
  // Under way for this player. The next one has a count of her own.
  Ref<std::int32_t> collections_ = MakeRef<std::int32_t>(0);
  std::int32_t changes_ = 0;                  // answers to questions from before the last one may be outdated
  std::map<BonusType, std::int32_t> pushes_;  // which change brought the last one
  std::vector<std::int32_t> reminders_;
};

}  // namespace Veltro
