/*
 * Checks two ways in which clips reach other code: reports to a widget's listeners, and requests
 * that start states on other animators. The first test follows one listener slot as it is filled,
 * called, emptied and filled again. The second queues requests within a frame and compares the
 * animators before and after the step that carries them out.
 */
#include "framework/ui/animation/AnimationBehaviour.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "framework/ui/animation/AnimationInternalBehaviour.h"
#include "framework/ui/animation/WidgetAnimations.h"
#include "lumen/device/TestLog.h"
#include "lumen/motion/Animator.h"
#include "lumen/scene/World.h"

namespace Veltro {
namespace {

using testing::ElementsAre;

TEST(AnimationBehaviourTest, AClipReportsToTheOneListenerOfItsState) {
  const auto widget = Lumen::Object::Make("Widget")->Add<SettingsAnimation>();
  std::vector<std::string> heard;
  const auto say = [&heard](const std::string& word) { return [&heard, word] { heard.push_back(word); }; };
  widget->AddListener(SettingsAnimationState::TransitionIn, say("first"));
  // The state already has a listener, so this one is dropped and isn't heard later either.
  widget->AddListener(SettingsAnimationState::TransitionIn, say("second"));
  // Both values are 0, yet this listener stays silent: the type of the enum is part of the key.
  widget->AddListener(ManualBonusAnimationState::ManualBonusOut, say("other"));  // the same number
  widget->AnimationComplete(SettingsAnimationState::TransitionIn);
  widget->AnimationComplete(SettingsAnimationState::TransitionIn);
  widget->AnimationComplete(SettingsAnimationState::TransitionOut);
  EXPECT_THAT(heard, ElementsAre("first", "first"));

  // Removal goes by the state. This function was never added, and still "first" is gone
  // afterwards.
  widget->RemoveListener(SettingsAnimationState::TransitionIn, say("anybody"));
  {
    // A listener tied to an owner loses its place when the owner dies, so "third" can take it
    // below.
    const Tracked popup;
    widget->AddListener(SettingsAnimationState::TransitionIn, &popup, say("popup"));
  }
  widget->AddListener(SettingsAnimationState::TransitionIn, say("third"));
  widget->AnimationComplete(SettingsAnimationState::TransitionIn);
  EXPECT_THAT(heard, ElementsAre("first", "first", "third"));
}

TEST(AnimationInternalBehaviourTest, StartsOthersAtTheEndOfTheFrame) {
  Lumen::TestLog log;
  const auto graph = MakeRef<Lumen::AnimationGraph>();
  // The space belongs to the name " Down": the index may have spaces around it, but the state is
  // taken as written.
  graph->States = {{"Idle", {}}, {"Up", {}}, {" Down", {}}};
  const auto starter = Lumen::Object::Make("Starter")->Add<AnimationInternalBehaviour>();
  for (int i = 0; i < 2; ++i) {
    starter->Animators.push_back(Lumen::Object::Make("Animated")->Add<Lumen::Animator>());
    starter->Animators.back()->Graph = graph;
  }
  // An empty place. Index 2 is in range, so "2,Up" gives no warning and is skipped when its turn
  // comes.
  starter->Animators.emplace_back();
  Lumen::World::Step(.1);
  starter->PlayAnimation(" 0 ,Up");
  starter->PlayAnimation("2,Up");
  starter->PlayAnimation("1, Down");
  EXPECT_EQ(starter->Animators[0]->State(), "Idle");
  Lumen::World::Step(.1);
  EXPECT_EQ(starter->Animators[0]->State(), "Up");
  EXPECT_EQ(starter->Animators[1]->State(), " Down");

  // With three places, 3 is the first index outside. Each of the five gives one warning, and the
  // requests above gave none.
  for (const char* wrong : {"", "Up", "one,Up", "3,Up", "-1,Up"}) starter->PlayAnimation(wrong);
  EXPECT_EQ(log.size(), 5u);
}

}  // namespace
}  // namespace Veltro
