#include "app/economy/bonuses/BonusService.h"

#include <cmath>

#include "base/Format.h"
#include "contracts/bonuses/UnscheduledBonus.h"
#include "core/utilities/Given.h"

namespace Veltro {

BonusService::BonusService(Ref<BonusStore> model, Ref<IBonusesApi> bonusesApi,
                           Ref<IBonusesDataRouterServiceProvider> router,
                           Ref<IBonusesNotificationServiceProvider> notifications,
                           Ref<IBonusesUserServiceProvider> user,
                           Ref<IBonusesApplicationContextProvider> applicationContext)
    : model_(Given(std::move(model), "model")),
      router_(Given(std::move(router), "router")),
      bonusesApi_(Given(std::move(bonusesApi), "bonusesApi")),
      notifications_(Given(std::move(notifications), "notifications")),
      user_(Given(std::move(user), "user")),
      applicationContext_(Given(std::move(applicationContext), "applicationContext")) {
  router_->Subscribe<Sequence<IBonus>>(this, &BonusService::OnBonuses);
  router_->Subscribe<IBonusUpdateNotification>(this, &BonusService::OnUpdate);
  router_->Subscribe<IBonusConfiguration>(
      this, [this](const Ref<IBonusConfiguration>& sent) { model_->Configuration = sent; });
}

void BonusService::SetApiConfiguration(const std::string& host, const std::string& basePath) {
  bonusesApi_->Host = host;
  bonusesApi_->OverrideBasePath = basePath;
}

Ref<BonusService::Promise<Ref<IBonusesCollectResponse>>> BonusService::CollectBonuses(
    const std::vector<BonusType>& types) {
  std::vector<std::string> held;
  for (const BonusType type : types) {
    if (const auto bonus = model_->GetBonus(type)) held.push_back(bonus->TypeString.value_or(""));
  }
  const auto answer = bonusesApi_->BonusCollect(MakeRef<BonusCollectRequestDataParams>(),
                                                applicationContext_->ApiToken(), MakeList(std::move(held)));
  ++collections_;
  answer
      ->Then(this,
             [this](const Ref<IBonusesCollectResponse>& collected) {
               Publish(collected->Bonuses);
               if (collected->User) router_->Publish<IPlayer>(collected->User);
             })
      ->Finally(this, [this] { --collections_; });
  return answer;
}

Ref<BonusService::Promise<Ref<IBonusesStatusResponse>>> BonusService::RefreshBonuses() {
  const auto answer = bonusesApi_->BonusStatus(applicationContext_->ApiToken());
  answer->Then(this, [this](const Ref<IBonusesStatusResponse>& status) { Publish(status->Bonuses); });
  return answer;
}

void BonusService::Publish(const List<Ref<IBonus>>& bonuses) const {
  if (bonuses) router_->Publish<Sequence<IBonus>>(bonuses);
}

void BonusService::OnBonuses(const List<Ref<IBonus>>& bonuses) {
  // Until all collections have ended, a list may tell only of what one of them has collected.
  if (collections_ > 0) {
    model_->UpdateStore(bonuses);
  } else {
    model_->PopulateStore(bonuses);
  }
  ScheduleReminders();
}

void BonusService::OnUpdate(const Ref<IBonusUpdateNotification>& update) {
  if (const auto bonuses = update->BonusesStatus->Bonuses) {
    model_->UpdateStore(bonuses);
    ScheduleReminders();
    for (const auto& bonus : *bonuses) {
      router_->TryPublish<IManualOtherBonus>(bonus) ||
          router_->TryPublish<IManualVipDiscretionaryBonus>(bonus) ||
          router_->TryPublish<IManualVipWeeklyBonus>(bonus);
    }
  }
  if (!update->WinInfo || !update->VaultInstances) return;
  model_->UpdateStore(update->VaultInstances);
  const auto& win = update->WinInfo;
  const bool isOwn = win->User && win->User->GameAccountId == user_->Player()->GameAccountId;
  if (!isOwn && std::ranges::any_of(*win->Prizes, [](const auto& prize) { return prize->ShowWinPopup; })) {
    router_->Publish<IRewardBonusWinInfo>(win);
  }
}

// One for each bonus that the player waits for.
void BonusService::ScheduleReminders() {
  for (const std::int32_t id : std::exchange(scheduledNotifications_, {})) {
    notifications_->CancelNotification(id);
  }
  for (const auto& bonus : model_->EnumerateBonusWithType<IScheduledBonus>()) {
    const double seconds = ScheduledBonusExtensions::GetTimeRemaining(*bonus).TotalSeconds();
    if (seconds <= 0) continue;
    const auto data = TextMap::Of({{"ref", bonus->NotificationRef.value_or("")},
                                   {"ca", ToText(bonus->NotificationCampaign)},
                                   {"ch", ToText(bonus->NotificationChannel)}});
    const auto id = notifications_->TryScheduleNotification(
        bonus->NotificationTitle, bonus->NotificationText, data, bonus->NotificationProfile,
        static_cast<std::int32_t>(std::ceil(seconds)), bonus->LocalisedNotificationTitle,
        bonus->LocalisedNotificationText);
    if (id) scheduledNotifications_.push_back(*id);
  }
}

}  // namespace Veltro
