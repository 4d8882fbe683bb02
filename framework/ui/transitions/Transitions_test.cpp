/*
 * Runs the transitions against fake views that write down each call and return promises which the
 * test fulfils itself. Two views stand on each side, so the records show whether the first one was
 * chosen. The records and the latest promise are static, shared by all the fake views, and the
 * fixture clears the records after each test.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "base/Classes.h"
#include "framework/ui/transitions/AbstractTransition.h"
#include "framework/ui/transitions/TransitionViews.h"
#include "lumen/scene/Object.h"

namespace Veltro {
namespace {

using Lumen::Handle;
using Lumen::Object;
using testing::ElementsAre;

// Writes down what it is asked to show, and has never finished with it.
class Screen : public Lumen::Component,
               public ILobbyHighRollerTransitionView,
               public ILobbyHoFTransitionView,
               public IGameScrollerView {
 public:
  static inline std::vector<std::string> shown;
  // The latest promise handed out; dispatching it plays a view that has finished.
  static inline Ref<Promise<>> promise;

  Ref<Promise<>> LobbyToHighRollerIn() override { return Show("LobbyToHighRollerIn"); }
  Ref<Promise<>> LobbyToHighRollerOut() override { return Show("LobbyToHighRollerOut"); }
  Ref<Promise<>> HighRollerToLobbyIn() override { return Show("HighRollerToLobbyIn"); }
  Ref<Promise<>> HighRollerToLobbyOut() override { return Show("HighRollerToLobbyOut"); }
  Ref<Promise<>> LobbyToHoFIn() override { return Show("LobbyToHoFIn"); }
  Ref<Promise<>> FadeTilesIn() override { return Show("FadeTilesIn"); }
  Ref<Promise<>> FadeTilesOut() override { return Show("FadeTilesOut"); }

 protected:
  Ref<Promise<>> Show(const std::string& what) {
    // The owner's name tells which of the views was asked, as in "Old LobbyToHoFIn".
    shown.push_back(Owner().Name() + " " + what);
    return promise = MakeRef<Promise<>>();
  }
};

// Adds the interface that Screen lacks, so a test can first see the transition fail without it.
class GameInfo : public Screen, public IGameInfoScrollerView {
  Ref<Promise<>> HideCurrentView() override { return Show("HideCurrentView"); }
  Ref<Promise<>> LoadCurrentView() override { return Show("LoadCurrentView"); }
};

class TransitionsTest : public testing::Test {
 protected:
  TransitionsTest() {
    for (const char* name : {"Old", "Older"}) exit.AddInstances({Add<Screen>(name)});
    for (const char* name : {"New", "Newer"}) enter.AddInstances({Add<Screen>(name)});
  }
  ~TransitionsTest() override { Screen::shown.clear(); }

  template <class T>
  static Handle<Object> Add(const char* name) {
    const auto object = Object::Make(name);
    object->Add<T>();
    return object;
  }

  // Holds no views, so each lookup in it finds none.
  TransitionObject none;
  TransitionObject exit;
  TransitionObject enter;
};

TEST_F(TransitionsTest, EachLetsTheFirstFittingViewDoItsPart) {
  const std::string folder = "Kelvane.Norvik.Transitions.";
  // Old stands for the exit side and New for the enter side, which is how a lookup on the wrong
  // side would show.
  const std::pair<std::string, std::string> transitions[] = {
      {folder + "TransitionLobbyToHighRollerIn", "Old LobbyToHighRollerIn"},
      {folder + "TransitionLobbyToHighRollerOut", "New LobbyToHighRollerOut"},
      {folder + "TransitionHighRollerToLobbyIn", "Old HighRollerToLobbyIn"},
      {folder + "TransitionHighRollerToLobbyOut", "New HighRollerToLobbyOut"},
      {folder + "TransitionLobbyToHoFIn", "Old LobbyToHoFIn"},
      {folder + "Tiles.TransitionTilesIn", "New FadeTilesIn"},
      {folder + "Tiles.TransitionTilesOut", "Old FadeTilesOut"}};
  for (const auto& [name, expected] : transitions) {
    const auto transition = Classes::Create<ITransition>(name);
    ASSERT_TRUE(transition) << name;
    // The lookup gives an empty handle, and its use throws before any view is called.
    EXPECT_THROW(transition->ExecuteTransition(none, none, none, none), NullReferenceException) << name;

    const auto done = transition->ExecuteTransition(exit, none, none, enter);
    // Taking the records out leaves them empty for the next round.
    EXPECT_THAT(std::exchange(Screen::shown, {}), ElementsAre(expected));
    EXPECT_EQ(done->State(), PromiseState::Pending);
    Screen::promise->Dispatch();
    EXPECT_EQ(done->State(), PromiseState::Fulfilled);
  }
}

TEST_F(TransitionsTest, AGamePageIsHiddenBeforeTheNextOneIsLoaded) {
  const auto transition = Classes::Create<ITransition>("GameTileTransition");
  // Screens are there, but none of them is an IGameInfoScrollerView.
  EXPECT_THROW(transition->ExecuteTransition(exit, none, none, enter), NullReferenceException);
  enter.AddInstances({Add<GameInfo>("Info")});
  const auto done = transition->ExecuteTransition(exit, none, none, enter);
  EXPECT_THAT(Screen::shown, ElementsAre("Info HideCurrentView"));
  // Fulfils the hiding; the loading then begins and leaves its own promise here.
  Screen::promise->Dispatch();
  EXPECT_THAT(Screen::shown, ElementsAre("Info HideCurrentView", "Info LoadCurrentView"));
  EXPECT_EQ(done->State(), PromiseState::Pending);
  Screen::promise->Dispatch();
  EXPECT_EQ(done->State(), PromiseState::Fulfilled);
}

TEST_F(TransitionsTest, ATransitionMayChooseItsView) {
  class Choosing : public AbstractTransition {
   public:
    // Declaring this overload hides the one with four objects, so the using line below brings it
    // back for the call.
    Ref<Promise<>> ExecuteTransition() override {
      const auto isOlder = [](Screen& screen) { return screen.Owner().Name() == "Older"; };
      // The enter side has New and Newer, so no view passes the test.
      EXPECT_FALSE(GetEnterComponent<Screen>(isOlder));
      // Old is skipped although it fits the type.
      return GetExitComponent<Screen>(isOlder)->LobbyToHoFIn();
    }
    using AbstractTransition::ExecuteTransition;
  };
  Choosing().ExecuteTransition(exit, none, none, enter);
  EXPECT_THAT(Screen::shown, ElementsAre("Older LobbyToHoFIn"));
}

}  // namespace
}  // namespace Veltro
