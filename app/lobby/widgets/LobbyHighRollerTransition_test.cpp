/*
 * Plays the curtain on a hand-written prefab whose animator has a closing clip of 0.6 and an
 * opening clip of 0.8, each calling AnimationComplete at its end. The tests step the world by hand
 * and check the input block and the promise's state on either side of those moments.
 */
#include "app/lobby/widgets/LobbyHighRollerTransition.h"

#include <gtest/gtest.h>

#include "app/lobby/TestScreens.h"
#include "lumen/motion/Animator.h"
#include "lumen/scene/World.h"
#include "lumen/ui/CanvasGroup.h"

namespace Veltro {
namespace {

class CurtainTest : public testing::Test {
 protected:
  bool Blocks() const { return screen->Find("InputBlocker")->Get<Lumen::CanvasGroup>()->BlocksHits; }

  // Only the way from the lobby to the high-roller room has triggers and clips here, so these
  // tests can't use the two HighRollerToLobby calls.
  const Lumen::Handle<Lumen::Object> screen = ShowScreen(R"({"name": "Curtain",
          "components": [{"class": "Prefabs.Components.LobbyHighRollerTransitionProperties"}], "children": [
            {"name": "InputBlocker", "components": [{"class": "Lumen.CanvasGroup", "BlocksHits": false}]},
            {"name": "TransitionAudio", "components": [{"class": "AudioComponent"}]},
            {"name": "TransitionAnimation", "components": [{"class": "LobbyHighRollerTransitionAnimation", "Animator": "#TransitionAnimation"},
              {"class": "Lumen.Animator", "Graph": {
                "States": [{"Name": "Still"},
                  {"Name": "Closing", "Clip": {"Length": 0.6, "Calls": [{"Time": 0.6,
                    "Method": "AnimationComplete", "Argument": "LobbyToHighRollerInComplete"}]}},
                  {"Name": "Opening", "Clip": {"Length": 0.8, "Calls": [{"Time": 0.8,
                    "Method": "AnimationComplete", "Argument": "LobbyToHighRollerOutComplete"}]}}],
                "Changes": [{"Trigger": "LobbyToHighRollerIn", "To": "Closing"},
                  {"Trigger": "LobbyToHighRollerOut", "To": "Opening"}]}}]}]})");
  const Lumen::Handle<LobbyHighRollerTransitionView> curtain = screen->Get<LobbyHighRollerTransitionView>();
};

TEST_F(CurtainTest, NoPressGetsThroughUntilItHasOpenedAgain) {
  // The second round shows that a finished visit leaves nothing behind: its first check needs the
  // block lifted by the round before.
  for (int visit = 0; visit < 2; ++visit) {
    EXPECT_FALSE(Blocks());
    const auto closed = curtain->LobbyToHighRollerIn();
    Lumen::World::Step(.1);
    EXPECT_TRUE(Blocks());
    EXPECT_EQ(closed->State(), PromiseState::Pending);
    // The steps add up to 0.8, past the 0.6 at which the closing clip reports its end.
    Lumen::World::Step(.7);
    EXPECT_EQ(closed->State(), PromiseState::Fulfilled);

    EXPECT_EQ(curtain->LobbyToHighRollerOut()->State(), PromiseState::Fulfilled);
    // Opening is 0.1 into its 0.8: the promise has long been kept, yet presses are still blocked.
    Lumen::World::Step(.1);
    EXPECT_TRUE(Blocks());
    Lumen::World::Step(.9);
  }
  EXPECT_FALSE(Blocks());
}

TEST_F(CurtainTest, WhoeverAsksTwiceWaitsForTheSameEnd) {
  const auto first = curtain->LobbyToHighRollerIn();
  Lumen::World::Step(.3);
  const auto second = curtain->LobbyToHighRollerIn();
  // Nine steps make 0.9, enough for the whole 0.6 even if the second request started the clip
  // over.
  for (int i = 0; i < 9; ++i) Lumen::World::Step(.1);
  EXPECT_EQ(first->State(), PromiseState::Fulfilled);
  EXPECT_EQ(second->State(), PromiseState::Fulfilled);
}

TEST_F(CurtainTest, NobodyWaitsForOneThatHasGone) {
  const auto closed = curtain->LobbyToHighRollerIn();
  Lumen::World::Step(.3);
  // At 0.3 of 0.6 the closing is still pending, so destroying the screen has to fail the promise.
  screen->Destroy();
  EXPECT_EQ(closed->State(), PromiseState::Failed);
}

}  // namespace
}  // namespace Veltro
