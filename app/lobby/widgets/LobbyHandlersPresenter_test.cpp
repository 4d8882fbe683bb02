/*
 * Plays visits to the lobby and records what happens as words in one string. The fields of
 * TestPopupModel say what is waiting; a watched trigger adds its name and leaves the lobby, and
 * listeners on the application model add words for music and buttons. Comparing the string
 * therefore checks both what happened and in which order. Enter is one visit with an empty record,
 * and between visits a test changes the model as a popup would.
 */
#include "app/lobby/widgets/LobbyHandlersPresenter.h"

#include <gtest/gtest.h>

#include "app/ingame/notifications/NotificationsModel.h"
#include "app/lobby/widgets/TestCatalogue.h"
#include "app/popups/ClubParticipationHandler.h"
#include "app/popups/TestPopupModel.h"
#include "base/Clock.h"
#include "bridges/ads/TestAdverts.h"
#include "contracts/bonuses/ScheduledBonus.h"
#include "framework/app/TestModels.h"
#include "games/catalogue/GameModel.h"

namespace Veltro {
namespace {

class LobbyModels final : public ModelLocator {
 public:
  const Ref<TestPopupModel> World = MakeRef<TestPopupModel>();
  // Kept as a member, besides being registered as a service, so that a test can raise a completed
  // reward by hand.
  const Ref<TestAdverts> Adverts = MakeRef<TestAdverts>();

 private:
  void CreateModels() override {
    // The services are in place before the first model is added, so a model can already find them
    // when it is made.
    const auto context = MakeRef<VeltroContext>();
    context->Register<IDataRouterService>(ServiceType::Public, MakeRef<DataRouterService>());
    context->Register<IEbrixService>(ServiceType::Public, MakeRef<TestEbrix>());
    context->Register<IIronSourceService>(ServiceType::Public, Adverts);
    context->Register<IUserService>(ServiceType::Public, MakeRef<TestUser>());
    SetVeltroContext(context);
    AddModel<TestConfiguration>();
    AddModel<PallowApplicationModel>();
    AddModel<BrumFixed::GameModel>();
    AddModel<NotificationsModel>();
    AddModel(World);
  }
};

// T and the type are not checked against each other, so the caller has to name a matching pair.
template <class T>
Ref<T> PendingBonus(BonusType type) {
  const auto bonus = MakeRef<T>();
  bonus->Type = type;
  bonus->Amount = 1;
  return bonus;
}

// The lobby is left as soon as a trigger is fired, as the state machine does it.
class LobbyHandlersPresenterTest : public testing::Test {
 protected:
  LobbyHandlersPresenterTest() {
    application->BackgroundMusicEnabled().OnChange.Add(
        [this](bool on) { did += on ? "music " : "silence "; });
    application->UIEnabled().OnChange.Add([this](bool on) {
      did += on ? "buttons " : "no buttons ";
      // Runs within EnableUI and so holds OnStartState to its order: the buttons come on first,
      // the notifications after them.
      EXPECT_FALSE(notifications->IsEnabled() && on);
    });
    Watch(lobby->DailyWheelBonuses, "wheel");
    Watch(lobby->SocialConnectBonus, "social");
    Watch(lobby->PaymentsResumption, "purchase");
    Watch(lobby->ManualBonus, "manual");
    Watch(lobby->Tutorial, "tutorial");
    Watch(lobby->LeagueRewards, "league");
    Watch(lobby->TournamentRewards, "tournament");
    Watch(lobby->UserRemovedFromClub, "removed");
    Watch(lobby->LiveOpsItem, "item");
    Watch(lobby->AdRewards, "adverts");
    // Has a listener of its own because the record needs the category's number: Jackpots reads
    // "category 3 ".
    lobby->SwitchCategory.Add([this](GameCategory category) {
      did += Format("category {0} ", static_cast<int>(category));
      lobby->ExitState();
    });
    // Game 1 is in Featured and game 2 in Jackpots, while game 3 is nowhere. The catalogue is
    // published before one of its categories is made the current one.
    models->GetVeltroContext()->Router()->Publish<IGamesConfiguration>(
        TestCatalogue({{GameCategory::Featured, {{1}}}, {GameCategory::Jackpots, {{2}}}}));
    games->ChangeCurrentCategory(GameCategory::Featured);
    // Otherwise the tutorial would take the turn in tests that are about something else.
    world.SeenTutorial = true;
    lobby->InitializeState();
  }

  template <class... Found>
  void Watch(Trigger<Found...>& trigger, const std::string& name) {
    trigger.Add([this, name](const Found&...) {
      // The name is written before leaving, because leaving may add a word too: with the buttons
      // on, the record reads "adverts no buttons ".
      did += name + " ";
      lobby->ExitState();
    });
  }

  // What the player sees until nothing more happens by itself.
  std::string Enter() {
    did.clear();
    lobby->EnterState();
    // Entering only prepares the handlers; it is the start that asks them, so both calls are
    // needed for a visit.
    lobby->OnStartState();
    return did;
  }

  // Members are built from top to bottom and destroyed in reverse: the clock is there before the
  // models, and the models before the lobby that asks for them.
  const TestClock clock;
  std::string did;
  const Lumen::Handle<LobbyModels> models = Lumen::Object::Make("Models")->Add<LobbyModels>();
  TestPopupModel& world = *models->World;
  const Lumen::Handle<IPallowApplicationModel> application = models->Get<IPallowApplicationModel>();
  const Lumen::Handle<INotificationsModel> notifications = models->Get<INotificationsModel>();
  const Lumen::Handle<IGameModel> games = models->Get<IGameModel>();
  const Lumen::Handle<LobbyHandlersPresenter> lobby =
      Lumen::Object::Make("View_Lobby")->Add<LobbyHandlersPresenter>();
};

TEST_F(LobbyHandlersPresenterTest, WhatWaitsIsShownOneByOneBeforeButtonsCanBeUsed) {
  // The bonuses stand in the order in which their handlers are asked, because takeBonus removes
  // the first of them.
  world.Bonuses = {PendingBonus<SpinWheelBonus>(BonusType::SpinWheelBonus),
                   PendingBonus<SocialConnectBonus>(BonusType::SocialConnectBonus),
                   PendingBonus<ManualOtherBonus>(BonusType::ManualOtherBonus)};
  world.AccountConnected = world.ResumptionRequired = world.RemovedFromClub = true;
  world.SeenTutorial = false;
  // An empty list already counts as rewards that wait; a null one means there are none.
  world.LeagueRewards = world.TournamentRewards = EmptyList();
  // One entry is enough for an item to be waiting, even a null one.
  world.Items = {nullptr};
  world.Destination = MakeRef<LiveOpsCategoryEndLocation>(GameCategory::Jackpots);

  const auto takeBonus = [](TestPopupModel& all) { all.Bonuses.erase(all.Bonuses.begin()); };
  struct Step {
    std::string shown;
    void (*settle)(TestPopupModel&);  // what the popup does about it
  };
  // Everything waits at once, and each visit shows one thing. The category and the tutorial have
  // nothing to settle, since showing them is enough. Music is missing from the first visit, where
  // the wheel comes before it, and is heard once, as turning it on again changes nothing.
  for (const auto& [shown, settle] : std::vector<Step>{
           {"wheel ", takeBonus},
           {"music social ", takeBonus},
           {"category 3 ", [](TestPopupModel&) {}},
           {"purchase ", [](TestPopupModel& all) { all.ResumptionAttempted = true; }},
           {"manual ", takeBonus},
           {"tutorial ", [](TestPopupModel&) {}},
           {"league ", [](TestPopupModel& all) { all.LeagueRewards = nullptr; }},
           {"tournament ", [](TestPopupModel& all) { all.TournamentRewards = nullptr; }},
           {"removed ", [](TestPopupModel& all) { all.RemovedFromClub = false; }},
           {"item ", [](TestPopupModel& all) { all.Items.clear(); }},
       }) {
    EXPECT_EQ(Enter(), shown);
    EXPECT_FALSE(application->UIEnabled().Value() || notifications->IsEnabled());
    settle(world);
  }
  EXPECT_EQ(Enter(), "buttons ");
  EXPECT_TRUE(notifications->IsEnabled());
  // The last visit found nothing, so the lobby is still open and the reward is shown at once. The
  // record goes on from that visit and still begins with "buttons ".
  models->Adverts->CompletedAdReward.Raise(EmptyList());
  EXPECT_EQ(did, "buttons adverts no buttons ");
  EXPECT_FALSE(notifications->IsEnabled());
}

TEST_F(LobbyHandlersPresenterTest, ACampaignLeadsToItsPlace) {
  const auto game = [](std::int32_t id) {
    const auto configuration = MakeRef<GameConfiguration>();
    configuration->GameId = id;
    return MakeRef<LiveOpsGameEndLocation>(configuration);
  };
  struct Case {
    Ref<ILiveOpsEndLocation> place;
    std::string shown;
    bool isThere;  // else the next screen takes her there
  };
  // Game 1 leaves the record empty: the turn is taken without a trigger, so not even the buttons
  // come on. Featured is the current category already, so that place is done with no switch and
  // the buttons do come on.
  for (const auto& [place, shown, isThere] : std::vector<Case>{
           {game(1), "", false},  // on show: the strip of games opens it
           {game(2), "category 3 ", false},
           {game(3), "buttons ", true},  // nobody can go there
           {MakeRef<LiveOpsCategoryEndLocation>(GameCategory::Jackpots), "category 3 ", true},
           {MakeRef<LiveOpsCategoryEndLocation>(GameCategory::Featured), "buttons ", true},
           {MakeRef<LiveOpsProductEndLocation>(nullptr, nullptr, "offer"), "purchase ", false},
       }) {
    // The music is on before Enter clears the record, so the word for it appears in none of the
    // cases.
    application->SetBackgroundMusicStatus(true);
    world.Destination = place;
    EXPECT_EQ(Enter(), shown);
    EXPECT_EQ(place->HasExecuted(), isThere) << shown;
    // Some cases leave the lobby open, so it is left here before the next one enters. Words added
    // by this are cleared by Enter.
    lobby->ExitState();
  }
}

// A transition may show it before it starts.
TEST_F(LobbyHandlersPresenterTest, ButtonsThatAnotherScreenHasLeftOnWaitForTheStart) {
  application->EnableUI();
  // This second lobby is initialised but never entered, so it is Initialize alone that turns the
  // buttons off.
  Lumen::Object::Make("View_Lobby")->Add<LobbyHandlersPresenter>()->InitializeState();
  EXPECT_FALSE(application->UIEnabled().Value());
}

TEST_F(LobbyHandlersPresenterTest, NewsAreShownOnceAndOnlyInTheLobby) {
  const auto news = [this] {
    did.clear();
    world.UserRemovedFromClubNotified.Raise();
    world.ProfileAnswer->Dispatch(nullptr);
    world.LeagueRewards = EmptyList();
    world.LeagueDataUpdated.Raise(nullptr);
    return did;
  };
  Enter();
  lobby->ExitState();
  // The handlers were disposed of on leaving, so nothing listens to the news.
  EXPECT_EQ(news(), "");
  // The call above left rewards in the model, which would take the turn on the next visit.
  world.LeagueRewards = nullptr;
  Enter();
  // The removal leaves the lobby, so the league's update, raised right after it, finds no handler.
  // The rewards stay in the model, and the next visit shows them.
  EXPECT_EQ(news(), "removed no buttons ");  // the rewards wait for the next time
  EXPECT_EQ(Enter(), "league ");
}

TEST_F(LobbyHandlersPresenterTest, APopupThatCannotOpenHarmsNothingButThisVisit) {
  world.SeenTutorial = false;
  bool fails = true;
  // Takes away the listener from the constructor, which would record the tutorial and leave the
  // lobby before this one runs.
  lobby->Tutorial.RemoveAll();
  lobby->Tutorial.Add([&] {
    lobby->ExitState();
    // Thrown after the lobby has been left, the exception reaches whoever started the lobby. In
    // the next test it is thrown while the lobby is still open, and the round goes on to the next
    // handler.
    if (fails) throw Exception("There is no such screen");
  });
  EXPECT_THROW(Enter(), Exception);
  EXPECT_FALSE(application->UIEnabled().Value());
  fails = false;
  Enter();
  EXPECT_TRUE(world.SeenTutorial);
  EXPECT_EQ(Enter(), "buttons ");
}

TEST_F(LobbyHandlersPresenterTest, WhoeverFailsBeforeItsPopupOpensIsPassedOver) {
  world.SeenTutorial = false;
  world.LeagueRewards = EmptyList();
  lobby->Tutorial.RemoveAll();
  lobby->Tutorial.Add([] { throw Exception("There is nothing to teach"); });
  // The music's turn comes before the tutorial's and is not undone by its failure. The tutorial
  // leaves no word, and the league's rewards are shown on the same visit.
  EXPECT_EQ(Enter(), "music league ");
  world.LeagueRewards = nullptr;
  EXPECT_EQ(Enter(), "buttons ");
}

TEST_F(LobbyHandlersPresenterTest, TheClubsHomeShowsABonusThatWasCollected) {
  Ref<IClubParticipationBonus> shown;
  ClubParticipationHandler handler([&](const Ref<IClubParticipationBonus>& bonus) { shown = bonus; });
  // No presenter adds this handler, so the test has to give it the locator that AddHandler would
  // set.
  handler.SetModelLocator(*models);
  EXPECT_FALSE(handler.Handle());
  const auto bonus = PendingBonus<ClubParticipationBonus>(BonusType::ClubParticipationBonus);
  world.Bonuses = {bonus};
  // A bonus that is there but not yet collected does not take the turn, and the callback is not
  // called.
  EXPECT_FALSE(handler.Handle());
  EXPECT_FALSE(shown);
  bonus->IsCollected = true;
  EXPECT_TRUE(handler.Handle());
  // The callback gets the very object from the model, not a copy.
  EXPECT_EQ(shown, bonus);
}

}  // namespace
}  // namespace Veltro
