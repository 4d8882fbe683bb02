#include "app/economy/bonuses/BonusService.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "app/economy/TestEconomy.h"
#include "backend/api/RequestRecords.h"
#include "bridges/notifications/INotificationsService.h"
#include "contracts/bonuses/UnscheduledBonus.h"
#include "contracts/registry/TestRecords.h"
#include "contracts/session/GameUpdate.h"
#include "lumen/device/TestFolders.h"
#include "lumen/scene/Object.h"
#include "lumen/scene/TestFrames.h"
#include "platform/context/ApplicationContext.h"
#include "sandbox/server/Server.h"

namespace Veltro {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// Keeps the reminders that wait.
struct Reminders final : INotificationsService {
  std::map<std::int32_t, std::string> Waiting;
  std::int32_t LastId = 0;

  Text RawDeviceToken() const override { return {}; }
  void Initialise(Ref<INotificationsSettings>) override {}
  // Forgets the reminder, so what is left in the map is what a player would still get.
  void CancelNotification(std::int32_t id) override { Waiting.erase(id); }
  std::optional<std::int32_t> TryScheduleNotification(const Text& title, const Text&,
                                                      const Ref<const TextMap>& data, const Text&,
                                                      std::int32_t seconds, const Text&,
                                                      const Text&) override {
    // Refuses a reminder without a title, which lets a test leave a bonus out by giving it none.
    if (!title) return {};
    Waiting[++LastId] = Format("{0} in {1} s", title, seconds);
    for (const auto& [key, value] : *data) Waiting[LastId] += Format(" {0}={1}", key, value);
    return LastId;
  }
};

class BonusServiceTest : public testing::Test {
 protected:
  // The model looks the service up in the context, so it has to be registered before a test
  // collects something.
  BonusServiceTest() {
    application->SetApiToken("T");
    service->SetApiConfiguration(server.Url(), "/api");
    models->Context->Register<IBonusService>(ServiceType::Public, service);
  }

  // More members can be appended, each beginning with a comma.
  static std::string Wheel(std::int32_t secondsLeft, const std::string& members = {}) {
    return R"({"id": 1, "type": "spin_wheel_bonus", "prizes": [], "selected_prize_index": 0, "time_left": )" +
           std::to_string(secondsLeft) + members + "}";
  }
  // One that has nothing but its type.
  static std::string Plain(const std::string& type) { return R"({"id": 2, "type": ")" + type + R"("})"; }

  void Send(const std::string& bonuses) const {
    models->Router->Publish<Sequence<IBonus>>(
        Read<BonusesStatus>(R"({"bonuses": [)" + bonuses + "]}")->Bonuses);
  }
  void Push(const std::string& update) const {
    models->Router->Publish<IBonusUpdateNotification>(Read<BonusUpdateNotification>(update));
  }
  // Counts by the common base, so a bonus of whatever type is included.
  std::size_t HeldCount() const {
    return service->BonusStoreReader()->EnumerateBonusWithType<IBonus>().size();
  }
  template <class... Promises>
  static void Await(const Promises&... promises) {
    // Failed promises end the wait as well, so the tests check the state themselves where it
    // matters.
    Lumen::StepUntil([&] { return ((promises->State() != PromiseState::Pending) && ...); }, 1);
  }

  const Lumen::TestFolders folders;
  Server server;
  const Lumen::Handle<TestEconomy> models = Lumen::Object::Make("Models")->Add<TestEconomy>();
  const Lumen::Handle<IBonusModel> bonuses = models->Get<IBonusModel>();
  const Ref<Reminders> reminders = MakeRef<Reminders>();
  const Ref<ApplicationContext> application = MakeRef<ApplicationContext>();
  // Declared last, since it is built from the members above it.
  const Ref<BonusService> service =
      MakeRef<BonusService>(MakeRef<BonusesApi>(MakeRef<Networking::LumenRequestExecutor>()), models->Router,
                            reminders, models->User, application);
};

TEST_F(BonusServiceTest, ACollectionWhoseAnswerIsLostIsSentAgain) {
  server.Serve("/api/bonuses/collect", [](const auto&) {
    return ServerAnswer{200, R"({"bonuses": [)" + Wheel(86400) + R"(], "user": {"balance": 121000}})"};
  });
  // The first answer is lost on its way and the second one arrives, which is why two requests are
  // expected below.
  server.CutNext("/api/bonuses/collect");
  Send(Wheel(0) + R"(, {"id": 2, "type": "daily_bonus", "visits": 1, "tiers": []})");
  std::int64_t balance = 0;
  const auto collection =
      bonuses->Collect({BonusType::SpinWheelBonus, BonusType::FriendsBonus, BonusType::DailyReturnBonus});
  // The balance is read inside the handler, so this also shows that the player's record is
  // published before the screen hears of the end.
  collection->Then([&] { balance = models->Get<IWalletModel>()->ServerBalance().Value(); });
  Await(collection);
  EXPECT_EQ(balance, 121000);
  // The wheel now has 86400 seconds left. The answer doesn't name the daily bonus, which therefore
  // stays as it was.
  EXPECT_FALSE(bonuses->IsBonusReady<ISpinWheelBonus>());
  EXPECT_TRUE(bonuses->IsBonusReady<IDailyReturnBonus>());

  const auto requests = server.Requests("/api/bonuses/collect");
  ASSERT_EQ(requests.size(), 2);
  // Both requests have to be alike. The friends bonus is missing from them because the player
  // holds none.
  for (const ServerRequest& request : requests) {
    EXPECT_EQ(request.Method + " " + request.Target + " " + request.Body,
              "POST /api/bonuses/collect?api_token=T&bonus_type%5B%5D=spin_wheel_bonus"
              "&bonus_type%5B%5D=daily_bonus {}");
  }
}

TEST_F(BonusServiceTest, AnAnswerThatNamesNothingHasFailed) {
  // The status is 200, so it is the empty body that makes this a failure.
  server.Serve("/api/bonuses/collect", [](const auto&) { return ServerAnswer{200, "{}"}; });
  Send(Wheel(0));
  const auto collection = bonuses->Collect(BonusType::SpinWheelBonus);
  Await(collection);
  EXPECT_EQ(collection->State(), PromiseState::Failed);
  EXPECT_TRUE(bonuses->IsRefused(BonusType::SpinWheelBonus));
  EXPECT_FALSE(bonuses->IsRefused(BonusType::TimeBonus));

  // It may have been booked.
  ASSERT_EQ(models->Ebrix->Calls.size(), 1);
  // The wallet then asks for the player's record, as the balance may have changed in spite of the
  // failure.
  EXPECT_TRUE(models->Ebrix->Calls[0].Argument<Ref<GameUpdateRequest>>()->User);
  const auto player = MakeRef<Player>();
  player->Balance = 121'000;
  // The record comes before the reply, so the new balance is known when the wallet brings its
  // display up to date.
  models->Router->Publish<IPlayer>(player);
  models->Ebrix->Reply(MakeRef<GameUpdate>());
  EXPECT_EQ(models->Get<IWalletModel>()->DisplayBalance().Value(), 121'000);

  // Resetting the models forgets the refusal, as a new session would.
  models->ResetModels();
  EXPECT_FALSE(bonuses->IsRefused(BonusType::SpinWheelBonus));
}

TEST_F(BonusServiceTest, WhileAnyCollectionIsUnderWayListsOnlyAdd) {
  // Each answer names only what was collected.
  server.Serve("/api/bonuses/collect", [](const ServerRequest& request) {
    const Text type = request.Field("bonus_type[]");
    // A request that names no type is refused, which happens below for a bonus the player doesn't
    // hold.
    if (!type) return ServerAnswer{500};
    return ServerAnswer{200, R"({"bonuses": [)" + Plain(*type) + "]}"};
  });
  server.Serve("/api/bonuses/status", [](const auto&) {
    return ServerAnswer{200, R"({"bonuses": [)" + Plain("level_up_bonus") + "]}"};
  });
  Send(Wheel(0) + "," + Plain("level_up_bonus") + "," + Plain("social_connect_bonus") + "," +
       Plain("club_participation_bonus") + "," + Plain("manual_other_bonus") + "," +
       Plain("manual_vip_weekly_bonus"));
  ASSERT_EQ(HeldCount(), 6);
  // Both are under way together. When the first answer comes with its single bonus, it mustn't
  // clear away the other five, and neither must the second.
  Await(bonuses->Collect(BonusType::LevelUpBonus), bonuses->Collect(BonusType::SocialConnectBonus));
  EXPECT_EQ(HeldCount(), 6);

  const auto refused = bonuses->Collect(BonusType::TimeBonus);  // there is none
  Await(refused);
  EXPECT_EQ(refused->State(), PromiseState::Failed);
  // With the collections over, the status replaces the whole store and one bonus of six is left.
  // That also shows that the failed collection was counted as ended.
  Await(bonuses->RefreshBonusStatus());
  EXPECT_EQ(HeldCount(), 1);
}

TEST_F(BonusServiceTest, ALateAnswerBringsNothingOldBack) {
  const auto list = [](std::int32_t wheelLeft, const char* isGiftCollected) {
    // The time left on the wheel and the state of the gift vary on their own, so each answer can
    // be new in one and old in the other.
    return R"({"bonuses": [)" + Wheel(wheelLeft) +
           R"(, {"id": 2, "type": "manual_other_bonus", "collected": )" + isGiftCollected + "}]}";
  };
  server.AnswerNext("/api/bonuses/collect", {200, list(60, "true")});
  server.AnswerNext("/api/bonuses/status", {200, list(0, "true")});
  // Holds for the requests after the first, so that the second question brings nothing that would
  // change the store again.
  server.Serve("/api/bonuses/status", [&](const auto&) { return ServerAnswer{500}; });
  server.Hold("/api/bonuses/collect");
  server.Hold("/api/bonuses/status");
  // This is the first change. Both questions are asked after it, and the next push makes both
  // answers outdated.
  Push(list(0, "true"));
  const auto collection = bonuses->Collect(BonusType::SpinWheelBonus);
  const auto status = bonuses->RefreshBonusStatus();
  Push(list(0, "false"));
  // The collection goes first. Its wheel with 60 seconds is taken, because that was collected, and
  // its gift is ignored, because that wasn't. The status would make the wheel ready again and is
  // dropped as a whole.
  for (const auto& [path, answer] :
       {std::pair("/api/bonuses/collect", collection), std::pair("/api/bonuses/status", status)}) {
    server.Release(path);
    Await(answer);
    EXPECT_FALSE(bonuses->IsBonusReady<ISpinWheelBonus>()) << path;
    EXPECT_FALSE(bonuses->TryGetBonus<IManualOtherBonus>()->IsCollected) << path;
  }
  Lumen::StepUntil([&] { return server.Requests("/api/bonuses/status").size() == 2; });  // asked again
}

TEST_F(BonusServiceTest, AGiftThatIsPushedWhileTheLastIsCollectedStays) {
  const auto gift = [](int amount, const char* isCollected) {
    return Format(
        R"({{"bonuses": [{{"id": 2, "type": "manual_other_bonus", "amount": {0}, "collected": {1}}}]}})",
        amount, isCollected);
  };
  // Looks in the store each time, since an update may put another record in its place.
  const auto held = [this] { return bonuses->TryGetBonus<IManualOtherBonus>(); };
  server.AnswerNext("/api/bonuses/collect", {200, gift(0, "true")});
  server.Serve("/api/bonuses/status", [&](const auto&) { return ServerAnswer{200, gift(0, "true")}; });
  server.Hold("/api/bonuses/collect");
  server.Hold("/api/bonuses/status");
  Push(gift(500, "false"));
  // Asked between the two pushes, so the answer can speak of the first gift alone and the second
  // is newer.
  const auto collection = bonuses->Collect(BonusType::ManualOtherBonus);
  Push(gift(700, "false"));
  server.Release("/api/bonuses/collect");
  Await(collection);
  // The answer with 0 and collected has been held back, and the status that could settle the doubt
  // is still waiting at the server.
  EXPECT_EQ(held()->Amount, 700);
  EXPECT_FALSE(held()->IsCollected);

  server.Release("/api/bonuses/status");  // it has been collected along with the first
  Lumen::StepUntil([&] { return held()->IsCollected; }, 1);
}

TEST_F(BonusServiceTest, AnAnswerForAnEarlierPlayerCountsForNothing) {
  server.Serve("/api/bonuses/collect", [](const auto&) {
    return ServerAnswer{200, R"({"bonuses": [)" + Wheel(0) + R"(], "user": {"balance": 121000}})"};
  });
  server.Hold("/api/bonuses/collect");
  Send(Wheel(0) + "," + Plain("manual_other_bonus"));
  const auto collection = bonuses->Collect(BonusType::SpinWheelBonus);
  models->User->AccountId = "22";
  // The id is changed before the event, so that whoever asks during it already meets the next
  // player.
  models->User->UserChanged.Raise(models->User->Player());
  Send(Wheel(60));
  // The gift of the earlier player is gone. Her collection is still open, but it doesn't count for
  // the next player, so the list replaces the store.
  EXPECT_EQ(HeldCount(), 1);
  server.Release("/api/bonuses/collect");
  Await(collection);
  EXPECT_FALSE(bonuses->IsBonusReady<ISpinWheelBonus>());
  // The 121000 belonged to the earlier player and mustn't reach the next one's wallet.
  EXPECT_EQ(models->Get<IWalletModel>()->ServerBalance().Value(), 0);
}

TEST_F(BonusServiceTest, RemindsOnceOfEachBonusThatIsntReadyYet) {
  // Has to stand before the record is read, so that the 91 seconds are counted from this clock.
  TestClock clock;
  const auto status = Read<BonusesStatus>(
      R"({"bonuses": [)" +
      Wheel(91, R"(, "notification_title": "Spin", "notification_ref": "r", "ca": 3, "ch": 4)") + "," +
      R"({"id": 3, "type": "daily_bonus", "visits": 1, "tiers": [], "notification_title": "Ready"},)"
      R"({"id": 5, "type": "time_bonus", "bars_count": 4, "recurrence_interval": 60, "time_left": 60}]})");
  // Leaves 90.2 seconds, which are rounded up to 91 again. The daily bonus is ready and the time
  // bonus has no title, so one reminder remains.
  clock.Advance(TimeSpan::FromSeconds(0.8));
  // The second pass sends the same list again, and the reminder must be replaced and not doubled.
  for (int i = 0; i < 2; ++i) {
    models->Router->Publish<Sequence<IBonus>>(status->Bonuses);
    ASSERT_EQ(reminders->Waiting.size(), 1);
    EXPECT_EQ(reminders->Waiting.begin()->second, "Spin in 91 s ref=r ca=3 ch=4");
  }
  // The wheel is ready now, so its reminder is cancelled and none follows.
  Push(R"({"bonuses": [)" + Wheel(0) + "]}");
  EXPECT_THAT(reminders->Waiting, IsEmpty());

  models->Router->Publish<Sequence<IBonus>>(status->Bonuses);
  models->User->UserChanged.Raise(MakeRef<Player>());
  // A push makes the service plan its reminders anew, which would bring the wheel's back if it
  // were still in the store.
  Push(R"({"bonuses": [)" + Plain("manual_other_bonus") + "]}");
  EXPECT_THAT(reminders->Waiting, IsEmpty()) << "They were the earlier player's";
}

TEST_F(BonusServiceTest, APushedGiftIsTold) {
  std::vector<std::string> told;
  const auto tell = [&](const Ref<IManualBonus>& gift) { told.push_back(gift->TypeString.value()); };
  bonuses->SubscribeToBonus<IManualOtherBonus>(tell);
  bonuses->SubscribeToBonus<IManualVipWeeklyBonus>(tell);
  // The gifts are told in the order of the push and not of the subscriptions. The wheel is no gift
  // and is passed over.
  Push(R"({"bonuses": [)" + Wheel(0) + "," + Plain("manual_vip_weekly_bonus") + "," +
       Plain("manual_other_bonus") + "]}");
  EXPECT_THAT(told, ElementsAre("manual_vip_weekly_bonus", "manual_other_bonus"));
  EXPECT_TRUE(bonuses->TryGetBonus<IManualOtherBonus>());
}

TEST_F(BonusServiceTest, OnlyBigWinsOfOthersAreTold) {
  std::vector<std::string> winners;
  models->Router->Subscribe<IRewardBonusWinInfo>(
      [&](const auto& win) { winners.push_back(win->User->GameAccountId.value_or("")); });
  const auto win = [this](const std::string& winner, const std::string& isBig) {
    // The list of vaults may be empty but has to be there, since a win without it isn't told.
    Push(R"({"vault_instances": [], "win_info": {"user": {"game_account_id": ")" + winner +
         R"("}, "prizes": [{"type": "coins", "value": 1, "multiplied_value": 1, "show_win_popup": )" + isBig +
         "}]}}");
  };
  const auto player = MakeRef<Player>();
  // The test keeps hold of the same record, so the id set later is seen by the service too.
  models->User->Known = player;
  win("me", "true");  // nobody knows yet who that is
  player->GameAccountId = "me";
  // Of the last three, the first is the player's own, the second has no prize worth a popup and
  // the third alone is told.
  win("me", "true");
  win("you", "false");
  win("you", "true");
  EXPECT_THAT(winners, ElementsAre("me", "you"));
}

}  // namespace
}  // namespace Veltro
