/*
 * Raises state machine events by hand and checks what reaches the analytics and the application
 * model. SentAfter starts a transition to a named state and takes what was sent since the last
 * look, so each expectation sees only its own step. Ended transitions are raised separately,
 * because the registering watcher uses them to notice a restart.
 */
#include "framework/app/watchers/LocationWatcher.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "framework/app/TestModels.h"
#include "framework/statemachine/StateMachineInternal.h"
#include "games/kit/host/TestGames.h"
#include "lumen/scene/Object.h"

namespace Veltro {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

class ModelsOfALobby final : public TestModels {
 protected:
  void CreateModels() override {
    TestModels::CreateModels();
    AddModel<TestGames>();
  }
};

// A bare state machine in the scene, whose events the tests raise themselves.
class Graph : public Lumen::Component, public StateMachineInternal {};

class LocationWatcherTest : public testing::Test {
 protected:
  template <class Watcher>
  Lumen::Handle<Watcher> Watch() {
    Lumen::Making making;
    const auto watcher = making.Add("Watcher").Add<Watcher>();
    // Initialize subscribes to the graph's events, so the graph has to be set before it runs.
    watcher->StateMachine = graph;
    return watcher;
  }

  // Enters the state and tells what the analytics hear of it.
  std::vector<std::string> SentAfter(const std::string& state) {
    const auto to = MakeRef<StateInfo>();
    to->SetName(state);
    graph->TransitionStarted.Raise(TransitionInfo::Create({}, {}, to));
    return std::exchange(telemetry->Sent, {});
  }

  const Lumen::Handle<ModelsOfALobby> models = Lumen::Object::Make("Models")->Add<ModelsOfALobby>();
  const Lumen::Handle<TestTelemetry> telemetry = models->Get<TestTelemetry>();
  const Lumen::Handle<IApplicationModel> application = models->Get<IApplicationModel>();
  const Lumen::Handle<Graph> graph = Lumen::Object::Make("Screens")->Add<Graph>();
};

TEST_F(LocationWatcherTest, EachStateIsALocation) {
  const auto watcher = Watch<LocationWatcher>();
  EXPECT_THAT(SentAfter("Lobby"), ElementsAre("transition from ApplicationPreloader"));
  EXPECT_THAT(SentAfter("Shop"), ElementsAre("transition from Lobby"));
  EXPECT_EQ(application->CurrentLocation().Value(), "Shop");
  // A disabled watcher no longer hears the graph, so the same event now sends nothing.
  watcher->SetEnabled(false);
  EXPECT_THAT(SentAfter("Lobby"), IsEmpty());
}

TEST_F(LocationWatcherTest, OnlyRegisteredStatesAreLocationsAndAGameIsNamed) {
  const auto watcher = Watch<RegisterLocationWatcher>();
  watcher->Locations = {"Lobby"};
  watcher->RegisterLocation("Game");
  // With pushes connected beforehand, lobby_ready follows lobby_loaded at once.
  models->Get<IFayeModel>()->StartFaye();
  EXPECT_THAT(SentAfter("Lobby"),
              ElementsAre("transition from ApplicationPreloader", "lobby_loaded", "lobby_ready"));
  EXPECT_THAT(SentAfter("Shop"), IsEmpty());
  // Shop wasn't registered, so the last location is still Lobby and this is no change.
  EXPECT_THAT(SentAfter("Lobby"), IsEmpty());

  const auto games = models->Get<TestGames>();
  EXPECT_THAT(SentAfter("Game"), ElementsAre("transition from Lobby"));
  // No game is being played yet, so the location is the plain GameLocation.
  EXPECT_EQ(application->CurrentLocation().Value(), "Game");
  games->Play(7, "pharaoh");
  // The name is looked up on leaving, so a game that started after the state was entered is still
  // named. Only the first entry matters here, as the lobby's own events follow it.
  EXPECT_THAT(SentAfter("Lobby").at(0), "transition from pharaoh");
  watcher->UseIdInGameLocation = true;
  SentAfter("Game");
  EXPECT_EQ(application->CurrentLocation().Value(), "pharaoh-7");
  // Without a session the name can only come from the model, which kept "pharaoh-7".
  games->Session = nullptr;
  EXPECT_THAT(SentAfter("Lobby").at(0), "transition from pharaoh-7");
}

TEST_F(LocationWatcherTest, ARestartLeadsBackToTheStart) {
  Watch<RegisterLocationWatcher>()->Locations = {"ApplicationPreloader", "Lobby"};
  const auto start = MakeRef<StateInfo>();
  start->SetName("ApplicationPreloader");
  graph->TransitionEnded.Raise(start, nullptr);
  // The watcher begins at the start location, so arriving there for the first time is no change.
  EXPECT_THAT(telemetry->Sent, IsEmpty());
  SentAfter("Lobby");
  graph->TransitionEnded.Raise(start, nullptr);  // the first state is entered without a transition
  // The lobby was left waiting for pushes. The restart dropped that subscription, so connecting
  // now brings no lobby_ready, only the transition reported before.
  models->Get<IFayeModel>()->StartFaye();
  EXPECT_THAT(std::exchange(telemetry->Sent, {}), ElementsAre("transition from Lobby"));
  EXPECT_THAT(SentAfter("Lobby"),
              ElementsAre("transition from ApplicationPreloader", "lobby_loaded", "lobby_ready"));
}

TEST_F(LocationWatcherTest, TheLobbyIsReadyOnceWhenPushesReachIt) {
  Watch<RegisterLocationWatcher>()->Locations = {"Lobby", "Shop"};
  const auto pushes = models->Get<IFayeModel>();
  // Two lobby visits without pushes must leave one subscription between them, or lobby_ready would
  // be sent twice below.
  SentAfter("Lobby");
  SentAfter("Shop");
  SentAfter("Lobby");
  EXPECT_THAT(telemetry->Sent, IsEmpty());
  pushes->StartFaye();
  EXPECT_THAT(telemetry->Sent, ElementsAre("lobby_ready"));
  pushes->StartFaye();
  EXPECT_THAT(telemetry->Sent, ElementsAre("lobby_ready"));
}

}  // namespace
}  // namespace Veltro
