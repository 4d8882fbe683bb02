/*
 * Keeps the bonuses of the current player up to date from lists, pushes and answers to its own
 * requests, and plans a reminder for those that aren't ready. Answers are published through the
 * router and come back to this service as lists, so they take the same path as the server's own. A
 * counter of changes, noted with each question, shows whether an answer may be outdated. Another
 * counter, of collections under way, decides whether a list replaces the store or adds to it.
 */
#include "app/economy/bonuses/BonusService.h"

#include <cmath>

#include "backend/routing/PaymentInDoubt.h"
#include "backend/routing/SamePlayer.h"
#include "base/Format.h"
#include "bridges/notifications/INotificationsService.h"
#include "contracts/bonuses/UnscheduledBonus.h"
#include "contracts/player/Player.h"
#include "contracts/session/ServerConfiguration.h"
#include "core/utilities/Given.h"
#include "platform/context/IApplicationContext.h"

namespace Veltro {
BonusService::BonusService(Ref<IBonusesApi> api, Ref<IDataRouterService> router,
                           Ref<INotificationsService> notifications, Ref<IUserService> user,
                           Ref<IApplicationContext> application)
    : api_(Given(std::move(api), "bonusesApi")),
      router_(Given(std::move(router), "router")),
      notifications_(std::move(notifications)),
      user_(Given(std::move(user), "user")),
      application_(Given(std::move(application), "applicationContext")) {
  router_->Subscribe<Sequence<IBonus>>(this, &BonusService::OnBonuses);
  router_->Subscribe<IBonusUpdateNotification>(this, &BonusService::OnUpdate);
  router_->Subscribe<IBonusConfiguration>(
      this, [this](const Ref<IBonusConfiguration>& sent) { model_->Configuration = sent; });
  // They tell when nobody wants reminders, and a session's bonuses come before them.
  router_->Subscribe<IConfiguration>(this, [this](const Ref<IConfiguration>&) { ScheduleReminders(); });
  // The new counter has to be in place before the empty list is handled. With the old one still
  // above 0 the list would only add, and the earlier player's bonuses would stay. The changes go
  // on counting, so older answers are still known as such.
  user_->UserChanged.Add(this, [this](const Ref<IPlayer>&) {
    pushes_.clear();
    collections_ = MakeRef<std::int32_t>(0);
    OnBonuses(EmptyList());
  });
}

void BonusService::SetApiConfiguration(const std::string& host, const std::string& basePath) {
  api_->Host = host;
  api_->OverrideBasePath = basePath;
}

Ref<BonusService::Promise<Ref<IBonusesCollectResponse>>> BonusService::CollectBonuses(
    const std::vector<BonusType>& types) {
  std::vector<std::string> held;
  for (const BonusType type : types) {
    // A type that isn't held is left out of the request. Of wheel, friends and daily bonus with no
    // friends bonus in the store, two are sent.
    if (const auto bonus = model_->GetBonus(type)) held.push_back(bonus->TypeString.value_or(""));
  }
  const auto answer =
      Paying(router_, api_->BonusCollect(MakeRef<BonusCollectRequestDataParams>(), application_->ApiToken(),
                                         MakeList(std::move(held))));
  // Counted once the request has been made, so an exception from it leaves the count alone. The
  // end is counted on the captured counter, which stays the earlier player's if the user changes
  // meanwhile.
  ++*collections_;
  const auto take = [this, types, changes = changes_](const Ref<IBonusesCollectResponse>& collected) {
    if (auto bonuses = collected->Bonuses) {
      // Something has come since the question was asked, so the answer can't be taken as a whole.
      if (changes != changes_) bonuses = StillNew(types, bonuses, changes);
      // This leads back to OnBonuses while the collection is still counted, so the list is merged
      // and bonuses it doesn't name are kept.
      router_->Publish<Sequence<IBonus>>(bonuses);
    }
    if (collected->User) router_->Publish<IPlayer>(collected->User);
  };
  answer->Then(this, WhileSamePlayer(user_, take))->Finally([collections = collections_] { --*collections; });
  return answer;
}

// What a collection from before those changes tells: of the collected bonuses, since of all others something
// newer may have come. That goes for a gift too, if the next one has been pushed meanwhile. A scheduled bonus
// begins anew only by being collected.
List<Ref<IBonus>> BonusService::StillNew(const std::vector<BonusType>& types,
                                         const List<Ref<IBonus>>& bonuses, std::int32_t changes) {
  std::vector<Ref<IBonus>> chosen;
  bool isInDoubt = false;
  for (const auto& bonus : *bonuses) {
    if (std::ranges::find(types, bonus->Type) == types.end()) continue;
    const auto push = pushes_.find(bonus->Type);
    // With a gift pushed as change 1, a collection asked at 1 and the next gift pushed as change
    // 2, 2 is above 1 and the answer's gift is held back. A scheduled bonus is taken in spite of a
    // later push.
    if (push == pushes_.end() || push->second <= changes || dynamic_pointer_cast<IScheduledBonus>(bonus)) {
      chosen.push_back(bonus);
    } else {
      isInDoubt = true;
    }
  }
  if (isInDoubt) RefreshBonuses();  // the push may have left before the gift was collected
  return MakeList(std::move(chosen));
}

Ref<BonusService::Promise<Ref<IBonusesStatusResponse>>> BonusService::RefreshBonuses() {
  const auto answer = api_->BonusStatus(application_->ApiToken());
  answer->Then(this, [this, changes = changes_](const Ref<IBonusesStatusResponse>& status) {
    if (changes != changes_) {
      // Asks with the new count and goes on so until nothing comes in between. The caller's
      // promise is that of the first question.
      RefreshBonuses();  // the answer may be older than what has come since
    } else if (status->Bonuses) {
      router_->Publish<Sequence<IBonus>>(status->Bonuses);
    }
  });
  return answer;
}

void BonusService::OnBonuses(const List<Ref<IBonus>>& bonuses) {
  // Raised by the service's own publications too, so a status asked for before them is asked for
  // again.
  ++changes_;
  // Until all collections have ended, a list may tell only of what one of them has collected.
  if (*collections_ > 0) {
    model_->UpdateStore(bonuses);
  } else {
    model_->PopulateStore(bonuses);
  }
  ScheduleReminders();
}

void BonusService::OnUpdate(const Ref<IBonusUpdateNotification>& update) {
  if (const auto bonuses = update->BonusesStatus->Bonuses) {
    // One number for the whole push, noted for each type in it.
    ++changes_;
    for (const auto& bonus : *bonuses) pushes_[bonus->Type] = changes_;
    // The store comes before the gifts are told, so a listener that looks there finds the new one.
    model_->UpdateStore(bonuses);
    ScheduleReminders();
    for (const auto& bonus : *bonuses) {
      // Stops at the first kind that fits, so a gift is told once.
      router_->TryPublish<IManualOtherBonus>(bonus) ||
          router_->TryPublish<IManualVipDiscretionaryBonus>(bonus) ||
          router_->TryPublish<IManualVipWeeklyBonus>(bonus);
    }
  }
  // The win is told apart from the bonuses, and an update may carry either or both.
  if (!update->WinInfo || !update->VaultInstances) return;
  model_->UpdateStore(update->VaultInstances);
  const auto& win = update->WinInfo;
  // A win without a user counts as somebody else's, and so does a named one while the player's own
  // id isn't known.
  const bool isOwn = win->User && win->User->GameAccountId == user_->Player()->GameAccountId;
  if (!isOwn && std::ranges::any_of(*win->Prizes, [](const auto& prize) { return prize->ShowWinPopup; })) {
    router_->Publish<IRewardBonusWinInfo>(win);
  }
}

// One for each bonus that the player waits for.
void BonusService::ScheduleReminders() {
  if (!notifications_) return;
  // The old ones are cancelled first, so a list that comes twice doesn't remind twice. The member
  // is emptied before the loop begins.
  for (const std::int32_t id : std::exchange(reminders_, {})) notifications_->CancelNotification(id);
  for (const auto& bonus : model_->EnumerateBonusWithType<IScheduledBonus>()) {
    const double seconds = ScheduledBonusExtensions::GetTimeRemaining(*bonus).TotalSeconds();
    if (seconds <= 0) continue;
    const auto data = TextMap::Of({{"ref", bonus->NotificationRef.value_or("")},
                                   {"ca", ToText(bonus->NotificationCampaign)},
                                   {"ch", ToText(bonus->NotificationChannel)}});
    // Rounded up, so that 90.2 seconds become 91 and the reminder doesn't come before the bonus is
    // ready.
    const auto id = notifications_->TryScheduleNotification(
        bonus->NotificationTitle, bonus->NotificationText, data, bonus->NotificationProfile,
        static_cast<std::int32_t>(std::ceil(seconds)), bonus->LocalisedNotificationTitle,
        bonus->LocalisedNotificationText);
    if (id) reminders_.push_back(*id);
  }
}

}  // namespace Veltro
