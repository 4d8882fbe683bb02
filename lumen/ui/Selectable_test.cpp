/*
 * Presses, releases and then forbids a control, and checks that an animator on the same object
 * ends in the state of that name. The control only sets triggers, so the graph built here has to
 * turn each into a state.
 */
#include "lumen/ui/Selectable.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "lumen/motion/Animator.h"
#include "lumen/ui/Canvas.h"
#include "lumen/ui/EventSystem.h"
#include "lumen/ui/Image.h"
#include "lumen/ui/TestFinger.h"

namespace Lumen {
namespace {

TEST(SelectableTest, AnAnimatorFollowsItsState) {
  const auto canvas = Object::Make("Canvas");
  canvas->Add<Canvas>();
  canvas->Add<EventSystem>();
  canvas->Add<Image>();
  canvas->Add("Lumen.Animator");
  const auto animator = canvas->Get<Animator>();
  animator->Graph = Veltro::MakeRef<AnimationGraph>();
  for (const char* state : {"Normal", "Highlighted", "Pressed", "Selected", "Disabled"}) {
    animator->Graph->States.push_back({state, {}});
    AnimationChange& change = animator->Graph->Changes.emplace_back();
    // State and trigger share the name, as the control sets the state's name as trigger.
    change.To = change.Trigger = state;
  }
  const auto control = canvas->Add<Selectable>();
  control->Transition = Selectable::TransitionKind::Animation;

  TestFinger finger;
  finger.Down(canvas);
  World::Step(.02);
  EXPECT_EQ(animator->State(), "Pressed");
  finger.Up();
  World::Step(.02);
  EXPECT_EQ(animator->State(), "Selected");
  control->SetInteractable(false);
  // The first frame hands over the trigger after its updates; the second gives the animator time
  // to act on it.
  World::Step(.02);
  World::Step(.02);
  EXPECT_EQ(animator->State(), "Disabled");
}

}  // namespace
}  // namespace Lumen
