/*
 * Steps the world frame by frame and checks when timers and routine groups call back; plain tests
 * for type names, disk space and object handles follow. Note makes callbacks that append a word to
 * seen, so one list shows both the order and the number of calls. A Step moves the clock by 0.1,
 * so a number of steps stands for frames as well as time.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "core/routines/CoroutineScheduler.h"
#include "core/routines/DiskUtility.h"
#include "core/routines/Extensions.h"
#include "core/routines/Timers.h"
#include "lumen/scene/FrameTime.h"
#include "lumen/scene/World.h"

namespace Veltro {
namespace {

using Framework::CoroutineScheduler;
using Group = CoroutineScheduler::CoroutineGroupType;
using testing::ElementsAre;
using testing::IsEmpty;

class RoutinesTest : public testing::Test {
 protected:
  struct Host : Lumen::Component {};

  // The callback keeps the fixture's address, so it may run only while the test lives.
  std::function<void()> Note(std::string what) {
    return [this, what] { seen.push_back(what); };
  }
  static Lumen::Routine Wait(int frames) {
    for (; frames > 0; --frames) co_yield Lumen::NextFrame{};
  }
  void Step(int frames = 1) {
    for (; frames > 0; --frames) Lumen::World::Step(0.1);
  }

  Lumen::Handle<Host> host = Lumen::Object::Make("Host")->Add<Host>();
  std::vector<std::string> seen;
};

TEST_F(RoutinesTest, AnIntervalCallsBackSoManyTimesAndOnTime) {
  std::vector<double> times;
  ViewTimerExtension::SetInterval(
      host, [&] { times.push_back(Lumen::FrameTime::Now()); }, 0.5, 3);
  // Thirty steps make 3 seconds, twice what three calls need, so a fourth would show.
  Step(30);
  EXPECT_THAT(times, ElementsAre(0.5, 1.0, 1.5));
}

TEST_F(RoutinesTest, AnEndlessTimerRunsOnceAFrameUntilItIsDestroyed) {
  const auto timer = ViewTimerExtension::SetInterval(host, Note("tick"), 0, 0);
  Step(3);
  timer->Destroy();
  Step(3);
  EXPECT_THAT(seen, ElementsAre("tick", "tick", "tick"));
  // The same zeros mean something else here: CreateRepeatingTimer calls back once before it
  // returns, with no step in between.
  Timer::CreateRepeatingTimer(host, Note("at once"), 0, 0);
  EXPECT_EQ(seen.back(), "at once");
}

TEST_F(RoutinesTest, OnlyTheNewestWaitOfAFrameTimerCallsBack) {
  FrameTimer timer(3, Note("first"));
  Step(2);
  // The first wait has one frame left. Stopping drops it, and the next Start counts its three
  // frames from the beginning.
  timer.Stop();
  timer.Start(3, Note("second"));
  // The timer is running, so this is ignored; otherwise its single frame would pass within the
  // next two steps.
  timer.Start(1, Note("ignored"));
  Step(2);
  EXPECT_THAT(seen, IsEmpty());
  Step(1);
  EXPECT_THAT(seen, ElementsAre("second"));
}

TEST_F(RoutinesTest, AGroupEndsWithItsDependents) {
  const auto scheduler = CoroutineScheduler::Instance();
  scheduler->RunCoroutine(Wait(1), Group::AppGroup, Note("start"), Note("end"));
  Step();
  EXPECT_THAT(std::exchange(seen, {}), ElementsAre("start", "end"));
  EXPECT_TRUE(scheduler->Owner().Find("AppGroup"));

  scheduler->RunCoroutine(Wait(20), Group::AppGroup, {}, Note("app ends"));
  scheduler->RunCoroutine(Wait(20), Group::LobbyGroup, {}, Note("lobby ends"));
  scheduler->RunCoroutine(Wait(20), Group::Download, {}, Note("download ends"));
  scheduler->AddDependency(Group::AppGroup, Group::LobbyGroup);
  // Added twice on purpose: the list must still hold the group once.
  scheduler->AddDependency(Group::AppGroup, Group::LobbyGroup);
  EXPECT_THAT(scheduler->GetDependenciesGroup(Group::AppGroup), ElementsAre(Group::LobbyGroup));
  scheduler->StopAllCoroutineGroup(Group::AppGroup, 2, Note("stopped"));
  Step(3);  // the end of this frame, one more, and two ends of frames
  EXPECT_THAT(std::exchange(seen, {}), ElementsAre("stopped"));
  // Enough for the 20 frames of all three routines. Only Download's finishes, as it is neither the
  // stopped group nor a dependent of it.
  Step(30);
  EXPECT_THAT(seen, ElementsAre("download ends"));
}

TEST(ExtensionsTest, DropsNamespacesOfEachPart) {
  EXPECT_EQ(StringExt::RemoveNamespacesFromType("Alpha.Beta.List<Alpha.Text>"), "List<Text>");
  EXPECT_EQ(StringExt::RemoveNamespacesFromType("Outer+Inner"), "Inner");
  // The space after the comma belongs to the next part and stays, since no dot in that part moves
  // the start past it.
  EXPECT_EQ(StringExt::RemoveNamespacesFromType("A<B, C>"), "A<B, C>");
  EXPECT_EQ(TypeExt::ToStringWithNamespaces<void>(), "System.Void");
}

TEST(DiskUtilityTest, IsOutOfSpaceBelowFiftyMegabytes) {
  struct Disk : IDiskUsage {
    std::int64_t FreeSpace() const override { return 3 << 20; }
    std::int64_t TotalSpace() const override { return 0; }
    std::int64_t UsedSpace() const override { return 0; }
    std::int64_t GetUsableSpace(const std::string&) const override { return usable; }
    // One byte short of 50 megabytes, so it rounds down to 49; adding 1 below reaches the
    // threshold exactly.
    std::int64_t usable = 52'428'799;
  };
  // Must run before SetDiskUsage, as it shows what a reading does without a service.
  EXPECT_THROW(DiskUtility::Instance().IsOutOfSpace(), NullReferenceException);
  const auto disk = MakeRef<Disk>();
  DiskUtility::SetDiskUsage(disk);
  EXPECT_TRUE(DiskUtility::Instance().IsOutOfSpace());
  disk->usable += 1;
  EXPECT_FALSE(DiskUtility::Instance().IsOutOfSpace());
  EXPECT_EQ(DiskUtility::Instance().FreeSpace(), 3);
}

TEST(ExtensionsTest, AbsentObjectsAreTheSame) {
  const auto object = Lumen::Object::Make("A");
  const auto destroyed = Lumen::Object::Make("B");
  // A handle to a destroyed object tests false, so it gets the same id as nullptr.
  destroyed->Destroy();
  EXPECT_TRUE(GameObjectExtensions::IsSame(object, object));
  EXPECT_TRUE(GameObjectExtensions::IsSame(destroyed, nullptr));
  EXPECT_FALSE(GameObjectExtensions::IsSame(object, nullptr));
}

}  // namespace
}  // namespace Veltro
