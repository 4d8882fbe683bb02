/*
 * Turns mission rewards that carry a 64-bit amount into queued notifications, and answers each
 * missions update with a request for uncollected rewards, by listening to the missions service
 * from Initialize on.
 */
#include "app/competitions/missions/MissionsModel.h"

#include "app/competitions/IMissionsService.h"
#include "app/popups/Notifications.h"
#include "platform/context/IVeltroContext.h"

namespace Veltro {

void MissionsModel::Initialize() {
  const auto missions = VeltroContext()->Missions();
  if (!missions) return;  // they are switched off
  missions->RewardsUnlocked.Add(this, &MissionsModel::OnRewardsUnlocked);
  missions->Updated.Add(this, &MissionsModel::OnMissionsUpdated);
}

void MissionsModel::OnRewardsUnlocked(const List<Ref<IReward>>& rewards) {
  for (const auto& reward : *rewards) {
    // Rewards of another kind, such as a badge, fail the cast and bring no notification.
    const auto amount = dynamic_pointer_cast<IRewardOf<std::int64_t>>(reward);
    if (amount) Get<INotificationsModel>()->Queue(MakeRef<const MissionRewardNotification>(amount->Value));
  }
}

void MissionsModel::OnMissionsUpdated() { VeltroContext()->Missions()->RefreshUncollectedRewards(); }

}  // namespace Veltro
