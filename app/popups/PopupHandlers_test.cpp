/*
 * Tests the popup handlers against one fake model that holds every condition as a plain value. A
 * Stage makes the models, keeps the handlers in the order of Add() and asks them in Run() until
 * one takes the turn. Their callbacks append words to Shown, so one string tells what was shown
 * and in which order, while the fake's Did tells what the models were made to do. News is raised
 * by hand through the fakes, and Leave() ends the handlers to prove that nothing reaches them
 * afterwards. The last tests do the same for end locations and level-ups.
 */
#include "app/popups/PopupHandlers.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "app/payments/TestShop.h"
#include "app/popups/LevelUpHandler.h"
#include "app/popups/LiveOpsEndLocationHandler.h"
#include "app/popups/Notifications.h"
#include "app/popups/TestPopupModel.h"
#include "base/Clock.h"
#include "bridges/ads/TestAdverts.h"
#include "contracts/bonuses/ScheduledBonus.h"
#include "framework/mvp/ModelLocator.h"
#include "lumen/scene/Object.h"
#include "platform/context/VeltroContext.h"

namespace Veltro {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// The models, and a screen whose handlers write down what they show.
class Stage : public ModelLocator {
 public:
  // Made together with the stage, so a test can set its values before the first handler is added.
  Ref<TestPopupModel> World = MakeRef<TestPopupModel>();
  const Ref<TestAdverts> Ads = MakeRef<TestAdverts>();
  const Ref<TestShop> Shop = MakeRef<TestShop>();
  std::string Shown;

  // For handlers that pass something on: the value is ignored and only the name is noted. T has to
  // be given, as it can't be deduced from the name.
  template <class T>
  auto Show(std::string name) {
    return [this, name](const T&) { Shown += name + " "; };
  }
  // Both overloads capture the stage itself, so it must outlive the handlers that hold these
  // callbacks.
  auto Show(std::string name) {
    return [this, name] { Shown += name + " "; };
  }

  // The locator is set before Initialize(), because many handlers ask for their models there
  // already. Adding doesn't call Handle(); a test does that with Run().
  template <class Handler, class... Arguments>
  Ref<Handler> Add(Arguments&&... arguments) {
    Get<IWalletModel>();  // makes the models
    const auto handler = MakeRef<Handler>(std::forward<Arguments>(arguments)...);
    handler->SetModelLocator(*this);
    handler->Initialize();
    chain_.push_back(handler);
    return handler;
  }
  // Goes over a copy of the chain, since a callback may call Leave() and clear the original. It
  // stops at the first handler that returns true, so those behind it aren't asked.
  bool Run() {
    return std::ranges::any_of(std::vector(chain_), [](const auto& handler) { return handler->Handle(); });
  }
  // As when a trigger is fired.
  void Leave() {
    // Disposing comes first: clearing alone wouldn't end a handler that a test still holds by the
    // reference from Add().
    for (const auto& handler : chain_) handler->Dispose();
    chain_.clear();
  }

 protected:
  // The services go into the context before the model is added, so handlers find both in
  // Initialize().
  void CreateModels() override {
    const auto context = MakeRef<Veltro::VeltroContext>();
    if (Ads) context->Register<IIronSourceService>(ServiceType::Public, Ads);
    context->Register<IPaymentsService>(ServiceType::Public, Shop);
    SetVeltroContext(context);
    AddModel(World);
  }

 private:
  std::vector<Ref<BaseHandler>> chain_;
};

// The stage lives on an object of the scene, which is why loops end each round by destroying its
// owner.
Lumen::Handle<Stage> NewStage() { return Lumen::Object::Make("Stage")->Add<Stage>(); }

// The type is passed by hand and has to fit T: handlers look a bonus up by its class but compare
// its Type with what was refused.
template <class T>
Ref<T> BonusOf(BonusType type, std::int64_t amount, bool collected = false) {
  const auto bonus = MakeRef<T>();
  bonus->Type = type;
  bonus->Amount = amount;
  bonus->IsCollected = collected;
  return bonus;
}

// The id belongs to the game and the status to the tile, so two tiles can be told apart by both.
Ref<IGameTile> TileOf(std::int32_t id, GameStatus status) {
  GameTileConfiguration tile;
  tile.Status = status;
  const auto game = MakeRef<GameConfiguration>();
  game->GameId = id;
  return MakeRef<IGameTile>(tile, game);
}

// Each row sets up a world, adds a single handler and runs it once.
TEST(PopupHandlersTest, EachTakesTheTurnWhenItsConditionHolds) {
  using World = TestPopupModel;
  using Add = void (*)(Stage&);
  // The handler and the world are plain function pointers, so the lambdas given for them can't
  // capture anything. An empty did means that the models must not have been made to do anything
  // that they note.
  struct Case {
    const char* why;
    Add handler;
    void (*given)(World&);
    std::string shown;
    std::string did = {};
  };
  const Add tutorial = [](Stage& stage) { stage.Add<TutorialHandler>(stage.Show("tutorial")); };
  const Add resumption = [](Stage& stage) { stage.Add<PaymentsResumptionHandler>(stage.Show("purchase")); };
  const Add reload = [](Stage& stage) { stage.Add<FastReloadHandler>(stage.Show("reload")); };
  const Add social = [](Stage& stage) {
    stage.Add<SocialConnectBonusHandler>(stage.Show<Ref<ISocialConnectBonus>>("social"));
  };
  // Notes the amount instead of a name, so a row can tell which of several bonuses was offered.
  const Add manual = [](Stage& stage) {
    stage.Add<ManualBonusHandler>(
        [&stage](const Ref<IManualBonus>& bonus) { stage.Shown += Format("{0} coins ", bonus->Amount); },
        true);
  };
  const Add league = [](Stage& stage) {
    stage.Add<LeagueRewardsHandler>(stage.Show<ILeaguesModel::Rewards>("league"), true);
  };
  const Add tournament = [](Stage& stage) {
    stage.Add<TournamentRewardsHandler>(stage.Show<ILeaguesModel::Rewards>("tournament"));
  };
  const Add club = [](Stage& stage) { stage.Add<UserRemovedFromClubHandler>(stage.Show("club"), true); };
  const Add single = [](Stage& stage) { stage.Add<SingleJackpotWinHandler>(stage.Show("jackpot")); };
  // Notes the id, which proves which of two wins was handed over.
  const Add tiers = [](Stage& stage) {
    stage.Add<MultiTierJackpotWinHandler>(
        [&stage](const Ref<IJackpotMultiTierWin>& win) { stage.Shown += Format("win {0} ", win->Id); });
  };

  // Fulfils the conditions of the manual bonus, both kinds of rewards and the removed club member
  // at once, so that autoplay alone can be what holds these handlers back.
  const auto autoPlay = [](World& world) {
    world.Game = MakeRef<PlayedGame>();
    world.Game->State->SetIsAutoPlaying(true);
    // An empty list is enough for rewards, since handlers only ask whether there is one.
    world.LeagueRewards = world.TournamentRewards = EmptyList();
    world.RemovedFromClub = true;
    world.Bonuses = {BonusOf<ManualOtherBonus>(BonusType::ManualOtherBonus, 5)};
  };
  // The list becomes single, tiers 4, single, tiers 9. Either handler must pick its own kind from
  // the mixture, and the one for tiers has to show 4.
  const auto jackpots = [](World& world) {
    for (const std::int32_t id : {4, 9}) {
      world.Jackpots.push_back(MakeRef<const JackpotSingleWin>());
      const auto win = MakeRef<JackpotMultiTierWin>();
      win->Id = id;
      world.Jackpots.push_back(win);
    }
  };

  // Rows with nothing to show matter as much as the others: each differs from a row that shows
  // something in one condition, or leaves out the one that is needed.
  const std::vector<Case> cases{
      {"not seen", tutorial, [](World&) {}, "tutorial "},
      {"seen", tutorial, [](World& world) { world.SeenTutorial = true; }, ""},
      {"broken off", resumption, [](World& world) { world.ResumptionRequired = true; }, "purchase "},
      {"just tried", resumption,
       [](World& world) { world.ResumptionRequired = world.ResumptionAttempted = true; }, ""},
      {"no game", reload, [](World&) {}, ""},
      {"a game as usual", reload, [](World& world) { world.Game = MakeRef<PlayedGame>(); }, ""},
      {"a game that restarts", reload,
       [](World& world) {
         world.Game = MakeRef<PlayedGame>();
         world.Game->State->SetPavexGameMiscellaneousFlags(PavexGameMiscellaneousFlags::PendingRestart);
       },
       "reload "},
      {"connected", social,
       [](World& world) {
         world.AccountConnected = true;
         world.Bonuses = {BonusOf<SocialConnectBonus>(BonusType::SocialConnectBonus, 1)};
       },
       "social "},
      {"not connected", social,
       [](World& world) { world.Bonuses = {BonusOf<SocialConnectBonus>(BonusType::SocialConnectBonus, 1)}; },
       ""},
      {"nothing in it", social,
       [](World& world) {
         world.AccountConnected = true;
         // The account is connected and the bonus uncollected, so the amount of 0 is the only
         // obstacle.
         world.Bonuses = {BonusOf<SocialConnectBonus>(BonusType::SocialConnectBonus, 0)};
       },
       ""},
      {"refused", social,
       [](World& world) {
         world.AccountConnected = true;
         world.Bonuses = {BonusOf<SocialConnectBonus>(BonusType::SocialConnectBonus, 1)};
         world.Refused = BonusType::SocialConnectBonus;
       },
       ""},
      {"the first that is open", manual,
       [](World& world) {
         // Listed against the order in which the handler asks. The one of 1 coin would come first
         // but is collected, so the weekly one with 2 is shown before the one with 3.
         world.Bonuses = {BonusOf<ManualVipDiscretionaryBonus>(BonusType::ManualVipDiscretionaryBonus, 3),
                          BonusOf<ManualVipWeeklyBonus>(BonusType::ManualVipWeeklyBonus, 2),
                          BonusOf<ManualOtherBonus>(BonusType::ManualOtherBonus, 1, true)};
       },
       "2 coins "},
      {"refused", manual,
       [](World& world) {
         world.Bonuses = {BonusOf<ManualOtherBonus>(BonusType::ManualOtherBonus, 1)};
         world.Refused = BonusType::ManualOtherBonus;
       },
       ""},
      {"autoplay", manual, autoPlay, ""},
      {"rewards", league, [](World& world) { world.LeagueRewards = EmptyList(); }, "league "},
      {"of a tournament only", league, [](World& world) { world.TournamentRewards = EmptyList(); }, ""},
      {"autoplay", league, autoPlay, ""},
      {"rewards", tournament, [](World& world) { world.TournamentRewards = EmptyList(); }, "tournament "},
      {"autoplay", tournament, autoPlay, ""},
      {"flagged", club, [](World& world) { world.RemovedFromClub = true; }, "club "},
      {"in another club", club,
       [](World& world) {
         // The flag alone would show the popup, as in the row for a flagged player; the club with
         // id 5 is what prevents it.
         world.RemovedFromClub = true;
         const auto other = MakeRef<ClubsClient::Club>();
         other->Id = 5;
         world.Mine = other;
       },
       ""},
      {"kicked out", club, [](World& world) { world.KickedOut = true; }, "club "},
      {"autoplay", club, autoPlay, ""},
      {"wins", single, jackpots, "jackpot ", "autospins stop "},
      {"wins", tiers, jackpots, "win 4 ", "session saved "},
      {"no wins", tiers, [](World&) {}, ""},
  };
  for (const Case& one : cases) {
    const auto stage = NewStage();
    // The world is set up before the handler is added, so the handler meets it complete, as on
    // entering a screen.
    one.given(*stage->World);
    one.handler(*stage);
    // For these handlers, showing something and taking the turn go together; those that show
    // without taking it have a test of their own below.
    EXPECT_EQ(stage->Run(), !one.shown.empty()) << one.why;
    EXPECT_EQ(stage->Shown, one.shown) << one.why;
    EXPECT_EQ(stage->World->Did, one.did) << one.why;
    stage->Owner().Destroy();
  }
}

TEST(PopupHandlersTest, TheDailyWheelTurnsForAllBonusesOnceItsOwnIsReady) {
  const TestClock clock;
  const auto stage = NewStage();
  std::vector<BonusType> wheel;
  stage->Add<DailyWheelBonusesHandler>([&](const Ref<IDailyWheelBonuses>& bonuses) {
    for (const auto& bonus : bonuses->Bonuses) wheel.push_back(bonus->Type);
  });
  const auto spin = BonusOf<SpinWheelBonus>(BonusType::SpinWheelBonus, 0);
  // One second too early, so the wheel stays closed although the bonuses for friends and cashback
  // are there.
  spin->ExpirationDate = Clock::Current().UtcNow() + TimeSpan::FromSeconds(1);
  stage->World->Bonuses = {BonusOf<CashbackBonus>(BonusType::CashbackBonus, 1),
                           BonusOf<FriendsBonus>(BonusType::FriendsBonus, 1), spin};
  EXPECT_FALSE(stage->Run());
  // A date equal to the present one counts as ready.
  spin->ExpirationDate = Clock::Current().UtcNow();
  EXPECT_TRUE(stage->Run());
  // The model held cashback, friends, spin. The handler sorts them into its own order and leaves
  // out the daily return bonus, which isn't there.
  EXPECT_THAT(wheel,
              ElementsAre(BonusType::SpinWheelBonus, BonusType::FriendsBonus, BonusType::CashbackBonus));
  // Refusing the wheel's own bonus closes the wheel for the others, too.
  stage->World->Refused = BonusType::SpinWheelBonus;
  EXPECT_FALSE(stage->Run());
}

TEST(PopupHandlersTest, SomeStepsNeverHoldTheOthersUp) {
  const auto stage = NewStage();
  stage->World->Balance.SetValue(500);
  stage->World->WheelHasWon = true;
  stage->Add<ActionHandler>(stage->Show("music"));
  // An action without a callback must neither fail nor stop the chain.
  stage->Add<ActionHandler>(nullptr);
  stage->Add<MultiTierJackpotPendingBalanceUpdateHandler>();
  // The balance step is last, so the checks below can only hold if both actions before it returned
  // false.
  EXPECT_FALSE(stage->Run());
  EXPECT_EQ(stage->Shown, "music ");
  EXPECT_EQ(stage->World->ShownBalance.Value(), 500);
  EXPECT_FALSE(stage->World->WheelHasWon);
}

// Sends the same news through five handlers in three situations, then once more after they have
// ended.
TEST(PopupHandlersTest, WhatArrivesMeanwhileIsShownAtOnceWhereItMay) {
  struct Case {
    const char* why;
    bool alwaysActive;
    bool autoPlaying;
    std::string shown;
  };
  for (const auto& [why, alwaysActive, autoPlaying, shown] : std::vector<Case>{
           {"in the lobby", true, false, "bonus league club adverts item "},
           {"in a game", false, false, "bonus item "},
           {"in a game that plays by itself", false, true, ""},
       }) {
    const auto stage = NewStage();
    TestPopupModel& world = *stage->World;
    stage->Add<ManualBonusHandler>(stage->Show<Ref<IManualBonus>>("bonus"), alwaysActive);
    stage->Add<LeagueRewardsHandler>(stage->Show<ILeaguesModel::Rewards>("league"), alwaysActive);
    stage->Add<UserRemovedFromClubHandler>(stage->Show("club"), alwaysActive);
    stage->Add<AdRewardsHandler>(stage->Show<List<Ref<IPaymentTransaction>>>("adverts"), alwaysActive);
    stage->Add<LiveOpsHandler>(stage->Show<Ref<ILiveOpsItem>>("item"));
    if (!alwaysActive) {
      world.Game = MakeRef<PlayedGame>();
      world.Game->State->SetIsAutoPlaying(autoPlaying);
      // The two conditions hold back different handlers: autoplay stops the bonus, a round in play
      // stops the item.
      if (autoPlaying) world.Game->State->SetPavexGamePlayingState(PavexGamePlayState::Playing);
    }

    const auto news = [&] {
      world.NewBonuses.Publish<ManualVipWeeklyBonus>(
          BonusOf<ManualVipWeeklyBonus>(BonusType::ManualVipWeeklyBonus, 1));
      // Set before the event is raised, because the handler reads the rewards from the model when
      // it hears of the update.
      world.LeagueRewards = EmptyList();
      world.LeagueDataUpdated.Raise(nullptr);
      world.UserRemovedFromClubNotified.Raise();
      // The notice only makes the handler ask for the profile. Its answer is what shows the club's
      // popup, hence the place of that word between league and adverts.
      world.ProfileAnswer->Dispatch(nullptr);
      stage->Ads->CompletedAdReward.Raise(EmptyList());
      // No item is needed: the fake counts even a null entry as pending and raises the event.
      world.QueueItem(nullptr);
    };
    news();
    EXPECT_EQ(stage->Shown, shown) << why;
    // Without being always active, the handler hasn't subscribed, so the club's data isn't reset
    // either.
    EXPECT_EQ(world.Did, alwaysActive ? "club reset " : "") << why;
    stage->Leave();
    // All the same news again. Shown must stay as it was, which proves that Leave() has ended each
    // subscription.
    news();
    EXPECT_EQ(stage->Shown, shown) << why;
    stage->Owner().Destroy();
  }
}

TEST(PopupHandlersTest, AnOpenPurchaseIsOfferedAsSoonAsTheStoreTellsOfIt) {
  const auto stage = NewStage();
  stage->Add<PaymentsResumptionHandler>(stage->Show("purchase"));
  // Nothing is open yet, so asking in the usual way finds nothing. What follows comes by event
  // alone.
  EXPECT_FALSE(stage->Run());
  // Both are set: the purchase has to be resumed, but another is under way, so the event must be
  // swallowed.
  stage->World->ResumptionRequired = stage->World->Purchasing = true;
  stage->Shop->ResumptionRequiredChanged.Raise(true);
  EXPECT_EQ(stage->Shown, "") << "the purchase's own screens tell of it";
  stage->World->Purchasing = false;
  // The handler keeps no note of the event it let pass; the store has to raise it again.
  stage->Shop->ResumptionRequiredChanged.Raise(true);
  EXPECT_EQ(stage->Shown, "purchase ");
  stage->Leave();
  stage->Shop->ResumptionRequiredChanged.Raise(true);
  // Still a single word, as the handler has ended before the last event.
  EXPECT_EQ(stage->Shown, "purchase ");
}

TEST(PopupHandlersTest, RewardsOfAdvertsAreHandedOverOnce) {
  const auto stage = NewStage();
  std::vector<std::size_t> counts;
  stage->Add<AdRewardsHandler>(
      [&](const List<Ref<IPaymentTransaction>>& transactions) { counts.push_back(transactions->size()); },
      false);
  // Two null transactions will do, as only their number is looked at.
  stage->Ads->Kept = MakeList(std::vector<Ref<IPaymentTransaction>>(2));
  EXPECT_TRUE(stage->Run());
  // The first run took the rewards out of the service, so the second finds none.
  EXPECT_FALSE(stage->Run());
  EXPECT_THAT(counts, ElementsAre(2));
}

TEST(PopupHandlersTest, TheScreenMayEndItsHandlersWhileOneHasItsTurn) {
  const auto stage = NewStage();
  Ref<TutorialHandler> tutorial;
  // The callback drops the last reference to its own handler and then reads text that it holds
  // itself. That works only while the callback is kept alive for the whole call.
  tutorial = MakeRef<TutorialHandler>([&, text = std::string("A text that is long enough")] {
    tutorial = nullptr;
    stage->Shown = text;
  });
  stage->Get<IWalletModel>();
  // Set up by hand, because Add() would keep a second reference in the chain and the handler
  // wouldn't end during its turn.
  tutorial->SetModelLocator(*stage);
  EXPECT_TRUE(tutorial->Handle());
  EXPECT_EQ(stage->Shown, "A text that is long enough");
  // The step after the callback must have run as well, although the handler had been let go by
  // then.
  EXPECT_TRUE(stage->World->SeenTutorial);
}

TEST(LiveOpsEndLocationHandlerTest, LeadsThePlayerWhereSheIsntYetAndCanGo) {
  const auto open = TileOf(1, GameStatus::Enabled);
  const auto locked = TileOf(2, GameStatus::Locked);
  const auto elsewhere = TileOf(3, GameStatus::Enabled);
  // Built from the game alone, so whether it can be played has to be looked up in the lobby's
  // tiles.
  const auto to = [](const Ref<IGameTile>& tile) { return MakeRef<LiveOpsGameEndLocation>(tile->Game); };
  struct Case {
    const char* why;
    Ref<ILiveOpsEndLocation> endLocation;
    bool leads;
  };
  // A destination leads somewhere if it is open and not yet on show. Games 1 and 2 are in the
  // lobby, 2 is locked, and 3 is in no category.
  for (const auto& [why, endLocation, leads] : std::vector<Case>{
           {"another game", to(open), true},
           {"a locked game", to(locked), false},
           {"a game that the lobby doesn't have", to(elsewhere), false},
           {"another category", MakeRef<LiveOpsCategoryEndLocation>(GameCategory::Jackpots), true},
           {"the category on show", MakeRef<LiveOpsCategoryEndLocation>(GameCategory::Default), false},
           {"the shop", MakeRef<LiveOpsProductEndLocation>(nullptr, nullptr, "offer"), true},
       }) {
    const auto stage = NewStage();
    const ICategory lobby{
        .Name = GameCategory::Default,
        .Tiles = MakeList<Ref<ITileConfiguration>>({MakeRef<GameTile>(*open), MakeRef<GameTile>(*locked)})};
    stage->World->Categories = {lobby};
    // The default category is on show, so a destination with that name has nowhere left to lead.
    stage->World->ShownCategory.Set(MakeRef<ICategory>(lobby));
    stage->World->Destination = endLocation;
    stage->Add<LiveOpsEndLocationHandler>(stage->Show<Ref<ILiveOpsEndLocation>>("there"));
    EXPECT_EQ(stage->Run(), leads) << why;
    EXPECT_EQ(stage->Shown, leads ? "there " : "") << why;
    // Showing leaves the destination ready, while one that leads nowhere is done with at once.
    EXPECT_EQ(endLocation->IsReady(), leads) << why;  // whoever leads her there executes it
    // Asking again gives the same answer, as the handler doesn't use up a destination that it has
    // shown.
    EXPECT_EQ(stage->Run(), leads) << why;
    stage->Owner().Destroy();
  }

  // The player is already in the game that the destination names: no turn is taken, and the
  // destination counts as executed.
  const auto stage = NewStage();
  stage->World->Game = MakeRef<PlayedGame>();
  stage->World->Game->Tile = open;
  stage->World->Destination = to(open);
  stage->Add<LiveOpsEndLocationHandler>(nullptr);
  EXPECT_FALSE(stage->Run());
  EXPECT_TRUE(stage->World->Destination->HasExecuted());
}

class LevelUpHandlerTest : public testing::Test {
 protected:
  LevelUpHandlerTest() {
    world.Game = MakeRef<PlayedGame>();
    // The fake starts with 7 as the collected level, so level 9 means that two levels are pending.
    world.Level = 9;
    world.Balance.SetValue(500);
    stage->Add<LevelUpHandler>(stage->Show("level"));
  }

  // Declared before world, which is bound to the stage's model; members are initialized in the
  // order of their declaration.
  const Lumen::Handle<Stage> stage = NewStage();
  TestPopupModel& world = *stage->World;
};

TEST_F(LevelUpHandlerTest, WithoutAPopupTheBonusIsCollectedOnceAndAnnounced) {
  EXPECT_FALSE(stage->Run());
  stage->Leave();  // for the popup of another handler
  stage->Add<LevelUpHandler>(stage->Show("level"));
  // A new handler meets a collection that is still under way and must not start another, so the
  // list has to keep its single entry.
  EXPECT_FALSE(stage->Run());
  ASSERT_EQ(world.Collections.size(), 1);
  stage->Leave();
  // Answered after the handlers have ended: the announcement and the balance must not depend on
  // them.
  world.Collections[0]->Dispatch();

  ASSERT_EQ(world.Notifications.size(), 1);
  const auto notification = dynamic_pointer_cast<const LevelUpNotification>(world.Notifications[0]);
  EXPECT_EQ(notification->Reward.Level, 9);
  // From 7 to 9 makes two levels in one announcement.
  EXPECT_EQ(notification->Reward.LevelsAdvanced, 2);
  EXPECT_EQ(notification->PolicyType(), PolicyTypes::Queued);
  EXPECT_EQ(world.ShownBalance.Value(), 500);
  EXPECT_FALSE(world.IsPending());
  EXPECT_EQ(stage->Shown, "");
}

TEST_F(LevelUpHandlerTest, ACollectionThatFailsOrIsForgottenIsTriedAgain) {
  stage->Run();
  // After a failure the level stays pending and nothing is announced, so the next run can ask
  // again.
  world.Collections[0]->ReportFail(MakeFailure<Exception>("Offline"));
  EXPECT_TRUE(world.IsPending());
  EXPECT_THAT(world.Notifications, IsEmpty());
  stage->Run();
  // With its listeners gone, the promise can no longer finish the work; the next run has to notice
  // and make a third request.
  world.Collections[1]->RemoveAllListeners();  // as a restart does
  stage->Run();
  EXPECT_EQ(world.Collections.size(), 3);
}

TEST_F(LevelUpHandlerTest, ALevelThatIsReachedDuringACollectionIsAskedForAndToldByItself) {
  // Lists what was announced as pairs of levels advanced and level reached.
  const auto told = [this] {
    std::vector<std::pair<std::int32_t, std::int32_t>> levels;
    for (const auto& one : world.Notifications) {
      const auto& reward = dynamic_pointer_cast<const LevelUpNotification>(one)->Reward;
      levels.emplace_back(reward.LevelsAdvanced, reward.Level);
    }
    return levels;
  };
  stage->Run();
  world.Level = 10;
  // Level 10 is reached while 9 is being collected. No second request may start yet.
  stage->Run();
  EXPECT_EQ(world.Collections.size(), 1);
  world.Collections[0]->Dispatch();
  // The answer for 9 starts the request for 10 by itself, without another run.
  ASSERT_EQ(world.Collections.size(), 2);

  world.Level = 11;
  world.LevelHasPopup = true;
  EXPECT_FALSE(stage->Run()) << "the popup would tell of level 10, too";
  world.Collections[1]->Dispatch();
  // Collected in two steps: 7 to 9 gives (2, 9), then 9 to 10 gives (1, 10).
  EXPECT_THAT(told(), ElementsAre(std::pair(2, 9), std::pair(1, 10)));
  EXPECT_TRUE(stage->Run());
  // With 10 collected and 11 reached, the popup tells of one level. No third request is made, as a
  // level with a popup isn't collected by this handler alone.
  EXPECT_EQ(world.Reward().LevelsAdvanced, 1);
  EXPECT_EQ(world.Collections.size(), 2);
}

TEST_F(LevelUpHandlerTest, AnUnlockedBetReachesTheGameBeforeThePopup) {
  world.UnlocksBet = world.LevelHasPopup = true;
  const auto experience = MakeRef<PlayerExperience>();
  experience->Level = 9;
  world.Experience.Set(experience);
  EXPECT_TRUE(stage->Run());
  EXPECT_EQ(stage->Shown, "level ");
  // The game has heard of the new maximum once and of no minimum.
  EXPECT_EQ(world.Game->Told, "to 9 ");
  EXPECT_THAT(world.Collections, IsEmpty());
}

}  // namespace
}  // namespace Veltro
