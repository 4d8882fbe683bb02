/*
 * Plays a whole chain from a finger to an event and back. A tap sets the trigger, the animator
 * changes its state, the clip there calls the handler, and the handler sets the flag that leads to
 * the next state.
 */
#include "framework/ui/widgets/AnimatorWidgets.h"

#include <gtest/gtest.h>

#include "base/Classes.h"
#include "lumen/assets/FileContext.h"
#include "lumen/drawing/Camera.h"
#include "lumen/motion/Animator.h"
#include "lumen/motion/Collider.h"
#include "lumen/ui/EventSystem.h"
#include "lumen/ui/TestFinger.h"

namespace Veltro {
namespace {

TEST(AnimatorWidgetsTest, ATapStartsAClipThatTellsWhatHappens) {
  // The tap reaches the chest through these three: the camera, the caster that finds colliders and
  // the event system.
  const auto camera = Lumen::Object::Make("Camera");
  camera->Add<Lumen::Camera>();
  camera->Add<Lumen::ColliderCaster>();
  camera->Add<Lumen::EventSystem>();

  const auto chest = Lumen::Object::Make("Chest");
  chest->Add<Lumen::Collider>();
  chest->Add("Lumen.Animator");
  const auto animator = chest->Get<Lumen::Animator>();
  animator->Graph = MakeRef<Lumen::AnimationGraph>();
  // "Tap" leads from Closed to Open, whose clip calls Callback at its very beginning. The flag
  // "Collect" then leads on to Empty.
  const auto graph = KeptJson::Parse(R"({
    "States": [
      {"Name": "Closed"},
      {"Name": "Open", "Clip": {"Length": 0.1, "Calls": [{"Time": 0, "Method": "Callback", "Argument": "Opened"}]}},
      {"Name": "Empty"}],
    "Changes": [
      {"From": "Closed", "To": "Open", "Trigger": "Tap"},
      {"From": "Open", "To": "Empty", "Flag": "Collect"}]})");
  Lumen::FileContext context("Chest");
  ReadRecord(*Classes::Of(*animator->Graph), animator->Graph.Get(), *graph, context);
  const auto events = chest->Add<AnimationEventHandler>();
  events->Animator = animator;
  std::string heard;
  events->OnCallback.Add([&heard](const std::string& name) { heard += name; });
  chest->Add<TappedToTrigger>()->triggerToSet = "Tap";

  // The chest stays Closed without a tap, so no clip has called yet.
  Lumen::World::Step(0.02);
  EXPECT_EQ(heard, "");
  Lumen::TestFinger().Down({640, 360});
  Lumen::World::Step(0.02);
  EXPECT_EQ(heard, "Opened");
  // Only .02 of the clip's 0.1 seconds have been played, so the change to Empty does not wait for
  // its end.
  events->Call("Collect");
  Lumen::World::Step(0.02);
  EXPECT_EQ(animator->State(), "Empty");
}

}  // namespace
}  // namespace Veltro
