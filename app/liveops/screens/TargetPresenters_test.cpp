/*
 * Runs the presenters that carry out an item's promise, partly together with their views, against
 * test services whose answers the tests control. Two strings record what happens: ways collects
 * notifications and fired triggers, and calls is the wallet's own log. Most checks compare these
 * before and after a promise is settled, to show what waits for the backend, for an animation or
 * for the player. A new test has to set the item's target before the presenter is made, because
 * Initialize reads it.
 */
#include "app/ingame/notifications/GameNotifications.h"
#include "app/ingame/notifications/NotificationsModel.h"
#include "app/liveops/events/ILiveOpsService.h"
#include "app/liveops/screens/TargetViews.h"
#include "app/liveops/screens/TestTargets.h"
#include "framework/errors/TestErrors.h"
#include "framework/ui/effects/ParticleAttractor.h"
#include "games/catalogue/GameModel.h"
#include "lumen/device/App.h"
#include "lumen/motion/Particles.h"
#include "lumen/scene/World.h"

namespace Veltro {
namespace {

// Stands in for the live events service. Its page counts as open until a test settles the promise
// in Page.
class TestEvents final : public ILiveOpsService {
 public:
  // Holds the latest page only: opening a second one replaces the promise of the first.
  Ref<Promise<>> Page;

  void SetWebsocketLogLevel(Websocket::LogLevel) override {}
  Ref<Promise<>> ShowEventsProgress(std::optional<std::int32_t>) override {
    return Page = MakeRef<Promise<>>();
  }
  void SetIsDebug(bool) override {}
};

class TargetModels final : public TestModels {
 public:
  const Ref<TestLoyaltyService> Loyalty = MakeRef<TestLoyaltyService>();

 private:
  void CreateModels() override {
    TestModels::CreateModels();
    Context->Register<ILoyaltyService>(ServiceType::Public, Loyalty);
    Loyalty->TakeTable();
    AddModel<LoyaltyTexts>();
    AddModel<LoyaltyModel>();
    AddModel<NotificationsModel>();
    AddModel<BrumFixed::GameModel>();
  }
};

class TargetPresentersTest : public TargetTest {
 protected:
  // The body can already use models although it is declared further down, as members are
  // initialised before a constructor's body runs.
  TargetPresentersTest() {
    const auto notifications = models->Get<INotificationsModel>();
    notifications->SetIsEnabled(true);
    notifications->Subscribe<CoinsAwardedNotification>(
        {this, [this](const auto& one) { ways += Format("{0} coins ", one.CoinsAwarded); }});
    notifications->Subscribe<LoyaltyPointsAwardedNotification>(
        {this, [this](const auto& one) { ways += Format("{0} points ", one.PointsAwarded); }});
  }

  // Builds the popup from a prefab described in code, with the heading and particle attractor that
  // its view looks for, and hands it the item. The test still has to open it with OpenScreen.
  Lumen::Handle<Lumen::Object> MakeCoinsPopup() {
    const auto popup = PrefabObject::Instantiate(
        Design("Prefabs.Popups.LiveOpsCoinsTargetProperties",
               {Part("Heading", "Lumen.Label"), Part("CoinsParticleAttractor", "ParticleAttractor",
                                                     {Part("ParticleSystem", "Lumen.Particles")})}),
        {}, false, false, false);
    popup->Get<Norvik::LiveOpsCoinsTargetActionPresenter>()->SetPayload(item);
    Note(popup->Get<Norvik::LiveOpsCoinsTargetActionPresenter>()->Completed, "completed");
    return popup;
  }

  const Lumen::Handle<TargetModels> models = Lumen::Object::Make("Models")->Add<TargetModels>();
  // A reference into the wallet, so it follows the log as it grows; ShowNewCoins appears there as
  // "synchronise ".
  std::string& calls = models->Get<TestWallet>()->Calls;
};

// Follows an award of 500 through presenter and view. The answer brings the notification and the
// wallet's update at once, while "completed " is missing until the particles have arrived.
TEST_F(TargetPresentersTest, CoinsAreThereWhenTheyHaveFlown) {
  // The target that the particles fly to; the next test makes none.
  const auto purse = Lumen::Object::Make("Purse")->Add<ParticleAttractorTarget>();
  const auto coins = MakeRef<LiveOpsCoinsTargetAction>(500);
  item->Target = coins;
  OpenScreen(MakeCoinsPopup());
  EXPECT_EQ(ways + calls, "") << "the backend hasn't answered";
  coins->Outcome()->Dispatch();
  EXPECT_EQ(ways + calls, "500 coins synchronise ");
  // 400 steps of 0.02 make 8 seconds of game time, enough for the flight to end.
  for (int frame = 0; frame < 400; ++frame) Lumen::World::Step(.02);
  EXPECT_EQ(ways, "500 coins completed ");
}

// The backend has answered before the popup opens, there are 0 coins and there is no purse. The
// popup must complete without a single frame being stepped.
TEST_F(TargetPresentersTest, CoinsThatCannotFlyHoldNobodyUp) {
  const auto none = MakeRef<LiveOpsCoinsTargetAction>(0);
  item->Target = none;
  none->Outcome()->Dispatch();
  OpenScreen(MakeCoinsPopup());
  // The order comes from joining the two strings and isn't that of the events: the presenter
  // updates the wallet before the view completes.
  EXPECT_EQ(ways + calls, "completed synchronise ");
}

// The same 50 points end in Completed or in CompletedWithLevelUp, depending on whether the loyalty
// level was raised beforehand. The notification comes first in both cases.
TEST_F(TargetPresentersTest, PointsMayLeadToANewTier) {
  for (const bool isNewTier : {false, true}) {
    models->Loyalty->Manager->UpdateLoyaltyLevel(isNewTier ? 1 : 0, 50);
    const auto points = MakeRef<LiveOpsLoyaltyPointsTargetAction>(50);
    item->Target = points;
    const auto presenter = Make<LiveOpsLoyaltyPointsTargetActionPresenter>();
    Note(presenter->Completed, "completed");
    Note(presenter->CompletedWithLevelUp, "new tier");
    ways = "";
    Enter(presenter);
    points->Outcome()->Dispatch();
    EXPECT_EQ(ways, isNewTier ? "50 points new tier " : "50 points completed ");
  }
}

TEST_F(TargetPresentersTest, AFailureIsExplainedBeforeThePlayerGoesOn) {
  // The pointer is never read; it is null and merely lets the compiler deduce the presenter's
  // type. The result joins the error's text key with the triggers fired after its dismissal.
  const auto fail = [this]<class Presenter>(const auto& action, Presenter*) {
    item->Target = action;
    const auto presenter = Make<Presenter>();
    Note(presenter->Completed, "completed");
    // Of the three presenters passed in, just the one for forms has a Failed trigger.
    if constexpr (requires { presenter->Failed; }) Note(presenter->Failed, "failed");
    Enter(presenter);
    action->Outcome()->ReportFail(MakeFailure<Exception>("Refused"));
    // The failure has been reported, but nothing may fire until the error is dismissed.
    EXPECT_EQ(ways, "");
    const auto error = DismissError(*models);
    return error + " " + std::exchange(ways, "");
  };
  EXPECT_EQ(
      fail(MakeRef<LiveOpsCoinsTargetAction>(500), static_cast<LiveOpsCoinsTargetActionPresenter*>(nullptr)),
      "ERROR_CRM_COINS completed ");
  EXPECT_EQ(fail(MakeRef<LiveOpsLoyaltyPointsTargetAction>(50),
                 static_cast<LiveOpsLoyaltyPointsTargetActionPresenter*>(nullptr)),
            "ERROR_CRM_LOYALTY_POINTS completed ");
  // Coins and points leave the item alone on failure; the form, run next, closes it.
  EXPECT_EQ(item->Diary, "");
  EXPECT_EQ(fail(MakeRef<LiveOpsFormTargetAction>(), static_cast<LiveOpsFormTargetActionPresenter*>(nullptr)),
            "ERROR_CRM_DETAILS_NOT_SENT failed ");
  EXPECT_EQ(item->Diary, "closed ") << "others wait for it";
}

TEST_F(TargetPresentersTest, AllGamesOfAnItemAreUnlockedAtOnce) {
  // Subscribed before the presenter is made, since the games are unlocked as early as Initialize.
  models->Get<IGameModel>()->GameUnlocked.Add(
      this, [this](const Ref<IGameConfiguration>& game) { ways += Format("{0} ", game->GameId); });
  std::vector<Ref<IGameConfiguration>> games;
  for (const int id : {109, 7, 42}) {
    const auto game = MakeRef<GameConfiguration>();
    game->GameId = id;
    games.push_back(game);
  }
  item->Target = MakeRef<LiveOpsAllocatedItemTargetAction>(nullptr, MakeList(std::move(games)));
  const auto presenter = Make<LiveOpsAllocatedItemTargetActionPresenter>();
  Note(presenter->Completed, "completed");
  Enter(presenter);
  // The ids come in the order of the list, not sorted, and ahead of the completion.
  EXPECT_EQ(ways, "109 7 42 completed ");
}

TEST_F(TargetPresentersTest, ALinkOpensInTheBrowser) {
  Lumen::App::SetOpener("true");
  Lumen::App::UrlOpened.Add(this, [this](const std::string& address) { ways += address + " "; });
  item->Target = MakeRef<LiveOpsUrlTargetAction>("https://backend.example/terms");
  const auto presenter = Make<LiveOpsUrlTargetActionPresenter>();
  Note(presenter->Completed, "completed");
  Enter(presenter);
  EXPECT_EQ(ways, "https://backend.example/terms completed ");
}

TEST_F(TargetPresentersTest, WhatWasWonOnTheEventPageIsShownAfterIt) {
  const auto events = MakeRef<TestEvents>();
  // Covers a missing service first and then two openings of the page. Each round completes
  // straight away, with the page still open.
  for (const bool isThere : {false, true, true}) {
    if (isThere) models->Context->Register<ILiveOpsService>(ServiceType::Public, events);
    const auto presenter = Make<LiveOpsShowEventsProgressActionPresenter>();
    Note(presenter->Completed, "completed");
    Enter(presenter);
    EXPECT_EQ(std::exchange(ways, ""), "completed ");
    // Destroyed on purpose: what follows must work without the presenter that opened the page.
    presenter->Owner().Destroy();
  }
  EXPECT_EQ(calls, "");
  // Settles the second page alone, which accounts for one "synchronise ".
  events->Page->Dispatch();
  EXPECT_EQ(calls, "synchronise ");
  events->OnUserUpdated.Raise();
  // The update adds one more, making two; a listener subscribed twice would have made it three.
  EXPECT_EQ(calls, "synchronise synchronise ") << "once, although two pages were opened";
}

TEST_F(TargetPresentersTest, ThePlayerConfirmsThatHerDetailsWereSent) {
  const auto popup = PrefabObject::Instantiate(
      Design("Prefabs.Popups.LiveOpsFormSentTargetProperties",
             {Each("Lumen.Label", "Heading Subheading Message ButtonText"), Part("Button", "Lumen.Button")}),
      {}, false, false, false);
  Note(popup->Get<LiveOpsTargetActionPresenter>()->Completed, "completed");
  OpenScreen(popup);
  EXPECT_EQ(TextOf(popup, "ButtonText"), "[POPUP_CRM_FORM_SENT_BUTTON]");
  Press(popup, "Button");
  EXPECT_EQ(ways, "completed ");
  // After leaving the state the button must be dead, so the second press adds no further
  // "completed ".
  popup->Get<LiveOpsFormSentTargetView>()->ExitState();
  Press(popup, "Button");
  EXPECT_EQ(ways, "completed ");
}

}  // namespace
}  // namespace Veltro
