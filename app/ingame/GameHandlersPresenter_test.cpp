/*
 * Checks in which order, and at which moments, the presenter interrupts a game. The fixture sets
 * up a world of test models and writes the name of each fired trigger into world.Did, leaving the
 * state at once. Enter and EndRound clear that record first and return what they caused, so a test
 * reads as a list of expected words. Each test changes the world, enters or ends a round, and
 * compares.
 */
#include "app/ingame/GameHandlersPresenter.h"

#include <gtest/gtest.h>

#include "app/ingame/notifications/NotificationsModel.h"
#include "app/liveops/LiveOpsEndLocations.h"
#include "app/popups/TestPopupModel.h"
#include "backend/routing/TestUser.h"
#include "base/Clock.h"
#include "bridges/ads/TestAdverts.h"
#include "framework/app/OrientationModel.h"
#include "framework/mvp/ModelLocator.h"
#include "lumen/device/Screen.h"
#include "platform/context/VeltroContext.h"

namespace Veltro {
namespace {

// Mixes the real notification and orientation models with test doubles, which the tests reach
// through World and Adverts.
class ChainModels final : public ModelLocator {
 public:
  const Ref<TestPopupModel> World = MakeRef<TestPopupModel>();
  const Ref<TestAdverts> Adverts = MakeRef<TestAdverts>();

 private:
  void CreateModels() override {
    const auto context = MakeRef<VeltroContext>();
    context->Register<IIronSourceService>(ServiceType::Public, Adverts);
    context->Register<IUserService>(ServiceType::Public, MakeRef<TestUser>());
    // The context is complete and set before the first model is added, so the services are there
    // when the models come into being.
    SetVeltroContext(context);
    AddModel<NotificationsModel>();
    AddModel<OrientationModel>();
    AddModel(World);
  }
};

// The game's screen is left as soon as a trigger is fired, as the state machine does it.
class GameHandlersPresenterTest : public testing::Test {
 protected:
  GameHandlersPresenterTest() {
    Watch(screen->Close, "close");
    Watch(screen->SingleJackpotWin, "jackpot");
    Watch(screen->LevelUp, "level");
    Watch(screen->FastReload, "reload");
    Watch(screen->ManualBonus, "bonus");
    Watch(screen->TournamentRewards, "tournament");
    Watch(screen->UserRemovedFromClub, "removed");
    Watch(screen->LiveOpsItem, "item");
    Watch(screen->AdRewards, "adverts");
    Watch(screen->LeagueRewards, "league");
    // Not done by Watch, because the id is recorded too: a win with id 4 gives "wheel 4 ".
    screen->MultiTierJackpotWin.Add([this](const Ref<IJackpotMultiTierWin>& win) {
      world.Did += Format("wheel {0} ", win->Id);
      screen->ExitState();
    });
    // The game has to exist before PlayHeld, which writes into it. The state is initialized last,
    // when all listeners are in place.
    world.Game = MakeRef<PlayedGame>();
    PlayHeld(GameDisplayMode::Landscape);
    screen->InitializeState();
  }

  template <class... Found>
  void Watch(Trigger<Found...>& trigger, const std::string& name) {
    trigger.Add([this, name](const Found&...) {
      world.Did += name + " ";
      // Leaving inside the listener is what keeps an entry to one popup: handlers further down the
      // order are not heard until the next Enter.
      screen->ExitState();
    });
  }

  void PlayHeld(GameDisplayMode mode) {
    const auto game = MakeRef<GameConfiguration>();
    game->GameId = 1;
    game->DisplayMode = mode;
    world.Game->Tile = MakeRef<IGameTile>(GameTileConfiguration(), game);
  }

  std::string Enter() {
    world.Did.clear();
    screen->EnterState();
    // Needed after EnterState, as it is the start of the state that asks the handlers.
    screen->OnStartState();
    return world.Did;
  }
  void Spin() { world.Game->State->SetPavexGamePlayingState(PavexGamePlayState::Playing); }
  std::string EndRound() {
    world.Did.clear();
    // The state turns idle before the event is raised, so listeners find the round already over.
    world.Game->State->SetPavexGamePlayingState(PavexGamePlayState::Idle);
    world.PlayEnded.Raise();
    return world.Did;
  }

  static Ref<ManualOtherBonus> OpenBonus() {
    const auto bonus = MakeRef<ManualOtherBonus>();
    bonus->Type = BonusType::ManualOtherBonus;
    bonus->Amount = 1;
    return bonus;
  }

  const TestClock clock;
  // Members are made in the order of declaration. The models must come before notifications and
  // world, which are taken from them, and before the screen, which looks them up when initialized.
  const Lumen::Handle<ChainModels> models = Lumen::Object::Make("Models")->Add<ChainModels>();
  const Lumen::Handle<INotificationsModel> notifications = models->Get<INotificationsModel>();
  TestPopupModel& world = *models->World;
  const Lumen::Handle<GameHandlersPresenter> screen =
      Lumen::Object::Make("View_Game")->Add<GameHandlersPresenter>();
};

TEST_F(GameHandlersPresenterTest, WhatWaitsInterruptsTheGameOneByOne) {
  world.WheelHasWon = true;
  world.Balance.Set(700);
  world.Destination = MakeRef<LiveOpsCategoryEndLocation>(GameCategory::Jackpots);
  const auto wheel = MakeRef<JackpotMultiTierWin>();
  wheel->Id = 4;
  // The single win stands second but is shown first. Its step removes it with pop_back, which
  // leaves the wheel win for the next entry, and that step clears the list.
  world.Jackpots = {wheel, MakeRef<const JackpotSingleWin>()};
  world.Level = 8;
  world.LevelHasPopup = true;
  world.Game->State->SetPavexGameMiscellaneousFlags(PavexGameMiscellaneousFlags::PendingRestart);
  world.Bonuses = {OpenBonus()};
  // An empty list counts as waiting rewards, since only null means that there are none. The steps
  // below therefore settle them with nullptr.
  world.TournamentRewards = world.LeagueRewards = EmptyList();
  world.RemovedFromClub = true;
  // One null item is enough, because the trigger passes it on without looking inside.
  world.Items = {nullptr};
  // Forbidden here so that the last check can tell that leaving for the end location allowed
  // landscape again.
  Lumen::Screen::SetAllowed(Lumen::ScreenOrientation::LandscapeLeft, false);

  struct Step {
    std::string shown;
    void (*settle)(TestPopupModel&);  // what the popup does about it
  };
  for (const auto& [shown, settle] : std::vector<Step>{
           {"close ", [](TestPopupModel& all) { all.Destination = nullptr; }},
           {"autospins stop jackpot ", [](TestPopupModel& all) { all.Jackpots.pop_back(); }},
           {"session saved wheel 4 ", [](TestPopupModel& all) { all.Jackpots.clear(); }},
           {"level ", [](TestPopupModel& all) { all.Collect(); }},
           {"reload ",
            [](TestPopupModel& all) {
              all.Game->State->UnsetPavexGameMiscellaneousFlags(PavexGameMiscellaneousFlags::PendingRestart);
            }},
           {"bonus ", [](TestPopupModel& all) { all.Bonuses.clear(); }},
           {"tournament ", [](TestPopupModel& all) { all.TournamentRewards = nullptr; }},
           {"removed ", [](TestPopupModel& all) { all.RemovedFromClub = false; }},
           {"item ", [](TestPopupModel& all) { all.Items.clear(); }},
           {"league ", [](TestPopupModel& all) { all.LeagueRewards = nullptr; }},
           {"", [](TestPopupModel&) {}},
       }) {
    EXPECT_EQ(Enter(), shown);
    // A popup has left the state and so switched notifications off; they stay on just in the last
    // step, where nothing is shown.
    EXPECT_EQ(notifications->IsEnabled(), shown.empty());
    settle(world);
  }
  // This handler fires no trigger, which is why the steps have no word for it.
  EXPECT_EQ(world.ShownBalance.Value(), 700);
  EXPECT_TRUE(Lumen::Screen::Allows(Lumen::ScreenOrientation::LandscapeLeft));
}

TEST_F(GameHandlersPresenterTest, ARoundIsPlayedToItsEnd) {
  Spin();
  world.TournamentRewards = EmptyList();
  EXPECT_EQ(Enter(), "");
  EXPECT_TRUE(notifications->IsEnabled());
  EXPECT_EQ(EndRound(), "tournament ");
  // The first popup has left the state, so a further end of a round asks nobody, although the
  // rewards still wait.
  EXPECT_EQ(EndRound(), "") << "The popup is shown";
  world.TournamentRewards = nullptr;

  EXPECT_EQ(Enter(), "");
  Spin();
  models->Adverts->Kept = EmptyList();
  EXPECT_EQ(world.Did, "");
  EXPECT_EQ(EndRound(), "adverts ");
  // The rewards from adverts are not reset by the test; having been fired once, they don't come
  // back.
  EXPECT_EQ(Enter(), "");

  Spin();
  world.NewBonuses.Publish<ManualOtherBonus>(OpenBonus());
  EXPECT_EQ(world.Did, "bonus ") << "The only one that doesn't wait";
}

TEST_F(GameHandlersPresenterTest, APopupThatFailsLeavesTheRoundsEndToOthers) {
  Enter();
  Spin();
  world.TournamentRewards = EmptyList();
  // Added after the listener from Watch, so "tournament " is recorded and the state is left before
  // this one throws.
  screen->TournamentRewards.Add([](const auto&) { throw Exception("The game can't be left"); });
  bool isHeard = false;
  // Added behind the presenter's own listener. It would be skipped if the exception got out of
  // OnPlayEnded.
  world.PlayEnded.Add([&] { isHeard = true; });
  EXPECT_EQ(EndRound(), "tournament ");
  EXPECT_TRUE(isHeard);
}

TEST_F(GameHandlersPresenterTest, LeagueRewardsWaitUntilAnUprightGameIsLeft) {
  PlayHeld(GameDisplayMode::Portrait);
  world.LeagueRewards = EmptyList();
  EXPECT_EQ(Enter(), "");
  // Needed because no popup has left the state. The handlers are then registered anew for the
  // other display mode.
  screen->ExitState();
  PlayHeld(GameDisplayMode::Unknown);
  EXPECT_EQ(Enter(), "league ");
}

}  // namespace
}  // namespace Veltro
