/*
 * Runs PavexEvents over a real channel and a test engine, and checks threads, order, versions and
 * the end of a game. Events told on another thread wait until World::Step runs a frame, while
 * those told on the main thread arrive at once. The tests lean on that difference, so moving a
 * Tell to the other thread calls for a Step after it.
 */
#include "games/kit/native/PavexEvents.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <thread>

#include "games/kit/native/PavexNative.h"
#include "games/kit/native/PavexRenderer.h"
#include "games/kit/native/TestPlatform.h"
#include "lumen/device/TestLog.h"
#include "lumen/scene/World.h"

namespace Veltro {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using testing::SizeIs;

class PavexEventsTest : public testing::Test {
 protected:
  std::unique_ptr<PavexEvents> EventsOf(PavexVersion version) {
    const auto channel = MakeRef<PavexNative>(platform_, MakeRef<PavexRenderer>(), nullptr);
    // The channel gets no logger, so its own complaints leave no line in the test's log.
    return std::make_unique<PavexEvents>(channel, PayloadTranslatorFactory::Get(version), nullptr);
  }
  template <class Tell>
  static void OnAnotherThread(const Tell& tell) {
    // Joined at once, so everything has been told before the test goes on.
    std::thread(tell).join();
  }

  const Ref<TestPlatform> platform_ = MakeRef<TestPlatform>();
};

TEST_F(PavexEventsTest, EventsOfAnotherThreadArriveInOrderAndABrokenOneIsLostAlone) {
  const auto events = EventsOf(PavexVersion::Pavex16);
  const Lumen::TestLog log;
  std::vector<std::int64_t> stakes;
  std::vector<std::int64_t> expected;
  events->StakeChanged.Add([&](const Ref<IStakeChangedPayload>& stake) {
    EXPECT_TRUE(Lumen::World::OnMainThread());
    stakes.push_back(stake->Value);
  });
  for (int i = 0; i < 1000; ++i) {
    // 999 stakes are expected, 0 to 999 without 500.
    if (i != 500) expected.push_back(i);
  }
  OnAnotherThread([&] {
    for (int i = 0; i < 1000; ++i) {
      // The 500th text is cut off, so the channel fails to parse it on the telling thread. It is
      // never queued and holds up nothing.
      platform_->Tell("stakeChanged", Format(i == 500 ? R"({"value": )" : R"({"value": {0}})", i));
    }
  });
  // Nothing is raised on the thread that told it.
  EXPECT_THAT(stakes, IsEmpty());
  Lumen::World::Step(.02);
  EXPECT_EQ(stakes, expected);

  // What can't be read delays those behind it by a frame.
  OnAnotherThread([&] {
    // This is a proper object and passes the channel, but it has no value to read. It fails only
    // in the main thread's frame, and the 7 behind it waits for the next one.
    platform_->Tell("stakeChanged", "{}");
    platform_->Tell("stakeChanged", R"({"value": 7})");
  });
  Lumen::World::Step(.02);
  EXPECT_EQ(stakes, expected);
  // The one line is for the stake without a value; the cut-off text was dropped silently.
  EXPECT_THAT(log, SizeIs(1));
  Lumen::World::Step(.02);
  EXPECT_EQ(stakes.back(), 7);
}

TEST_F(PavexEventsTest, OnlyFatalErrorsAreErrors) {
  const auto events = EventsOf(PavexVersion::Pavex16);
  std::vector<std::string> seen;
  events->Error.Add([&](const Ref<IErrorPayload>& error) { seen.push_back("Error " + ToText(*error)); });
  events->Warning.Add([&](const Ref<IErrorPayload>& error) { seen.push_back("Warning " + ToText(*error)); });
  // Told on the main thread, so no Step is needed before the check.
  platform_->Tell("error", R"({"code": 5000, "message": "a", "fatal": true})");
  platform_->Tell("error", R"({"code": 5001, "message": "b", "fatal": false})");
  EXPECT_THAT(seen, ElementsAre("Error Code: 5000, Message: a", "Warning Code: 5001, Message: b"));
}

TEST_F(PavexEventsTest, AnEngineTellsOnlyWhatItsVersionKnows) {
  // Pavex10 has no reader for this event and never subscribes, so it hears 0; Halden hears 1.
  for (const auto& [version, count] : {std::pair{PavexVersion::Pavex10, 0}, {PavexVersion::Halden, 1}}) {
    const auto events = EventsOf(version);
    int heard = 0;
    events->ServerResponse.Add([&](const Ref<IServerResponsePayload>&) { ++heard; });
    platform_->Tell("serverResponse", R"({"api": "spin", "data": "{}"})");
    EXPECT_EQ(heard, count);
  }
}

TEST_F(PavexEventsTest, AGameThatEndsInItsOwnEventSaysNoMore) {
  auto events = EventsOf(PavexVersion::Pavex16);
  std::vector<std::string> seen;
  events->RoundPresented.Add([&](const Ref<IRoundPresentedPayload>&) { seen.push_back("late"); });
  events->Destroyed.Add([&](const Ref<IDestroyedPayload>&) {
    seen.push_back("destroyed");
    events->Dispose();
    // Destroys the object whose event is being raised, from inside that event. The raise has to
    // survive this.
    events = nullptr;
  });
  OnAnotherThread([&] {
    platform_->Tell("destroyed", R"({"success": true})");
    // Queued in the same frame as the end, so only the check of life keeps it from being raised.
    platform_->Tell("roundPresented", "{}");
  });
  Lumen::World::Step(.02);
  EXPECT_THAT(seen, ElementsAre("destroyed"));
}

}  // namespace
}  // namespace Veltro
