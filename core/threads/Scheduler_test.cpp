/*
 * Checks the order in which the scheduler runs work, what exceptions do to the rest, and when
 * batches and the game clock report. Work submitted from the test body runs at once, while work
 * from another thread or from inside an action waits for World::Step, which plays one frame. The
 * notes collected in seen give the order.
 */
#include "core/threads/Scheduler.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "core/log/LogTargets.h"
#include "core/threads/VeltroSingleton.h"
#include "lumen/scene/World.h"

namespace Veltro {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

class SchedulerTest : public testing::Test {
 protected:
  Ref<IScheduler> scheduler = Scheduler::Instance();
  std::vector<std::string> seen;

  std::function<void()> Note(std::string what) {
    return [this, what] { seen.push_back(what); };
  }
  // Takes the step by value, so that the coroutine's frame owns it; a reference to a temporary
  // would dangle after the first wait.
  static Lumen::Routine Once(std::function<void()> step) {
    step();
    co_return;
  }
  static Lumen::Routine NextFrame(std::function<void()> step) {
    co_yield Lumen::NextFrame{};
    step();
  }
};

TEST_F(SchedulerTest, WorkFromInsideWorkWaitsInTheQueue) {
  scheduler->SubmitAction([&] {
    scheduler->SubmitAction(Note("inner action"));
    scheduler->SubmitCoroutine(Once(Note("inner routine")));
    seen.push_back("outer action");
  });
  EXPECT_THAT(seen, ElementsAre("outer action"));
  Lumen::World::Step(0.02);
  // The inner action was submitted first, but each pass looks for routines before actions.
  EXPECT_THAT(seen, ElementsAre("outer action", "inner routine", "inner action"));
}

TEST_F(SchedulerTest, OtherThreadsAreServedInTheNextFrameInTheirOrder) {
  std::thread([&] {
    EXPECT_FALSE(scheduler->IsMainThread());
    scheduler->SubmitAction(Note("first"));
    scheduler->SubmitAction(Note("second"));
  }).join();
  EXPECT_THAT(seen, IsEmpty());
  Lumen::World::Step(0.02);
  EXPECT_THAT(seen, ElementsAre("first", "second"));
}

TEST_F(SchedulerTest, APingPongStopsAfterTenPassesAndGoesOnInTheNextFrame) {
  int passes = 0;
  std::function<void()> ping;
  const std::function<void()> pong = [&] { ++passes, scheduler->SubmitAction(ping); };
  ping = [&] { ++passes, scheduler->SubmitCoroutine(Once(pong)); };
  // Submitted from another thread so that the first ping is queued too; from here it would run at
  // once and add a pass before the step.
  std::thread([&] { scheduler->SubmitAction(ping); }).join();
  Lumen::World::Step(0.02);
  // Each pass runs one side, which queues the other: five pings and five pongs, and the eleventh
  // waits for the next frame.
  EXPECT_EQ(passes, 10);
  Lumen::World::Step(0.02);
  EXPECT_EQ(passes, 20);
}

TEST_F(SchedulerTest, AnActionThatThrowsLeavesTheRestForTheNextFrame) {
  std::thread([&] {
    scheduler->SubmitAction([] { throw Exception("Broken"); });
    scheduler->SubmitAction(Note("behind"));
  }).join();
  Lumen::World::Step(0.02);
  EXPECT_THAT(seen, IsEmpty());
  // The failed action left the queue before it ran, so it isn't repeated and the one behind it
  // gets its turn.
  Lumen::World::Step(0.02);
  EXPECT_THAT(seen, ElementsAre("behind"));
  // On the idle main thread the action runs inside the call, so its exception comes straight back.
  EXPECT_THROW(scheduler->SubmitAction([] { throw Exception("Broken"); }), Exception);
}

TEST_F(SchedulerTest, ARoutineThatThrowsIsLoggedAndEndsAlone) {
  Logger::Instance().AddLogTarget(BufferedLogTarget::Instance());
  // With this off, the log holds only the exception's message.
  Scheduler::VerboseLog = false;
  scheduler->SubmitCoroutine(NextFrame([] { throw Exception("Broken"); }));
  scheduler->SubmitCoroutine(NextFrame(Note("other")));
  Lumen::World::Step(0.02);
  EXPECT_THAT(BufferedLogTarget::Buffer(), ElementsAre(testing::HasSubstr("SCHEDULER EXCEPTION: Broken")));
  // The failure ends its own routine only; the other one, due in the same frame, still runs.
  EXPECT_THAT(seen, ElementsAre("other"));
}

TEST_F(SchedulerTest, ABatchIsFulfilledAfterTheLastRoutine) {
  const auto component = VeltroSingleton::GetMonoBehaviourSingletonObject<SchedulerSingleton>(false);
  component->SubmitCoroutines({Once(Note("now")), NextFrame(Note("later"))})->Then(Note("all"));
  // The first routine has ended already, but the second keeps the batch open.
  EXPECT_THAT(seen, ElementsAre("now"));
  Lumen::World::Step(0.02);
  EXPECT_THAT(seen, ElementsAre("now", "later", "all"));
  component->SubmitCoroutines({})->Then(Note("none"));
  // An empty batch is fulfilled before Then is called, and the listener still runs.
  EXPECT_EQ(seen.back(), "none");
}

TEST_F(SchedulerTest, TheGameClockTicksOnceAFixedStep) {
  std::vector<float> steps;
  scheduler->GameClock.Add([&](float step) { steps.push_back(step); });
  Lumen::World::Step(0.05);
  // 0.05 s holds two whole fixed steps of 0.02 s; the remaining 0.01 s is too short for a third.
  EXPECT_THAT(steps, ElementsAre(0.02f, 0.02f));
}

TEST_F(SchedulerTest, ALostObjectIsReplaced) {
  VeltroSingleton::SingletonGameObject()->Destroy();
  const auto again = Scheduler::Instance();
  // The fixture still holds the old scheduler, so the new one can't have the same address.
  EXPECT_NE(again, scheduler);
  again->SubmitAction(Note("runs"));
  EXPECT_THAT(seen, ElementsAre("runs"));
}

}  // namespace
}  // namespace Veltro
