/*
 * Checks when and in which order callbacks run that come from other threads, from delays or from
 * the end of a pause. Those made by Note write their name into seen_, and Frame steps the world
 * once and hands over what was written, which leaves seen_ empty for the next check.
 * FromAnotherThread joins its thread before it returns, so its actions are queued by the time the
 * test goes on.
 */
#include "games/kit/native/PavexScheduler.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <thread>

#include "base/Exception.h"
#include "lumen/device/App.h"
#include "lumen/scene/Object.h"
#include "lumen/scene/World.h"

namespace Veltro {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

class PavexSchedulerTest : public testing::Test {
 protected:
  std::function<void()> Note(std::string what) {
    return [this, what] { seen_.push_back(what); };
  }
  static void FromAnotherThread(const std::vector<std::function<void()>>& actions) {
    std::thread([&] {
      for (const auto& action : actions) PavexScheduler::ScheduleActionOnMainThread(action);
    }).join();
  }
  std::vector<std::string> Frame(double seconds = .02) {
    Lumen::World::Step(seconds);
    return std::exchange(seen_, {});
  }

  std::vector<std::string> seen_;
};

TEST_F(PavexSchedulerTest, OtherThreadsWaitForTheNextFrameAndForTheObject) {
  FromAnotherThread({Note("a"), Note("b")});
  PavexScheduler::ScheduleActionOnMainThread(Note("now"));
  EXPECT_THAT(std::exchange(seen_, {}), ElementsAre("now"));
  // No scheduler exists yet, so nothing takes the actions from the queue. They also outlast the
  // one that is made and destroyed next.
  EXPECT_THAT(Frame(), IsEmpty());
  PavexScheduler::Instance()->Owner().Destroy();
  EXPECT_EQ(PavexScheduler::Instance()->Owner().Name(), "PavexScheduler");
  EXPECT_THAT(Frame(), ElementsAre("a", "b"));
}

TEST_F(PavexSchedulerTest, AnActionMayWaitForAThreadThatSchedules) {
  PavexScheduler::Instance();
  // The main thread waits here for a thread that adds to the queue, which would deadlock if the
  // queue stayed locked while an action runs.
  FromAnotherThread({[this] { FromAnotherThread({Note("later")}); }, Note("first")});
  EXPECT_THAT(Frame(), ElementsAre("first"));
  EXPECT_THAT(Frame(), ElementsAre("later"));
}

TEST_F(PavexSchedulerTest, WhatThrowsDelaysTheOthersByAFrame) {
  PavexScheduler::Instance();
  FromAnotherThread({[] { throw Exception("Broken"); }, Note("a"), Note("b")});
  EXPECT_THAT(Frame(), IsEmpty());
  // The broken action had left the queue before it threw, so it doesn't come back.
  EXPECT_THAT(Frame(), ElementsAre("a", "b"));
}

TEST_F(PavexSchedulerTest, CallsBackLater) {
  PavexScheduler::AfterFrame(Note("end of frame"));
  PavexScheduler::NextFrame(Note("next frame"));
  PavexScheduler::AfterSeconds(.2, Note("0.2 s"));
  PavexScheduler::Stop(PavexScheduler::AfterSeconds(.2, Note("never")));
  EXPECT_THAT(seen_, IsEmpty());
  EXPECT_THAT(Frame(.1), ElementsAre("next frame", "end of frame"));
  // The steps add up to 0.19 s here, just short of 0.2 s, and the last 0.01 s completes it.
  EXPECT_THAT(Frame(.09), IsEmpty());
  EXPECT_THAT(Frame(.01), ElementsAre("0.2 s"));
}

TEST_F(PavexSchedulerTest, EachResumeRunsOneWaitingAction) {
  PavexScheduler::ScheduleActionForAfterUnpaused(Note("a"));
  PavexScheduler::ScheduleActionForAfterUnpaused(Note("b"));
  for (const char* expected : {"a", "b"}) {
    Lumen::App::SetPaused(true);
    EXPECT_THAT(seen_, IsEmpty());
    Lumen::App::SetPaused(false);
    EXPECT_THAT(std::exchange(seen_, {}), ElementsAre(expected));
  }
}

}  // namespace
}  // namespace Veltro
