/*
 * Checks when and where deferred calls fire, and that aborted or rearmed ones stay quiet. Two
 * sources of time are moved by hand: clock.Advance drives the device timers, while World::Step
 * drives the game clock and lets the scheduler serve its queues. A device call for the main thread
 * therefore needs both, first Advance and then Step.
 */
#include "core/threads/DeferredCall.h"

#include <gtest/gtest.h>

#include <thread>

#include "core/threads/Scheduler.h"
#include "lumen/scene/World.h"

namespace Veltro {
namespace {

class DeferredCallTest : public testing::Test {
 protected:
  TestClock clock;
  int calls = 0;
  std::thread::id thread;
  std::function<void()> count = [this] { ++calls, thread = std::this_thread::get_id(); };
};

TEST_F(DeferredCallTest, RunsOnTheMainThreadOnceItsTimeHasCome) {
  Scheduler::Instance();
  const auto call = GenericDeferredCall::Execute(TimeSpan::FromSeconds(2), count);
  clock.Advance(TimeSpan::FromSeconds(1.9));
  Lumen::World::Step(0.02);
  EXPECT_EQ(calls, 0);
  clock.Advance(TimeSpan::FromSeconds(0.1));
  // The timer has gone off, but the action only waits in the scheduler's queue until the next
  // step.
  EXPECT_EQ(calls, 0);
  Lumen::World::Step(0.02);
  EXPECT_EQ(calls, 1);
  EXPECT_EQ(thread, std::this_thread::get_id());

  call->Reset(TimeSpan::FromSeconds(1));
  clock.Advance(TimeSpan::FromSeconds(1));
  Lumen::World::Step(0.02);
  EXPECT_EQ(calls, 2);
}

TEST_F(DeferredCallTest, WithoutDelayItRunsInsideTheCall) {
  Scheduler::Instance();
  // Inside a submitted action the scheduler counts as working and would queue further actions; the
  // call without delay still runs at once.
  Scheduler::Instance()->SubmitAction([this] { GenericDeferredCall::Execute({}, count); });
  EXPECT_EQ(calls, 1);
}

TEST_F(DeferredCallTest, CanNotBeMadeBeforeSomebodyRunsTheMainThread) {
  EXPECT_FALSE(GenericDeferredCall::Execute({}, count));
  // Needs no scheduler, because it uses neither the main thread nor the game clock.
  EXPECT_TRUE(GenericDeferredCall::Execute({}, count, false, false));
  EXPECT_EQ(calls, 1);
  Scheduler::Instance();
  // A scheduler exists now, so only the negative delay can be the reason for the refusal.
  EXPECT_FALSE(GenericDeferredCall::Execute(TimeSpan::FromSeconds(-1), count));
}

TEST_F(DeferredCallTest, AHandedOverTimeOutDoesNotFireWhatWasAbortedOrArmedAnew) {
  Scheduler::Instance();
  const auto aborted = SystemDeferredCall::Make(TimeSpan::FromSeconds(1), count);
  const auto again = SystemDeferredCall::Make(TimeSpan::FromSeconds(1), count);
  clock.Advance(TimeSpan::FromSeconds(1));  // both are on their way to the main thread
  aborted->Abort();
  // The queued action carries number 1 and the call now has number 2, so the step below doesn't
  // fire it.
  again->Reset(TimeSpan::FromSeconds(5));
  Lumen::World::Step(0.02);
  EXPECT_EQ(calls, 0);
  EXPECT_TRUE(aborted->IsAborted());
  clock.Advance(TimeSpan::FromSeconds(5));
  Lumen::World::Step(0.02);
  EXPECT_EQ(calls, 1);
  // Too late to abort: a completed call stays complete.
  again->Abort();
  EXPECT_TRUE(again->IsComplete());
}

TEST_F(DeferredCallTest, RepeatsByResettingItselfAndSurvivesAnException) {
  Ref<SystemDeferredCall> call;
  call = SystemDeferredCall::Make(
      TimeSpan::FromSeconds(1),
      [&] {
        // Rearms before throwing, so the logged exception doesn't stop the next round. The third
        // run doesn't reset, which ends the series within the ten seconds.
        if (++calls < 3) call->Reset();
        throw Exception("Broken");
      },
      false);
  clock.Advance(TimeSpan::FromSeconds(10));
  EXPECT_EQ(calls, 3);
}

TEST_F(DeferredCallTest, TheGameClockStandsStillWithTheGame) {
  Scheduler::Instance();
  GenericDeferredCall::Execute(TimeSpan::FromSeconds(0.05), count, true);
  GenericDeferredCall::Execute(TimeSpan::FromSeconds(0.05), count, true)->Abort();
  clock.Advance(TimeSpan::FromSeconds(10));
  // Two fixed steps leave 0.01 s of the 0.05 s; the ten seconds on the device's clock don't count.
  // The next step goes below zero and fires the call that wasn't aborted.
  Lumen::World::Step(0.04);
  EXPECT_EQ(calls, 0);
  Lumen::World::Step(0.04);
  EXPECT_EQ(calls, 1);
}

TEST_F(DeferredCallTest, ResetArmsTheGameClockAgainAfterAnAbortAndAfterFiring) {
  Scheduler::Instance();
  Ref<IDeferredCall> call;
  const auto repeat = [&] {
    if (++calls < 3) call->Reset();
  };
  call = GenericDeferredCall::Execute(TimeSpan::FromSeconds(0.01), repeat, true);
  call->Abort();
  Lumen::World::Step(0.04);
  EXPECT_EQ(calls, 0);
  call->Reset();
  // One step outlasts the delay of 0.01 s, so five frames are enough for three runs and would
  // reveal a fourth.
  for (int frame = 0; frame < 5; ++frame) Lumen::World::Step(0.02);
  EXPECT_EQ(calls, 3);
}

}  // namespace
}  // namespace Veltro
