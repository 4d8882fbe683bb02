/*
 * Runs the service through simulated frames and checks what ends up in the saved files and in the
 * statistics. The tests of the full log rely on its blocks of 100 samples: they stop in the middle
 * of a block, fill the disk or close the file, and then look for sample numbers and headers. The
 * others cover the order of a snapshot, the telling of leaks and the sizes of objects.
 */
#include "debug/profiling/MemoryService.h"

#include "base/Text.h"
#include "debug/profiling/DataExchange.h"
#include "debug/profiling/SamplingServiceTest.h"
#include "lumen/ui/Label.h"

namespace Veltro {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::SizeIs;

class MemoryServiceTest : public SamplingServiceTest {
 protected:
  MemoryServiceTest() { MemoryService::Initialize(); }

  // The first column.
  static std::vector<std::string> Numbers(std::string_view table) {
    std::vector<std::string> numbers;
    for (const std::string_view line : Split(table, '\n')) numbers.emplace_back(Split(line, '\t')[0]);
    return numbers;
  }
};

// Two full blocks, and then the 50 samples that DisableService writes. The ten frames after it
// must add none.
TEST_F(MemoryServiceTest, TheFullLogHasEachSampleOnce) {
  DataExchange::CurrentGameState = "Lobby";
  MemoryService::EnablePrintLogToFile();
  MemoryService::EnableService();
  Frames(250);
  MemoryService::DisableService();
  Frames(10);

  std::vector<std::string> expected{"MemoryLogNumber"};
  for (int i = 0; i < 250; ++i) expected.push_back(std::to_string(i));
  expected.emplace_back();
  const auto files = Saved("MemoryFull");
  ASSERT_THAT(files, SizeIs(1));
  EXPECT_EQ(Numbers(files[0]), expected);
  EXPECT_THAT(files[0], HasSubstr("\tLobby\n"));
  EXPECT_EQ(MemoryService::MemoryFullLogTime(), 4);
}

TEST_F(MemoryServiceTest, AFullDiskDoesNotStopTheSamples) {
  MemoryService::EnablePrintLogToFile();
  MemoryService::EnableService();
  // Samples 0 to 99 are written by now, and 100 to 149 wait in the ring.
  Frames(150);
  folders.FillDisk();
  Frames(250);
  EXPECT_EQ(FileOutputService::LastFileWriteState, FileWriteState::Failure);
  // Three blocks fall due on the full disk, after samples 199, 299 and 399, but there is one
  // message.
  EXPECT_THAT(log, ElementsAre(HasSubstr("cannot write")));
  EXPECT_EQ(MemoryService::LastMemoryLog().LogNumber, 399);
  folders.FreeDisk();
  // Completes the block from 400 to 499, which goes to the same file as the first.
  Frames(100);
  EXPECT_THAT(Saved("MemoryFull"), ElementsAre(HasSubstr("\n99\t")));
  EXPECT_THAT(Saved("MemoryFull"), ElementsAre(HasSubstr("\n400\t")));
}

TEST_F(MemoryServiceTest, EachFileOfTheFullLogHasItsHeader) {
  folders.FillDisk();
  MemoryService::EnablePrintLogToFile();
  MemoryService::EnableService();
  // The first block fails along with its header, so the second has to bring one.
  Frames(100);
  folders.FreeDisk();
  Frames(100);
  // Closes the file, so the block that starts with sample 200 opens another.
  FileOutputService::Save(MemoryService::MemoryFullLogFileName, FileSaveAction::None);
  Frames(250);
  // Quitting writes 400 to 449, which fill only half of the ring.
  Lumen::App::Quit();
  Lumen::World::Run();
  const auto files = Saved("MemoryFull");
  ASSERT_THAT(files, SizeIs(2));
  EXPECT_EQ(Numbers(files[0])[0], "MemoryLogNumber");
  EXPECT_EQ(Numbers(files[1])[0], "MemoryLogNumber");
  EXPECT_THAT(files[1], HasSubstr("\n449\t"));  // the last sample before the end
}

TEST_F(MemoryServiceTest, ASnapshotHasTheLastHundredSamples) {
  MemoryService::EnableService();
  Frames(150);
  MemoryService::PrintMemorySnapshotToFile();
  const auto numbers = Numbers(Saved("MemorySnapshot").at(0));
  // The header, 100 rows and the empty end.
  ASSERT_THAT(numbers, SizeIs(102));
  // Sample 100 went back to slot 0, and sample 149 is in slot 49. Slot 50 still has sample 50.
  EXPECT_EQ(numbers[1], "100");
  EXPECT_EQ(numbers[50], "149");
  EXPECT_EQ(numbers[51], "50");
}

TEST_F(MemoryServiceTest, TellsPassingMemoryFromLeaks) {
  std::vector<std::string> passing;
  std::vector<std::string> leaked;
  MemoryService::EnableService();
  for (int round = 0; round < 6; ++round) {
    for (int frame = 1; frame < 100; ++frame) {
      passing.emplace_back(10'000, 'x');
      Frames(1, .1);
    }
    // Frees 990,000 bytes and keeps 100,000, so the heap falls in this frame.
    passing.clear();
    leaked.emplace_back(100'000, 'x');
    Frames(1, .1);
  }
  // 99 of 100 frames grow by 10,000, which makes 9,900 per frame, and 99,000 per second of ten
  // frames.
  EXPECT_NEAR(MemoryService::FrameToFrameMemoryIncrease(), 9'900, 500);
  EXPECT_NEAR(MemoryService::MemoryIncreasePerSecond(), 99'000, 5'000);
  // Six falls have five differences of 100,000 between them, spread over 60 seconds.
  EXPECT_NEAR(MemoryService::MemoryLeakedPerSecond(), 500'000 / 60, 500);
  MemoryService::ResetService();
  EXPECT_EQ(MemoryService::MemoryLeakedPerSecond(), 0);
}

TEST_F(MemoryServiceTest, ObjectsAreAsLargeAsAllThatIsOnThem) {
  const auto object = Lumen::Object::Make("Parent");
  const std::int64_t empty = MemoryService::MemorySizeForGameObjectWithComponents(*object);
  object->Add<Lumen::Label>();
  const std::int64_t full = MemoryService::MemorySizeForGameObjectWithComponents(*object);
  EXPECT_EQ(full - empty, sizeof(Lumen::Label));
  Lumen::Object::Make("Child", object);
  // Nothing was added to the child, so it counts as much as the parent did at first.
  EXPECT_EQ(MemoryService::MemorySizeForGameObjectWithChildren(*object), full + empty);
}

}  // namespace
}  // namespace Veltro
