/*
 * Runs the demos together on one object and then looks for a telling text in each saved table. The
 * numbers and lengths of the frames are chosen so that the waits in the demos run out.
 */
#include "debug/profiling/Demos.h"

#include "debug/profiling/SamplingServiceTest.h"
#include "lumen/device/Input.h"

namespace Veltro {
namespace {

using testing::HasSubstr;
using testing::SizeIs;

class DemosTest : public SamplingServiceTest {
 protected:
  static void Press(char letter) {
    Lumen::Input::Feed(
        {.What = Lumen::Input::Happening::Kind::Key, .Key = Lumen::Key::Letter, .Letter = letter});
  }
};

TEST_F(DemosTest, EachOfThemLeavesItsTable) {
  const auto object = Lumen::Object::Make("Demos");
  object->Add<CounterServiceDemo>();
  object->Add<StopwatchServiceDemo>();
  object->Add<TimestampServiceDemo>();
  object->Add<FileOutputServiceDemo>();
  object->Add<FpsServiceDemo>();
  object->Add<MemoryServiceDemo>();
  object->Add<BatteryServiceDemo>();
  object->Add<GarbageCollectionServiceDemo>();
  Frames(99);
  // Seen in the 100th frame, after that frame's counting, so Example2 is 100 * 2 = 200 and
  // Example3 100 * -5 = -500.
  Press('a');
  Frames(1);
  // Sixty seconds in all, enough for the 10 of the battery and the 60 of the garbage collection.
  Frames(60, 1);
  const std::pair<const char*, const char*> saved[] = {
      {"Counters",
       "\nCallsToFooMethod\t20\nFramesSinceStart\t100\nExample1\t-100\nExample2\t200\nExample3\t-500\n"},
      {"Stopwatches", "\nLoop-Part-1\t0.05\tPaused\n"},
      {"Timestamps", "\t0.2\t0\tSleepEnd\n"},
      {"FileOutput", "\n30\t0.016\n"},
      {"FrameTimes", "\n30\t0.016\n"},
      {"FPS", "Frame count"},
      {"MemorySnapshot", "MemoryLogNumber"},
      {"Battery", "Battery Level"},
      {"GarbageCollection", "Generation"}};
  for (const auto& [name, text] : saved) {
    const auto files = Saved(name);
    // FileOutputServiceDemo saves again in each frame past the 30th, which must not begin a second
    // file.
    ASSERT_THAT(files, SizeIs(1)) << name;
    EXPECT_THAT(files[0], HasSubstr(text));
  }
}

}  // namespace
}  // namespace Veltro
