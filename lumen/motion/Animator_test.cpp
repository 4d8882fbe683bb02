/*
 * Drives an Animator through whole frames of the world and looks at what its user would see: the
 * name of the state, the fields of a second object, the reports that a listener beside the
 * animator collects, and the log. The fixture builds a lamp with a graph of three states and takes
 * one step, so that a test begins in Dark. Triggers and flags that a test sets show their effect
 * with a later World::Step.
 */
#include "lumen/motion/Animator.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "base/Classes.h"
#include "lumen/device/TestLog.h"
#include "lumen/scene/Object.h"
#include "lumen/scene/World.h"
#include "lumen/ui/CanvasGroup.h"

namespace Lumen {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

class Listening : public Component {
 public:
  void Hear(const std::string& word) {
    // Kept before the throw, so a report that fails still shows up in the list.
    heard.push_back(word);
    if (word == "crash") throw Veltro::Exception("It broke");
  }

  std::vector<std::string> heard;
};
// Clip calls give their method as text, so Hear has to be described to be found by its name.
DESCRIBE(Listening, (Component), (Hear))

ClipCall Call(double time, const std::string& word) {
  // The argument is JSON, hence the quotes around the word. A word that holds a quote or a
  // backslash would need escaping first.
  return {time, "Hear", Veltro::KeptJson::Parse('"' + word + '"')};
}
ClipTrack::Key Key(float time, const std::string& value) { return {time, Veltro::KeptJson::Parse(value)}; }

// A lamp that fades in, blinks for ever, and goes out.
class AnimatorTest : public testing::Test {
 protected:
  // The members below are made before this body runs, so the log is there for the whole setup. The
  // listener sits on the lamp because reports go to components beside the animator.
  AnimatorTest() {
    const auto graph = Veltro::MakeRef<AnimationGraph>();
    graph->States = {
        {"Dark", {}},
        {"On",
         {1,
          false,
          {{"Light", "Lumen.CanvasGroup", "Alpha", {Key(0, "0"), Key(1, "1")}}},
          {Call(0, "on"), Call(1, "lit")}}},
        {"Blinking",
         {.25, true, {{"Light", "", "Active", {Key(0, "true"), Key(.125f, "false")}}}, {Call(.25, "blink")}}},
    };
    graph->Changes = {{.From = "Dark", .To = "On", .Trigger = "Switch"},
                      {.From = "On", .To = "Blinking", .Flag = "Broken", .AtEnd = true},
                      {.From = "", .To = "Dark", .Value = "Night", .Below = 0}};
    lamp->Add<Listening>();
    light->Add<CanvasGroup>();
    animator = lamp->Add<Animator>();
    animator->Graph = graph;
    World::Step(.1);
  }
  const std::vector<std::string>& Heard() const { return lamp->Get<Listening>()->heard; }

  Handle<Object> lamp = Object::Make("Lamp");
  Handle<Object> light = Object::Make("Light", lamp);
  Handle<Animator> animator;
  TestLog log;
};

TEST_F(AnimatorTest, TriggersStartClipsThatChangeValuesAndReport) {
  animator->SetTrigger("Switch");
  World::Step(.1);
  EXPECT_THAT(Heard(), ElementsAre("on"));
  // The step before showed On at 0, so this one brings its clip to .5, half way between the two
  // keys.
  World::Step(.5);
  EXPECT_FLOAT_EQ(light->Get<CanvasGroup>()->Alpha, .5f);
  World::Step(.5);
  EXPECT_FLOAT_EQ(light->Get<CanvasGroup>()->Alpha, 1);
  EXPECT_THAT(Heard(), ElementsAre("on", "lit"));
  World::Step(1);
  EXPECT_THAT(Heard(), ElementsAre("on", "lit"));
  EXPECT_THAT(log, IsEmpty());
}

TEST_F(AnimatorTest, ALongFrameLeavesNoReportOut) {
  animator->SetFlag("Broken", true);
  animator->SetTrigger("Switch");
  World::Step(.1);
  // Goes far past the end of On, which is 1 second long. Blinking begins with the next step, at 0
  // and without the time that was left over.
  World::Step(3);
  World::Step(.1);
  EXPECT_EQ(animator->State(), "Blinking");
  // The clip of .25 seconds comes to its end at .25, .5 and .75, which makes three reports. The
  // step after this one leads to .9, that is .15 into a round and behind the key at .125 that
  // turns the light off.
  World::Step(.8);
  EXPECT_THAT(Heard(), ElementsAre("on", "lit", "blink", "blink", "blink"));
  World::Step(.1);
  EXPECT_FALSE(light->Active());
}

TEST_F(AnimatorTest, AnInactiveObjectForgetsItsState) {
  animator->SetTrigger("Switch");
  World::Step(.1);
  animator->SetFlag("Broken", true);
  lamp->SetActive(false);
  lamp->SetActive(true);
  World::Step(5);
  EXPECT_EQ(animator->State(), "Dark");
  // Had the flag outlived the pause, the end of this clip would lead on to Blinking.
  animator->Play("On");
  World::Step(5);
  World::Step(5);
  EXPECT_EQ(animator->State(), "On") << "it isn't broken any more";
}

TEST_F(AnimatorTest, AGraphSaysWhichFlagsAreOnAtFirst) {
  animator->Graph->States = {{"Folded", {}}, {"Open", {}}};
  animator->Graph->Changes = {{.From = "Folded", .To = "Open", .Flag = "Hidden", .Is = false},
                              {.From = "Open", .To = "Folded", .Flag = "Hidden"}};
  animator->Graph->Flags = {"Hidden"};
  // The graph was changed in place after the animator had entered a state of it. Going off and on
  // makes it begin again with the new states and flags.
  lamp->SetActive(false);
  lamp->SetActive(true);
  // State() is a view of a name, so the text is copied before later steps can change the state.
  const auto state = [&] {
    World::Step(.1);
    return std::string(animator->State());
  };
  EXPECT_EQ(state(), "Folded");
  animator->SetFlag("Hidden", false);
  EXPECT_EQ(state(), "Open");
  lamp->SetActive(false);
  lamp->SetActive(true);
  EXPECT_EQ(state(), "Folded") << "what was set is forgotten, not what the graph says";
}

TEST_F(AnimatorTest, AClipMaySwitchOffItsOwnObject) {
  const auto graph = Veltro::MakeRef<AnimationGraph>();
  const std::vector<ClipTrack::Key> fading{Key(0, "1"), Key(1, "0")};
  graph->States = {{"Closing",
                    {1,
                     false,
                     {{"", "", "Active", {Key(0, "true"), Key(.5f, "false")}},
                      {"Light", "Lumen.CanvasGroup", "Alpha", fading}},
                     {Call(.5, "closed")}}}};
  animator->Graph = graph;
  // Eight steps lead past .5, where the first track turns off the very object that the animator
  // sits on, while another track and a call belong to the same clip.
  for (int i = 0; i < 8; ++i) World::Step(.1);
  EXPECT_FALSE(lamp->Active());
  EXPECT_EQ(animator->State(), "");
}

TEST_F(AnimatorTest, AReportThatFailsKeepsNoneOfTheOthersBack) {
  const auto graph = Veltro::MakeRef<AnimationGraph>();
  graph->States = {{"Playing", {1, false, {}, {Call(.5, "crash"), Call(.52, "complete")}}}};
  animator->Graph = graph;
  World::Step(.1);
  TestLog log;
  // Passes .5 and .52 at once, so the failing report and the one behind it fall into the same
  // frame.
  World::Step(1);
  EXPECT_THAT(Heard(), ElementsAre("crash", "complete"));
  EXPECT_THAT(log, ElementsAre(HasSubstr("It broke")));
}

TEST_F(AnimatorTest, TellsWhatDoesNotFit) {
  animator->SetTrigger("Swich");
  animator->Graph->States[1].Clip.Tracks.push_back({"Light", "Lumen.CanvasGroup", "Alhpa", {Key(0, "1")}});
  animator->Graph->States[1].Clip.Calls.push_back({1, "Listen", {}});
  animator->Graph->Changes.push_back({.From = "Dark", .To = "Off"});
  animator->Graph->Flags = {"Broken", "Brokne"};
  animator->Check();
  // SetTrigger gives the first warning, Check the other four: tracks, calls, changes, then flags.
  // Broken draws none, since a change depends on it.
  EXPECT_THAT(
      log, ElementsAre(HasSubstr("doesn't know Swich"), HasSubstr("there is no such field"),
                       HasSubstr("no component beside the animator has this method"),
                       HasSubstr("there is no state Off"), HasSubstr("nothing depends on the flag Brokne")));
}

}  // namespace
}  // namespace Lumen
