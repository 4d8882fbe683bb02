/*
 * Runs the missions model against a fake missions service inside a small scene, raising the
 * service's events by hand and reading what reaches the notifications. At the end it destroys the
 * scene object to see that the model stops listening.
 */
#include "app/competitions/missions/MissionsModel.h"

#include <gtest/gtest.h>

#include "app/competitions/missions/TestMissions.h"
#include "app/ingame/notifications/NotificationsModel.h"
#include "app/popups/Notifications.h"
#include "framework/app/TestModels.h"
#include "lumen/scene/Object.h"
#include "lumen/scene/World.h"

namespace Veltro {
namespace {

class RewardingModels final : public TestModels {
 public:
  const Ref<TestMissions> Missions = MakeRef<TestMissions>();

 private:
  void CreateModels() override {
    TestModels::CreateModels();
    // Registered ahead of the models' initialization, since MissionsModel looks the service up
    // there and would listen to nothing without it.
    Context->Register<IMissionsService>(ServiceType::Public, Missions);
    AddModel<NotificationsModel>();
    AddModel<MissionsModel>();
  }
};

TEST(MissionsModelTest, ShowsTheCoinsOfEachRewardAndAsksForMoreWhenMissionsMove) {
  const Lumen::Handle<RewardingModels> models = Lumen::Object::Make("Models")->Add<RewardingModels>();
  const auto notifications = models->Get<INotificationsModel>();
  models->InitializeModels();
  notifications->SetIsEnabled(true);
  std::string shown;
  notifications->Subscribe<MissionRewardNotification>(
      {[&](const MissionRewardNotification& one) { shown += one.PointsAwarded + " "; }});

  const auto badge = MakeRef<BadgeReward>();
  models->Missions->RewardsUnlocked.Raise(MakeList<Ref<IReward>>({RewardWithId(1), badge, RewardWithId(2)}));
  EXPECT_EQ(shown, "500 500 ");
  EXPECT_FALSE(models->Missions->Rewards);
  models->Missions->Updated.Raise();
  EXPECT_TRUE(models->Missions->Rewards);

  // A reference of its own keeps the service within reach once the models are gone.
  const auto missions = models->Missions;
  models->Owner().Destroy();
  Lumen::World::Step(0);
  EXPECT_FALSE(missions->RewardsUnlocked.HasListeners());
}

}  // namespace
}  // namespace Veltro
