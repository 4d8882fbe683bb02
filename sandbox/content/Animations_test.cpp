/*
 * Plays the designed animation graphs and checks that screens hear the states they wait for, in
 * the right order. Make packs one graph from the content folder into a bundle in memory and hangs
 * it on a new animation. Reported then listens, lets the world run in steps of a tenth of a second
 * and gives back what it heard. The leaderboard is checked by the states its animator passes
 * through instead.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "base/Format.h"
#include "base/TypeName.h"
#include "framework/ui/animation/WidgetAnimations.h"
#include "lumen/assets/Bundle.h"
#include "lumen/device/Files.h"
#include "lumen/device/TestLog.h"
#include "lumen/motion/Animator.h"
#include "lumen/scene/World.h"

namespace Veltro {
namespace {

using testing::ElementsAre;

// One that moves as its designed graph says. Unless told otherwise, that is named after the class.
template <class Animation>
Lumen::Handle<Animation> Make(const std::string& graph = TypeName<Animation>()) {
  const std::string path = Format("Assets/AppAssets/Animations/{0}.asset", graph);
  // Packed under the same path that Load asks for below, so the graph comes in as it would from a
  // bundle.
  const auto bundle = Lumen::Bundle::FromBytes(
      Lumen::Bundle::Pack({{path, Lumen::Files::Read("sandbox/content/" + path)}}), "animations");
  const auto animation = Lumen::Object::Make("Screen")->Add<Animation>();
  // The animator sits on the same object as the animation and gets its graph by hand, since no
  // prefab joins them here.
  animation->Animator = animation->Owner().template Add<Lumen::Animator>();
  animation->Animator->Graph = bundle->template Load<Lumen::AnimationGraph>(path);
  return animation;
}

// What it reports, of the states that a screen listens for.
template <class Animation, class State>
std::vector<State> Reported(const Lumen::Handle<Animation>& animation, std::initializer_list<State> awaited,
                            double seconds = 1) {
  std::vector<State> reported;
  for (const State state : awaited) {
    // The listener writes into a local vector, so it must not be called once Reported has
    // returned.
    animation->AddListener(state, [&reported, state] { reported.push_back(state); });
  }
  // Rounding makes ten times .1 a little less than 1, so the default of one second runs eleven
  // steps. The result is in the order of events, not of the awaited list.
  for (double time = 0; time < seconds; time += .1) Lumen::World::Step(.1);
  for (const State state : awaited) animation->RemoveListener(state, [] {});
  return reported;
}

TEST(AnimationsTest, ScreensHearWhatTheyWaitFor) {
  using enum ClubParticipationBonusAnimationState;
  using enum CrmTileAnimationState;
  using enum LevelUpPopupAnimationState;
  using enum LobbyHighRollerTransitionAnimationState;
  using enum ManualBonusAnimationState;
  using Jackpot = SingleJackpotWonAnimationState;

  const auto reward = Make<ClubParticipationBonusAnimation>();
  for (const auto state : {ClubParticipationBonusIn, ClubParticipationBonusOutComplete}) {
    // Both states are started by name and must report themselves.
    reward->PlayAnimation(state);
    EXPECT_THAT(Reported(reward, {state}), ElementsAre(state));
  }
  // The same class has to work with two graphs, of which only the first is named after it. Intro
  // and outro both end in Completed, so it is awaited twice, each time with new listeners.
  for (const char* graph : {"SingleJackpotWonAnimation", "JackpotWon"}) {
    const auto jackpot = Make<SingleJackpotWonAnimation>(graph);  // nobody starts its intro
    EXPECT_THAT(Reported(jackpot, {Jackpot::Completed}), ElementsAre(Jackpot::Completed));
    jackpot->PlayAnimation(Jackpot::SingleJackpotOut);
    EXPECT_THAT(Reported(jackpot, {Jackpot::Completed}), ElementsAre(Jackpot::Completed));
  }

  const auto levelUp = Make<LevelUpPopupAnimation>("LevelUpBonus");  // nor that of this one
  EXPECT_THAT(Reported(levelUp, {LevelUpIn}), ElementsAre(LevelUpIn));
  // The outro is started by hand and reports its own state, as the intro does.
  levelUp->PlayAnimation(LevelUpOut);
  EXPECT_THAT(Reported(levelUp, {LevelUpOut}), ElementsAre(LevelUpOut));

  const auto gift = Make<ManualBonusAnimation>("ManualBonus");
  gift->PlayAnimation(ManualBonusOut);
  // What is played and what is heard differ here: Out ends with OutComplete.
  EXPECT_THAT(Reported(gift, {ManualBonusOutComplete}), ElementsAre(ManualBonusOutComplete));

  const auto club = Make<ClubParticipationBonusAnimation>("ClubBonus");
  club->PlayAnimation(ClubParticipationBonusIn);
  // No step lies between the two calls, so the way out is asked for before the way in has moved at
  // all. Its end must still be reported.
  club->PlayAnimation(ClubParticipationBonusOut);  // a quick press
  EXPECT_THAT(Reported(club, {ClubParticipationBonusOutComplete}),
              ElementsAre(ClubParticipationBonusOutComplete));

  const auto tile = Make<CrmTileAnimation>("NewsTile");
  tile->PlayAnimation(ShouldAnimate);
  // One trigger gives two reports: the start comes first, then the end.
  EXPECT_THAT(Reported(tile, {AnimationStarted, AnimationEnded}),
              ElementsAre(AnimationStarted, AnimationEnded));

  const auto curtain = Make<LobbyHighRollerTransitionAnimation>("Curtain");
  curtain->PlayAnimation(LobbyToHighRollerIn);
  // The sound has to be asked for before the curtain is reported closed.
  EXPECT_THAT(Reported(curtain, {PlayTransitionAudio, LobbyToHighRollerInComplete}),
              ElementsAre(PlayTransitionAudio, LobbyToHighRollerInComplete));
}

TEST(AnimationsTest, TheDailyWheelLeadsFromItsInvitationToTheEnd) {
  using enum DailyWheelAnimationState;
  const auto wheel = Make<DailyWheelAnimation>("DailyWheel");
  // Awaited in the opposite order to the one expected, so a pass shows that the audio really comes
  // first. The invitation gets two seconds.
  EXPECT_THAT(Reported(wheel, {TouchToSpinReady, PlayWheelInAudio}, 2),
              ElementsAre(PlayWheelInAudio, TouchToSpinReady));
  wheel->PlayAnimation(TouchToSpinPressed);
  // TouchToSpinReady is awaited only to show that the invitation doesn't come again after the
  // press.
  EXPECT_THAT(Reported(wheel, {TouchToSpinReady, TouchToSpinComplete}), ElementsAre(TouchToSpinComplete));
  wheel->PlayAnimation(SpinComplete);
  // The finale needs up to eight seconds. Again the awaited list runs backwards, so the expected
  // order can't come from the order of listening.
  EXPECT_THAT(Reported(wheel,
                       {DailyWheelComplete, PlayWheelOutAudio, PlayCoinBurstAudio, StartCoinCountTween,
                        PlayCelebrationAudio},
                       8),
              ElementsAre(PlayCelebrationAudio, StartCoinCountTween, PlayCoinBurstAudio, PlayWheelOutAudio,
                          DailyWheelComplete));
}

TEST(AnimationsTest, TheLeaderboardMovesBehindItsShutter) {
  const Lumen::TestLog log;
  const auto leaderboard = Make<ChangeLeaderboardRankingsAnimation>();
  const auto animator = leaderboard->Animator;

  // Takes the animator's state after each of six steps and notes it only when it differs from the
  // last one noted: Closed, Closed, MidUp, Closed becomes " Closed MidUp Closed". A state shorter
  // than a step could be missed.
  const auto states = [&] {
    std::string passed;
    for (int i = 0; i < 6; ++i) {
      Lumen::World::Step(.1);
      const std::string state(animator->State());
      if (!passed.ends_with(state)) passed += " " + state;
    }
    return passed;
  };
  leaderboard->PlayAnimation("CloseShutter", true);
  // Asked for before the shutter has had a step to close. The move must wait for Closed and return
  // to it.
  leaderboard->PlayAnimation(ChangeLeaderboardRankingsAnimationState::MidUp);
  EXPECT_EQ(states(), " Closed MidUp Closed");
  leaderboard->PlayAnimation(ChangeLeaderboardRankingsAnimationState::MidDown);
  // The shutter is still closed from before, so the move is already under way at the first look.
  EXPECT_EQ(states(), " MidDown Closed");
  leaderboard->PlayAnimation("CloseShutter", false);
  EXPECT_EQ(states(), " Shown");
  // The whole sequence must pass without an entry in the log.
  EXPECT_TRUE(log.empty());
}

}  // namespace
}  // namespace Veltro
