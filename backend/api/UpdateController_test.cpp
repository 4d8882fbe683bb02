/*
 * Checks the order of calls, the counting of periods and the effects of unscheduling, with a clock
 * that is moved by hand. Calls built by Make write their name into calls and leave their promise
 * in underWay, which a test settles to let the controller go on. Made empties the list, so an
 * expectation sees just what has come since the last one.
 */
#include "backend/api/UpdateController.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "base/Clock.h"
#include "core/promises/PromiseFactory.h"
#include "core/threads/Scheduler.h"
#include "lumen/scene/World.h"

namespace Veltro {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

class UpdateControllerTest : public testing::Test {
 protected:
  using Calls = std::vector<std::string>;

  // A call that writes down its name and stays under way until it is finished.
  IUpdateController::Call Make(std::string name) {
    return [this, name] {
      calls.push_back(name);
      return underWay = MakeRef<Promise<>>();
    };
  }
  Calls Made() { return std::exchange(calls, {}); }
  // The clock moves before the step, so that timers due at the new time can run within it.
  void Wait(double seconds) {
    clock.Advance(TimeSpan::FromSeconds(seconds));
    Lumen::World::Step(0.02);
  }

  TestClock clock;
  // Declared before the controller and so destroyed after it: the controller can still abort its
  // timers.
  Ref<IScheduler> scheduler = Scheduler::Instance();
  UpdateController controller;
  Calls calls;
  Ref<Promise<>> underWay;
};

TEST_F(UpdateControllerTest, MakesOneCallAtATimeInTheOrderOfEntering) {
  // The inner call enters while the outer one is being made, so it only joins the queue, ahead of
  // "second". The promise of "first" serves as the outcome of the outer call.
  controller.ScheduleOnce([this] {
    controller.ScheduleOnce(Make("from within"));
    return Make("first")();
  });
  controller.ScheduleOnce(Make("second"));
  EXPECT_THAT(Made(), ElementsAre("first"));
  underWay->Dispatch();
  EXPECT_THAT(Made(), ElementsAre("from within"));
  // A failure ends the turn just as a success does.
  underWay->ReportFail(MakeFailure<Exception>("refused"));
  EXPECT_THAT(Made(), ElementsAre("second"));
}

TEST_F(UpdateControllerTest, GoesOnAfterCallsThatEndAtOnceOrThrow) {
  controller.ScheduleOnce(Make("first"));
  controller.ScheduleOnce([]() -> Ref<BasePromise> { throw Exception("broken"); });
  controller.ScheduleOnce([] { return PromiseFactory::CreateFailedPromise("refused"); });
  controller.ScheduleOnce(TimeSpan(), Make("without delay"));
  // One settled promise carries the queue past the throwing call and the refused one to "without
  // delay", which entered without any step of the world.
  underWay->Dispatch();
  EXPECT_THAT(Made(), ElementsAre("first", "without delay"));
  underWay->Dispatch();
  controller.ScheduleOnce(Make("after a rest"));
  EXPECT_THAT(Made(), ElementsAre("after a rest"));
}

TEST_F(UpdateControllerTest, RepeatsFromTheEndOfTheFirstCallAndThenFromStartToStart) {
  controller.Schedule(TimeSpan::FromSeconds(30), Make("update"), true);
  // No timer runs during the first call, however long it takes. It ends at 100 s, so the next one
  // is due at 130 s.
  Wait(100);
  EXPECT_THAT(Made(), ElementsAre("update"));
  underWay->ReportFail(MakeFailure<Exception>("refused"));
  Wait(29);
  EXPECT_THAT(Made(), IsEmpty());
  Wait(1);
  EXPECT_THAT(Made(), ElementsAre("update"));
  Wait(20);
  underWay->Dispatch();
  // The second call started at 130 s and ended at 150 s, yet the third comes at 160 s: the period
  // now counts from the start.
  Wait(10);
  EXPECT_THAT(Made(), ElementsAre("update"));
  Wait(30);  // the last one is still under way, so the next waits for it
  EXPECT_THAT(Made(), IsEmpty());
  // Both 190 s and 220 s have passed during the call of 160 s. The first put the update into the
  // queue, the second found it there.
  Wait(30);
  underWay->Dispatch();
  EXPECT_THAT(Made(), ElementsAre("update"));
  underWay->Dispatch();
  EXPECT_THAT(Made(), IsEmpty());  // it waits only once
}

TEST_F(UpdateControllerTest, WithoutAPeriodTheCallIsMadeOnce) {
  controller.Schedule(TimeSpan(), Make("later"), false);
  underWay->Dispatch();
  // A negative period counts as none: the call is made at once and no timer follows.
  controller.Schedule(TimeSpan::FromSeconds(-1), Make("now"), true);
  underWay->Dispatch();
  Wait(10);
  EXPECT_THAT(Made(), ElementsAre("later", "now"));
}

TEST_F(UpdateControllerTest, AnUnscheduledCallIsSilentAndLetsTheOthersGoOn) {
  bool heard = false;
  const auto unwanted = controller.Schedule(TimeSpan::FromSeconds(5), Make("unwanted"), true);
  const Ref<Promise<>> first = underWay;
  // A listener from outside, to show that unscheduling silences the promise for everybody.
  first->Finally([&] { heard = true; });
  const auto waiting = controller.ScheduleOnce(Make("also unwanted"));
  controller.ScheduleOnce(Make("second"));
  controller.ScheduleOnce(Make("third"));

  controller.Unschedule(waiting);
  // The current call is dropped while pending, so "second" starts right here and not when the
  // first promise settles.
  controller.Unschedule(unwanted);
  EXPECT_THAT(Made(), ElementsAre("unwanted", "second"));
  first->Dispatch();
  EXPECT_FALSE(heard);
  EXPECT_THAT(Made(), IsEmpty());
  underWay->Dispatch();
  EXPECT_THAT(Made(), ElementsAre("third"));
  underWay->Dispatch();
  // Twice the period of the unwanted schedule: its timer was never armed, since its first call
  // didn't count as ended.
  Wait(10);
  EXPECT_THAT(Made(), IsEmpty());
}

TEST_F(UpdateControllerTest, ACallCanUnscheduleItself) {
  // With false the call comes from a timer, with true from the queue as soon as "first" ends. Both
  // must survive losing their handle in the middle of the call.
  for (const bool startsImmediately : {false, true}) {
    IUpdateController::Handle handle = 0;
    controller.ScheduleOnce(Make("first"));  // so that the handle is known by the time of the call
    handle = controller.Schedule(
        TimeSpan::FromSeconds(5),
        [&] {
          controller.Unschedule(handle);
          return Make("once")();
        },
        startsImmediately);
    controller.ScheduleOnce(TimeSpan::FromSeconds(5), Make("next"));
    underWay->Dispatch();
    Wait(5);
    EXPECT_THAT(Made(), ElementsAre("first", "once"));  // the next one waits for it as ever
    underWay->Dispatch();
    EXPECT_THAT(Made(), ElementsAre("next"));
    underWay->Dispatch();
    // Another whole period passes, to show that neither the timer nor the period afterwards has
    // outlived the call.
    Wait(5);
    EXPECT_THAT(Made(), IsEmpty());
  }
}

TEST_F(UpdateControllerTest, AnotherPeriodCountsForTheNextTimeOnly) {
  const auto handle = controller.Schedule(TimeSpan::FromSeconds(60), Make("update"), false);
  const auto once = controller.ScheduleOnce(TimeSpan::FromSeconds(200), Make("once"));
  controller.Reschedule(handle, TimeSpan::FromSeconds(10));
  Wait(10);
  EXPECT_THAT(Made(), ElementsAre("update"));
  underWay->Dispatch();
  // The short period was used up at 10 s, so the usual 60 s lead to 70 s and nothing may come at
  // 69 s.
  Wait(59);
  EXPECT_THAT(Made(), IsEmpty());
  Wait(1);
  EXPECT_THAT(Made(), ElementsAre("update"));
  underWay->Dispatch();
  controller.Unschedule(handle);
  Wait(130);
  underWay->Dispatch();
  // The timer made its call at 200 s but is still known by its handle, so it can be set going once
  // more.
  controller.Reschedule(once, TimeSpan::FromSeconds(1));
  Wait(1);
  EXPECT_THAT(Made(), ElementsAre("once", "once"));
}

}  // namespace
}  // namespace Veltro
