/*
 * Steps the world by hand and checks the order in which it calls components, routines, tweens and
 * posted work. Most of what happens is written as text into one static list, Diary::lines, by the
 * callbacks of Diary and by the routines Steps and Outer. A test then takes the list, which also
 * empties it, and compares it with the lines it expects. Since the list is shared by all tests
 * here, the fixture clears it first, and a test often takes it once more just before the step that
 * matters.
 */
#include "lumen/scene/World.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <thread>

#include "base/Classes.h"
#include "base/Clock.h"
#include "lumen/device/TestLog.h"
#include "lumen/motion/Tween.h"
#include "lumen/scene/FrameTime.h"
#include "lumen/scene/Transform.h"

namespace Lumen {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// Writes down what the world calls.
class Diary : public Component {
 public:
  static inline std::vector<std::string> lines;
  // Hands over the lines and leaves an empty list, so that an expectation sees just what was
  // written since the last Take.
  static std::vector<std::string> Take() { return std::exchange(lines, {}); }

  // Runs after the line is written, so a callback that throws or destroys its object here has
  // still left its trace.
  std::function<void(const std::string&)> Also;

 protected:
  void Note(const std::string& what) {
    lines.push_back(Owner().Name() + " " + what);
    if (Also) Also(what);
  }
  void WhenCreated() override { Note("created"); }
  void WhenEnabled() override { Note("enabled"); }
  void WhenStarted() override { Note("started"); }
  void EachFixedStep() override { Note("fixed"); }
  void EachFrame() override { Note("frame"); }
  void AfterUpdates() override { Note("late"); }
  void WhenDisabled() override { Note("disabled"); }
  void WhenDestroyed() override { Note("destroyed"); }
};

class First : public Diary {
 public:
  // Puts First before a Diary that is woken together with it, even where the Diary was added
  // earlier.
  static constexpr int CreationOrder = -1;
};

DESCRIBE(Diary, (Component), ())
DESCRIBE(First, (Diary), ())

Routine Steps(std::string name, std::vector<Wait> waits) {
  // Writes after a wait is over, not before it: three waits give three lines, and a routine that
  // is ended while it waits leaves none for that wait.
  for (const Wait& wait : waits) {
    co_yield wait;
    Diary::lines.push_back(name);
  }
}

struct Plain : Component {};

class WorldTest : public testing::Test {
 protected:
  WorldTest() { Diary::lines.clear(); }
};

TEST_F(WorldTest, AComponentIsCalledInTheOrderOfAFrame) {
  const auto diary = Object::Make("A")->Add<Diary>();
  EXPECT_THAT(Diary::Take(), ElementsAre("A created", "A enabled"));
  // The first wait ends among the frame callbacks, the second after "late" of the same frame, and
  // the third after "late" of the next one.
  diary->StartRoutine(Steps("routine", {NextFrame{}, EndOfFrame{}, EndOfFrame{}}));
  // Lasts as long as the first step, so "tween" is expected there and no more in the second.
  Tween::Make(diary.Get(), 0, 1, 0.02, [](float) { Diary::lines.push_back("tween"); })->Start();
  Diary::Take();
  // 0.02 seconds bring one fixed step. The 0.01 that follow bring none, so "fixed" is missing from
  // the second list, as is "started", which comes once.
  World::Step(0.02);
  EXPECT_THAT(Diary::Take(),
              ElementsAre("A started", "A fixed", "A frame", "routine", "tween", "A late", "routine"));
  World::Step(0.01);
  EXPECT_THAT(Diary::Take(), ElementsAre("A frame", "A late", "routine"));
  // Both callbacks come within Destroy itself, disabled before destroyed, without waiting for a
  // step.
  diary->Owner().Destroy();
  EXPECT_THAT(Diary::Take(), ElementsAre("A disabled", "A destroyed"));
  World::Step(0.02);
  EXPECT_THAT(Diary::Take(), IsEmpty());
}

TEST_F(WorldTest, WhatIsMadeTogetherWakesInCreationOrder) {
  {
    // Holds back the waking of what is made until the block ends, which is why the list is still
    // empty inside it. Then the child's First goes before the parent's Diary, and each component
    // is created and enabled before the next one is created.
    Making making;
    Object& parent = making.Add("Parent");
    parent.Add<Diary>();
    Object::Make("Child", &parent)->Add<First>();
    EXPECT_THAT(Diary::Take(), IsEmpty());
  }
  EXPECT_THAT(Diary::Take(),
              ElementsAre("Child created", "Child enabled", "Parent created", "Parent enabled"));
}

TEST_F(WorldTest, DeactivatingEndsRoutinesAndDisablingDoesNot) {
  const auto component = Object::Make("A")->Add<Plain>();
  component->StartRoutine(Steps("first", {NextFrame{}}));
  // A disabled component keeps its routine, so "first" is still written by the step below.
  component->SetEnabled(false);
  World::Step(0.1);
  EXPECT_THAT(Diary::Take(), ElementsAre("first"));
  component->StartRoutine(Steps("second", {NextFrame{}}));
  // Deactivating the object ends the routine for good: activating it again right away doesn't
  // bring "second" back.
  component->Owner().SetActive(false);
  component->Owner().SetActive(true);
  World::Step(0.1);
  EXPECT_THAT(Diary::Take(), IsEmpty());
}

TEST_F(WorldTest, ACallbackMayDestroyItsOwnObjectAndTheRestGoesOn) {
  const auto first = Object::Make("A")->Add<Diary>();
  Object::Make("B")->Add<Diary>();
  // Gets "started" out of the way. A step of no length still runs a frame, but no fixed step.
  World::Step(0);
  Diary::Take();
  // A is destroyed in the midst of its own frame callback. Its "late" is therefore missing, while
  // B gets both of its calls, and the handle turns false.
  first->Also = [first](const std::string& what) {
    if (what == "frame") first->Owner().Destroy();
  };
  World::Step(0);
  EXPECT_THAT(Diary::Take(), ElementsAre("A frame", "A disabled", "A destroyed", "B frame", "B late"));
  EXPECT_FALSE(first);
  EXPECT_FALSE(World::FindRoot("A"));
}

TEST_F(WorldTest, AnExceptionEndsOneCallOnly) {
  const auto first = Object::Make("A")->Add<Diary>();
  Object::Make("B")->Add<Diary>();
  World::Step(0);
  Diary::Take();
  // Throwing costs A nothing but the rest of this call: unlike a destroyed object, it still gets
  // its "late" in the same frame.
  first->Also = [](const std::string& what) {
    if (what == "frame") throw Veltro::Exception("Broken");
  };
  World::Step(0);
  EXPECT_THAT(Diary::Take(), ElementsAre("A frame", "B frame", "A late", "B late"));
}

TEST_F(WorldTest, WaitsOfHalfASecondAddUpWithoutLoss) {
  Object::Make("A")->Add<Plain>()->StartRoutine(Steps("due", {Seconds{0.5}, Seconds{0.5}, Seconds{0.5}}));
  std::vector<int> frames;
  // Five steps of 0.1 make up one wait of 0.5, so the lines are due in frames 5, 10 and 15. A wait
  // that lost a rounding error or began late would slip into the next frame. The sixteenth frame
  // shows that nothing follows.
  for (int frame = 1; frame <= 16; ++frame) {
    World::Step(0.1);
    if (!Diary::Take().empty()) frames.push_back(frame);
  }
  EXPECT_THAT(frames, ElementsAre(5, 10, 15));
}

// Writes on both sides of the inner wait, so a missing "outer ends" tells that the routine was
// ended and not resumed.
Routine Outer(Wait inner) {
  Diary::lines.push_back("outer");
  co_yield inner;
  Diary::lines.push_back("outer ends");
}

Routine Fails() {
  // Waits first, so that the exception comes from a later step and not from the start.
  co_yield NextFrame{};
  throw Veltro::Exception("Broken");
}

TEST_F(WorldTest, TellsHowLongFramesAreAndHowLongTheyWork) {
  class Worker : public Component {
    void EachFrame() override { Veltro::Clock::Current().Sleep(Veltro::TimeSpan::FromMilliseconds(3)); }
  };
  const Veltro::TestClock clock;
  Object::Make("Worker")->Add<Worker>();
  // Stops scaled time, so Elapsed stays at zero while the real .1 and .2 add up to .3. SmoothDelta
  // follows the real frames too: from .1 it goes a tenth of the way to .2, which is .11. Work is
  // the 3 ms of the last frame, not the 6 of both.
  FrameTime::SetScale(0);
  World::Step(.1);
  World::Step(.2);
  EXPECT_DOUBLE_EQ(FrameTime::SmoothDelta(), .11);
  EXPECT_DOUBLE_EQ(FrameTime::RealElapsed().TotalSeconds(), .3);
  EXPECT_EQ(FrameTime::Elapsed(), Veltro::TimeSpan());
  EXPECT_EQ(FrameTime::Work(), Veltro::TimeSpan::FromMilliseconds(3));
}

TEST_F(WorldTest, ARoutineWaitsForAnother) {
  const auto host = Object::Make("A")->Add<Plain>();
  // One step is enough for both: the inner routine ends in it, and the outer one goes on in the
  // same frame.
  host->StartRoutine(Outer(Steps("inner", {NextFrame{}})));
  World::Step(0.1);
  EXPECT_THAT(Diary::Take(), ElementsAre("outer", "inner", "outer ends"));

  // Also for one that runs by itself, and that comes later in the frame.
  const Routine late = Steps("late", {NextFrame{}, NextFrame{}});
  // Waits for a routine that the host runs on its own account. It is started before that one, so
  // its turn comes while late hasn't ended yet, and still "outer ends" has to arrive within the
  // same step.
  const Routine waiting = Outer(late);
  // The state of a coroutine can't be copied, so this copy drives the same run as late and takes
  // it to its first wait.
  Routine(late).Advance();
  host->StartRoutine(waiting);
  host->StartRoutine(late);
  World::Step(0.1);
  EXPECT_THAT(Diary::Take(), ElementsAre("outer", "late", "late", "outer ends"));
}

TEST_F(WorldTest, WhoWaitsForARoutineThatThrowsOrIsStoppedEndsWithIt) {
  const auto host = Object::Make("A")->Add<Plain>();
  const Routine failing = host->StartRoutine(Outer(Fails()));
  const Routine stopped = host->StartRoutine(Outer(Steps("inner", {NextFrame{}})));
  // Stopping the outer routine takes the inner one along, so neither "inner" nor "outer ends" is
  // written. The two lines "outer" from the starts are dropped by the Take below.
  host->StopRoutine(stopped);
  Diary::Take();
  World::Step(0.1);
  EXPECT_THAT(Diary::Take(), IsEmpty());
  EXPECT_TRUE(failing.Ended());
}

// Calls back when it is destroyed. Held by a routine, it tells when the routine's own state is
// freed.
struct AtItsEnd {
  ~AtItsEnd() { Call(); }
  std::function<void()> Call;
};

// Never reads its parameter, but a coroutine keeps its parameters in its frame, so the pointer
// lives until the frame is destroyed. The loop has no end of its own.
Routine Holds(std::shared_ptr<AtItsEnd>) {
  for (;;) co_yield NextFrame{};
}

TEST_F(WorldTest, TheEndOfANestedRoutineMayDestroyObjectsAndStartRoutines) {
  const auto host = Object::Make("A")->Add<Plain>();
  const auto popup = Object::Make("B")->Add<Plain>();
  // Changes the world from within the freeing of a routine: one object goes, and ten routines are
  // added to the very host whose routine is ending.
  const auto end = [&] {
    popup->Owner().Destroy();
    for (int i = 0; i < 10; ++i) host->StartRoutine(Steps("started", {NextFrame{}}));
  };
  const Routine stopped = host->StartRoutine(Outer(Holds(std::make_shared<AtItsEnd>(end))));
  popup->StartRoutine(Steps("popup", {NextFrame{}, NextFrame{}}));
  host->StopRoutine(stopped);
  Diary::Take();
  // "popup" is still written here, so the stopped routine is freed during this step and after
  // popup's turn, not in StopRoutine. The next step brings the ten new routines and no second
  // "popup", as its object is gone.
  World::Step(0.1);
  EXPECT_THAT(Diary::Take(), ElementsAre("popup"));
  World::Step(0.1);
  EXPECT_EQ(Diary::Take(), std::vector<std::string>(10, "started"));
}

TEST_F(WorldTest, WhoWaitsForNothingEndsAlone) {
  const auto host = Object::Make("A")->Add<Plain>();
  // A null wait ends the routine that yields it, without "outer ends", and leaves the host's other
  // routine alone.
  const Routine failing = host->StartRoutine(Outer(Veltro::Ref<Waitable>()));
  host->StartRoutine(Steps("other", {NextFrame{}}));
  Diary::Take();
  World::Step(0.1);
  EXPECT_THAT(Diary::Take(), ElementsAre("other"));
  EXPECT_TRUE(failing.Ended());
}

struct Stopping : Component {
  RoutineHandle running;
  Routine Run() {
    co_yield NextFrame{};
    // Destroys the component from inside its running routine. The routine goes on to its next
    // co_yield, touching just the static list on the way, and isn't resumed after that.
    Owner().Destroy();
    Diary::lines.push_back("still here");
    co_yield NextFrame{};
    Diary::lines.push_back("too late");
  }
};

TEST_F(WorldTest, ARoutineMayDestroyItsComponent) {
  const auto component = Object::Make("A")->Add<Stopping>();
  component->StartRoutine(component->Run());
  World::Step(0.1);
  World::Step(0.1);
  EXPECT_THAT(Diary::Take(), ElementsAre("still here"));
}

TEST_F(WorldTest, MovingBelowAnotherParentKeepsTheWorldPose) {
  const auto parent = Object::Make("Parent");
  parent->Transform().SetPosition({10, 0});
  parent->Transform().SetLocalAngle(90);
  parent->Transform().SetLocalScale({2, 2, 1});
  const auto child = Object::Make("Child");
  child->Transform().SetPosition({10, 4});
  // Keeps the child where it is by changing its local values. It lies (0, 4) from the parent;
  // turned back by 90 degrees that is (4, 0), and halved for the scale of 2 it is (2, 0). The
  // angle 0 - 90 is given as 270, and the scale becomes a half.
  child->SetParent(parent);
  EXPECT_NEAR(child->Transform().LocalPosition().X, 2, 1e-4);
  EXPECT_NEAR(child->Transform().LocalPosition().Y, 0, 1e-4);
  EXPECT_NEAR(child->Transform().LocalAngle(), 270, 1e-3);
  EXPECT_EQ(child->Transform().LocalScale(), Vector3(.5f, .5f, 1));
  // The child is already below the parent, so this would close a circle.
  EXPECT_THROW(parent->SetParent(child), Veltro::InvalidOperationException);
}

struct Counts : Component {
  // Notes the count at the time of the call, which shows that the change is already made when the
  // parent hears of it.
  void WhenChildrenChanged() override { counts.push_back(Owner().ChildCount()); }
  std::vector<std::size_t> counts;
};

TEST_F(WorldTest, AParentHearsWhenItsChildrenChange) {
  const auto parent = Object::Make("Parent");
  const auto heard = parent->Add<Counts>();
  const auto first = Object::Make("First", parent);
  const auto second = Object::Make("Second", parent);
  // Is no child of the parent itself, so it adds nothing to the list. The counts come from First
  // (1), Second (2), the new order (2), Second leaving (1), coming back (2) and being destroyed
  // (1).
  Object::Make("Grandchild", first);
  first->Transform().SetLastSibling();
  first->Transform().SetLastSibling();  // it is
  second->SetParent(first);
  second->SetParent(parent);
  second->Destroy();
  EXPECT_THAT(heard->counts, ElementsAre(1, 2, 2, 1, 2, 1));
}

class Receiver : public Component {
 public:
  void Hear(const std::string& text) { Diary::lines.push_back(text); }
};

// Send finds methods by the names described here. Hear is listed and Shout is not, so the latter
// ends up in the log.
DESCRIBE(Receiver, (Component), (Hear))

TEST_F(WorldTest, OtherThreadsSendTextsToObjects) {
  const TestLog log;
  Object::Make("Permissions")->Add<Receiver>();
  // Sending from another thread just queues the texts. They arrive in the next step, in the order
  // sent and with # and quotes as written.
  std::thread([] {
    for (const char* text : {"#1", "say \"2\""}) World::Send("Permissions", "Hear", text);
    World::Send("Nobody", "Hear", "3");
    World::Send("Permissions", "Shout", "4");
  }).join();
  EXPECT_THAT(Diary::Take(), IsEmpty());
  World::Step(0.02);
  EXPECT_THAT(Diary::Take(), ElementsAre("#1", "say \"2\""));
  EXPECT_THAT(log, ElementsAre(testing::HasSubstr("Nobody"), testing::HasSubstr("Shout")));
}

TEST_F(WorldTest, ObjectsBelongToTheMainThread) {
  std::thread([] { EXPECT_THROW(Object::Make("A"), Veltro::InvalidOperationException); }).join();
  // Posting is the way round the rule above: the function runs in the next step, on the thread
  // that steps the world.
  std::thread([] { World::Post([] { Object::Make("Posted"); }); }).join();
  EXPECT_FALSE(World::FindRoot("Posted"));
  World::Step(0);
  EXPECT_TRUE(World::FindRoot("Posted"));
}

}  // namespace
}  // namespace Lumen
