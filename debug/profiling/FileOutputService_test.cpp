/*
 * Drives the service with a clock and folders that the tests control. They follow a text from
 * memory to disk through closing, reopening, the end of the app, a full disk and a missing folder.
 */
#include "debug/profiling/FileOutputService.h"

#include "debug/profiling/SamplingServiceTest.h"

namespace Veltro {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

using FileOutputServiceTest = SamplingServiceTest;

TEST_F(FileOutputServiceTest, TextsShareAFileUntilItIsClosed) {
  FileOutputService::AppendLine("one", "FPS");
  clock.Advance(TimeSpan::FromSeconds(5));
  FileOutputService::Append("two", "FPS");
  FileOutputService::Save("FPS", FileSaveAction::PrintFilePath);
  // The name keeps the time of the first text, although five seconds have passed since.
  const std::string path = Lumen::App::Paths().Persistent / "FPS-2020-01-01-00-00-00.txt";
  EXPECT_THAT(log, ElementsAre("File Saved: " + path));
  EXPECT_FALSE(FileOutputService::IsOpen("FPS"));
  EXPECT_EQ(FileOutputService::LastFileWriteState, FileWriteState::Success);

  // The old file is closed, so this begins another; the later clock gives it a path of its own.
  FileOutputService::Print("three,", "FPS", FileSaveAction::ReopenAfterSave);
  FileOutputService::Append("four", "FPS");
  // "four" still waits in memory, and the Reset below brings it to the disk.
  EXPECT_THAT(Saved("FPS"), ElementsAre("one\ntwo", "three,"));
  FileOutputService::Reset();
  EXPECT_THAT(Saved("FPS"), ElementsAre("one\ntwo", "three,four"));
  EXPECT_THAT(FileOutputService::Files(), IsEmpty());
}

TEST_F(FileOutputServiceTest, TheEndOfTheAppSavesWhatIsOpen) {
  FileOutputService::Append("one", "Log");
  Lumen::App::Quitting.Raise();
  EXPECT_THAT(Saved("Log"), ElementsAre("one"));
}

TEST_F(FileOutputServiceTest, AFullDiskCostsOneWarningAndWhatWasWrittenMeanwhile) {
  FileOutputService::Print("before ", "Log", FileSaveAction::ReopenAfterSave);
  folders.FillDisk();
  for (int i = 0; i < 3; ++i) {
    FileOutputService::Print("lost", "Log", FileSaveAction::ReopenAfterSave);
    EXPECT_EQ(FileOutputService::LastFileWriteState, FileWriteState::Failure);
    EXPECT_EQ(FileOutputService::Files().front().second->WriteState, FileWriteState::Failure);
  }
  // This file fails too, but diskRefuses is still set, so the log keeps its one warning.
  FileOutputService::Print("lost", "Other", FileSaveAction::PrintFilePath);
  EXPECT_THAT(log, ElementsAre(HasSubstr("cannot write")));

  folders.FreeDisk();
  FileOutputService::Print("after", "Log", FileSaveAction::ReopenAfterSave);
  EXPECT_EQ(FileOutputService::LastFileWriteState, FileWriteState::Success);
  // The refused texts leave no trace, neither torn nor written late.
  EXPECT_THAT(Saved("Log"), ElementsAre("before after"));
}

TEST_F(FileOutputServiceTest, WithoutAFolderNothingIsOpened) {
  // Opening fails, so Append lists no writer and Save finds none; the state comes from the failed
  // opening.
  remove_all(Lumen::App::Paths().Persistent);
  FileOutputService::Print("lost", "Log", FileSaveAction::None);
  EXPECT_THAT(FileOutputService::Files(), IsEmpty());
  EXPECT_EQ(FileOutputService::LastFileWriteState, FileWriteState::Failure);
  EXPECT_THAT(log, ElementsAre(HasSubstr("cannot open")));
}

}  // namespace
}  // namespace Veltro
