/*
 * Steps the world by hand to check in which order actions from two threads run, and that a delayed
 * call can be aborted before it is due.
 */
#include "core/toolkit/VirtualLumen.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <thread>

#include "lumen/scene/World.h"

namespace Veltro::VirtualLumen {
namespace {

using testing::ElementsAre;

TEST(VirtualLumenTest, RunsOneWaitingActionAFrameAndTheMainThreadsOwnAtOnce) {
  std::vector<std::string> run;
  const auto say = [&run](const char* word) { return [&run, word] { run.emplace_back(word); }; };
  const auto lumen = Lumen::Instance();
  EXPECT_EQ(lumen, Lumen::Instance());
  lumen->OnUpdate.Add([&](float) { run.emplace_back("frame"); });
  // The thread is joined before the main thread goes on, so both of its actions are already
  // waiting when "mine" runs.
  std::thread([&] {
    lumen->RunOnMainThread(say("first"));
    lumen->RunOnMainThread(say("second"));
  }).join();
  lumen->RunOnMainThread(say("mine"));
  ::Lumen::World::Step(0.02);
  ::Lumen::World::Step(0.02);
  EXPECT_THAT(run, ElementsAre("mine", "first", "frame", "second", "frame"));
}

TEST(VirtualLumenTest, ADelayedCallCanBeAborted) {
  const auto scheduler = CoroutineScheduler::Instance();
  int calls = 0;
  const auto call = [&] { ++calls; };
  scheduler->Execute(call);
  EXPECT_EQ(calls, 1);
  scheduler->Execute(call, TimeSpan::FromSeconds(90.5));
  // Disposed of while it waits, so it must not add to the count.
  scheduler->Execute(call, TimeSpan::FromSeconds(1))->Dispose();
  ::Lumen::World::Step(90.4);
  // 90.4 seconds are past the aborted call's one second but short of 90.5; the next 0.2 bring the
  // sum to 90.6.
  EXPECT_EQ(calls, 1);
  ::Lumen::World::Step(0.2);
  EXPECT_EQ(calls, 2);
}

}  // namespace
}  // namespace Veltro::VirtualLumen
