/*
 * Runs the real model among test models and records what reaches the listeners as text in Shown,
 * so that a test compares content and order at once. The model starts disabled and without
 * listeners, so the order of a test's calls decides what waits, what is shown and what is lost.
 * The tests at the end check values of jackpot notifications without this model.
 */
#include "app/ingame/notifications/NotificationsModel.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "app/ingame/jackpots/JackpotStore.h"
#include "app/ingame/jackpots/TestJackpots.h"
#include "app/ingame/notifications/GameNotifications.h"
#include "app/ingame/notifications/NotificationPolicies.h"
#include "app/popups/Notifications.h"
#include "core/log/LogTargets.h"
#include "framework/app/TestModels.h"
#include "lumen/device/TestLog.h"

namespace Veltro {
namespace {

using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

class Notifications final : public TestModels {
  void CreateModels() override {
    TestModels::CreateModels();
    AddModel<NotificationsModel>();
  }
};

// Three classes of notifications, one for each of the model's policies.
class NotificationsModelTest : public Tracked, public testing::Test {
 protected:
  NotificationsModelTest() { Logger::Instance().AddLogTarget(MakeRef<ConsoleLogTarget>()); }

  void QueueMission(std::int64_t points) { model.Queue(MakeRef<const MissionRewardNotification>(points)); }
  void QueueCoins(std::int64_t coins) { model.Queue(MakeRef<const CoinsAwardedNotification>(coins)); }
  // The listener reads only LineBet, so the other arguments can be null.
  void QueueMultiplier(std::int64_t bet) {
    model.Queue(MakeRef<const JackpotScalableNotification>(nullptr, bet, nullptr));
  }

  void SubscribeToAll() {
    model.Subscribe(missions);
    model.Subscribe(coins);
    model.Subscribe(multipliers);
  }

  std::vector<std::string> Shown;
  const Listener<const MissionRewardNotification&> missions{
      this, [this](const auto& one) { Shown.push_back("mission " + one.PointsAwarded); }};
  const Listener<const CoinsAwardedNotification&> coins{
      this, [this](const auto& one) { Shown.push_back("coins " + NumberText(one.CoinsAwarded)); }};
  const Listener<const JackpotScalableNotification&> multipliers{
      this, [this](const auto& one) { Shown.push_back("bet " + NumberText(one.LineBet)); }};
  const Lumen::TestLog log;
  // Built after log, which so hears what the models write while they are created, and before
  // model, which refers into them.
  const Lumen::Handle<Notifications> models = Lumen::Object::Make("Models")->Add<Notifications>();
  NotificationsModel& model = *models->Get<NotificationsModel>();
};

// Five of each kind are queued by turns. The queues hold four, so number 1 drops out of missions
// and coins, and of the unique ones only bet 5 is left. They come by policy, not in the order of
// queueing.
TEST_F(NotificationsModelTest, WhileSwitchedOffTheLatestWaitAndThenComeKindByKind) {
  int enabled = 0, disabled = 0;
  model.Enabled.Add(this, [&] { ++enabled; });
  model.Disabled.Add(this, [&] { ++disabled; });
  SubscribeToAll();
  for (int i = 1; i <= 5; ++i) {
    QueueMultiplier(i);
    QueueCoins(i);
    QueueMission(i);
  }
  EXPECT_THAT(Shown, IsEmpty());

  model.SetIsEnabled(true);
  // Changes nothing, so Enabled is raised only once.
  model.SetIsEnabled(true);
  EXPECT_THAT(Shown, ElementsAre("mission 2", "mission 3", "mission 4", "mission 5", "coins 2", "coins 3",
                                 "coins 4", "coins 5", "bet 5"));
  EXPECT_EQ(enabled, 1);

  model.SetIsEnabled(false);
  QueueCoins(6);
  EXPECT_EQ(disabled, 1);
  EXPECT_EQ(Shown.size(), 9u);
  model.SetIsEnabled(true);
  EXPECT_EQ(Shown.back(), "coins 6");
}

TEST_F(NotificationsModelTest, AnotherPlayerHearsNothingOfWhatHasWaited) {
  QueueMission(1);
  QueueMultiplier(1);
  // The model ignores the player it is given, so null will do. Its policies stay, as coins 2
  // shows.
  models->Context->User()->UserChanged.Raise(nullptr);
  SubscribeToAll();
  QueueCoins(2);
  model.SetIsEnabled(true);
  EXPECT_THAT(Shown, ElementsAre("coins 2"));
}

TEST_F(NotificationsModelTest, TheyWaitForTheFirstListenerAndNotForTheRightOne) {
  model.SetIsEnabled(true);
  QueueCoins(1);
  model.Subscribe(coins);
  EXPECT_THAT(Shown, IsEmpty());
  model.DispatchPending();
  // The coins listener lets everything out at once, but nobody listens to missions yet, so mission
  // 2 is gone before SubscribeToAll().
  QueueMission(2);
  SubscribeToAll();
  model.DispatchPending();
  EXPECT_THAT(Shown, ElementsAre("coins 1"));
}

TEST_F(NotificationsModelTest, AHandlerThatThrowsCostsNobodyElseANotification) {
  // Subscribed first, so it throws before the recording listener has its turn.
  model.Subscribe<MissionRewardNotification>(
      {this, [](const MissionRewardNotification&) { throw Exception("no room for it"); }});
  SubscribeToAll();
  QueueMission(1);
  QueueMission(2);
  QueueCoins(3);
  model.SetIsEnabled(true);
  EXPECT_THAT(Shown, ElementsAre("mission 1", "mission 2", "coins 3"));
  EXPECT_THAT(log, Contains(HasSubstr("MissionRewardNotification was not shown: ")));
  EXPECT_THAT(log, Contains(HasSubstr("no room for it")));
}

TEST_F(NotificationsModelTest, WhoUnsubscribesTakesNobodyAlong) {
  Tracked other;
  // Removes the second handler while coins 1 is being published. Publish() goes through the
  // handlers it took at the start, so coins 1 is still recorded, but coins 2 reaches only the
  // third.
  model.Subscribe<CoinsAwardedNotification>(
      {this, [this](const CoinsAwardedNotification&) { model.Unsubscribe(coins); }});
  model.Subscribe(coins);
  model.Subscribe<CoinsAwardedNotification>(
      {&other, [this](const CoinsAwardedNotification&) { Shown.emplace_back("other"); }});
  model.Unsubscribe(missions);
  model.SetIsEnabled(true);
  QueueCoins(1);  // still reaches all that were there when it came
  QueueCoins(2);
  EXPECT_THAT(Shown, ElementsAre("coins 1", "other", "other"));
}

TEST_F(NotificationsModelTest, OnceTheLastListenerIsGoneTheyWaitAgain) {
  model.SetIsEnabled(true);
  {
    // Its listener ends with the scope and coins is taken off again, so nobody is left to let
    // coins 1 out.
    Tracked screen;
    model.Subscribe<MissionRewardNotification>({&screen, [](const MissionRewardNotification&) {}});
    model.Subscribe(coins);
    model.Unsubscribe(coins);
  }
  QueueCoins(1);
  SubscribeToAll();
  model.DispatchPending();
  EXPECT_THAT(Shown, ElementsAre("coins 1"));
}

TEST_F(NotificationsModelTest, HandlersMayQueueMoreAndUnsubscribeAll) {
  SubscribeToAll();
  // With coins 1 this queues mission 10, which a nested dispatch shows before coins 2. The
  // recording listener has coins 2 first, then everything is cleared, so coins 3 finds no
  // callback.
  model.Subscribe<CoinsAwardedNotification>({this, [this](const CoinsAwardedNotification& one) {
                                               if (one.CoinsAwarded == 1) QueueMission(10);
                                               if (one.CoinsAwarded == 2) model.UnsubscribeAll();
                                             }});
  for (int i = 1; i <= 3; ++i) QueueCoins(i);
  model.SetIsEnabled(true);
  EXPECT_THAT(Shown, ElementsAre("coins 1", "mission 10", "coins 2"));
  // The policies went with the listeners, so this one has nowhere to wait.
  QueueCoins(4);
  EXPECT_THAT(log, Contains(HasSubstr("to Queued1 however policy is not added.")));
}

TEST_F(NotificationsModelTest, EachTypeHasOnePolicy) {
  // Another class of policy, but the same type, so the queue from Initialize() stays.
  model.AddPolicy(MakeRef<UniqueNotificationPolicy>(PolicyTypes::Queued));
  EXPECT_THAT(log, Contains(HasSubstr("Warning: Policy of type Queued is already added!")));
  // Removes that queue although another object is passed. The second call finds none left and
  // warns.
  model.RemovePolicy(MakeRef<UniqueNotificationPolicy>(PolicyTypes::Queued));
  model.RemovePolicy(MakeRef<UniqueNotificationPolicy>(PolicyTypes::Queued));
  EXPECT_THAT(log, Contains(HasSubstr("Warning: Policy of type Queued is not added!")));

  // A limit of 0 is no limit: all six missions wait and are shown.
  model.AddPolicy(MakeRef<QueuedNotificationPolicy>(0));
  for (int i = 1; i <= 6; ++i) QueueMission(i);
  SubscribeToAll();
  model.SetIsEnabled(true);
  EXPECT_EQ(Shown.size(), 6u);
  // Has no policy type, so the warning has nothing between its two spaces.
  model.Queue(MakeRef<const ClubOvertakeNotification>("Night Owls"));
  EXPECT_THAT(log, Contains(HasSubstr("Attempted to add notification to  however")));
}

// ---- What the notifications of jackpots know

TEST(JackpotQualifyingNotificationTest, TheLineBetIsATotalBetWithoutTheGamesMultiplier) {
  // The total bet is 500. Divided by 20 it gives 25, and by 30 it gives 16, as the rest is cut
  // off. A multiplier of 0 gives 0 and no division by zero, and without one the bet stays 500.
  const struct {
    std::optional<std::int32_t> multiplier;
    std::int64_t lineBet;
  } cases[] = {{20, 25}, {30, 16}, {0, 0}, {{}, 500}};
  for (const auto& [multiplier, lineBet] : cases) {
    const auto game = MakeRef<GameConfiguration>();
    game->BetMultiplier = multiplier;
    EXPECT_EQ(JackpotQualifyingNotification(nullptr, 500, true, game).LineBet(), lineBet);
  }
}

class JackpotWinNotificationTest : public JackpotsTest {};

TEST_F(JackpotWinNotificationTest, ATierHasANameOrAPlace) {
  StartSession({JackpotFor("wap", 1, 1, 9, {"mini", "GRAND", "bonus", "maxi", "third"})},
               {GameWith(12, {1})});
  const auto tiers = jackpots->GetAllTiers();
  // Indexed by position, so the order in which the tiers are returned doesn't matter. The number
  // of tiers is asserted before the loop uses these indexes.
  const TierName names[] = {TierName::Mini, TierName::Grand, TierName::Minor, TierName::Mini,
                            TierName::Unknown};
  ASSERT_EQ(tiers.size(), std::size(names));
  for (const auto& tier : tiers) {
    const JackpotWinNotification win({nullptr, tier->Type(), tier, tier->DisplayType()}, nullptr, nullptr);
    EXPECT_EQ(win.TierName(), names[static_cast<std::size_t>(tier->Position())]) << tier->Position();
  }
}

}  // namespace
}  // namespace Veltro
