/*
 * Collects text in memory per base name and writes it to time-stamped files in the app's data
 * folder. Append finds the open FileWriter of a name or makes one; the writer holds text back
 * until enough has gathered or Save closes the file. File system errors end in Try, which records
 * the failure instead of letting it reach the caller. outputFiles and diskRefuses are shared by
 * all writers, so one refusal silences the warnings of every file until a write succeeds.
 */
#include "debug/profiling/FileOutputService.h"

#include <algorithm>
#include <cstdio>

#include "base/Clock.h"
#include "base/ProcessState.h"
#include "base/Text.h"
#include "lumen/device/App.h"
#include "lumen/device/EngineLog.h"

namespace Veltro {

std::optional<FileWriteState> FileOutputService::LastFileWriteState;

namespace {

FileOutputService::FilesByName outputFiles;
bool diskRefuses = false;

const ProcessState freshFileOutputService([] {
  outputFiles.clear();
  diskRefuses = false;
  FileOutputService::LastFileWriteState.reset();
});

auto FindFile(const std::string& name) {
  return std::ranges::find(outputFiles, name, &FileOutputService::FilesByName::value_type::first);
}

// Null for an unknown name as well as for a closed file; callers treat both alike.
Ref<FileWriter> OpenFile(const std::string& name) {
  const auto known = FindFile(name);
  return known != outputFiles.end() && known->second->IsOpen() ? known->second : nullptr;
}

std::filesystem::path NewPath(const std::string& name) {
  // Stamped to the second. Two files of a name begun in the same second get the same path, and
  // since Open appends, the second goes on where the first ended.
  return Lumen::App::Paths().Persistent / (name + "-" + FileTime(Clock::Current().UtcNow()) + ".txt");
}

}  // namespace

FileWriter::FileWriter(std::filesystem::path path) : path_(std::move(path)) {
  Open();
  Lumen::App::Quitting.Add(this, [this] { Save(FileSaveAction::None); });
}

void FileWriter::Write(std::string_view text) {
  waiting_ += text;
  if (waiting_.size() >= MostWaiting) Try([this] { WriteOut(); });
}

void FileWriter::Save(FileSaveAction action) {
  if (!IsOpen()) return;
  // Forgets earlier failures, so that the check below sees only those of this save.
  WriteState.reset();
  Try([this] { WriteOut(); });
  // Has a Try of its own, so the file is closed even when the write has failed.
  Try([this] { file_->Close(); });
  // Comes before the check, so that a file can take later texts even after a failed save.
  if (action == FileSaveAction::ReopenAfterSave) Open();
  if (WriteState) return;  // it has failed
  FileOutputService::LastFileWriteState = WriteState = FileWriteState::Success;
  if (action == FileSaveAction::PrintFilePath) Lumen::EngineLog::Information("File Saved: " + path_.native());
}

void FileWriter::Open() {
  Try([this] { file_.emplace(path_, Lumen::FileStream::Mode::Append, Lumen::FileStream::Access::Write); });
}

// All that waits or nothing, so that no line is torn.
void FileWriter::WriteOut() {
  // Emptied before the write, so refused text is dropped and not tried again with the next.
  const std::string text = std::exchange(waiting_, {});
  if (text.empty()) return;
  const std::uint64_t end = file_->Length();
  try {
    file_->Write(text);
  } catch (const std::filesystem::filesystem_error&) {
    // Cuts off whatever part got through before the error, back to the length noted above.
    file_->SetLength(end);
    throw;
  }
  // Reached only after a write of some text; saving nothing does not bring the warning back.
  diskRefuses = false;
}

template <class Work>
void FileWriter::Try(const Work& work) {
  try {
    work();
  } catch (const std::filesystem::filesystem_error& error) {
    FileOutputService::LastFileWriteState = WriteState = FileWriteState::Failure;
    if (!std::exchange(diskRefuses, true)) Lumen::EngineLog::Warning(error.what());
  }
}

void FileOutputService::Append(std::string_view text, const std::string& fileName) {
  Ref<FileWriter> file = OpenFile(fileName);
  if (!file) {
    file = MakeRef<FileWriter>(NewPath(fileName));
    if (!file->IsOpen()) return;
    const auto known = FindFile(fileName);
    if (known == outputFiles.end()) {
      outputFiles.emplace_back(fileName, file);
    } else {
      // The new writer takes the closed one's place, so the order of names holds.
      known->second = file;
    }
  }
  file->Write(text);
}

void FileOutputService::AppendLine(std::string_view text, const std::string& fileName) {
  Append(std::string(text) + "\n", fileName);
}

void FileOutputService::Save(const std::string& fileName, FileSaveAction action) {
  if (const auto file = OpenFile(fileName)) file->Save(action);
}

void FileOutputService::Print(std::string_view text, const std::string& fileName, FileSaveAction action) {
  Append(text, fileName);
  Save(fileName, action);
}

bool FileOutputService::IsOpen(const std::string& fileName) { return static_cast<bool>(OpenFile(fileName)); }

const FileOutputService::FilesByName& FileOutputService::Files() { return outputFiles; }

void FileOutputService::Reset() {
  for (const auto& [name, file] : std::exchange(outputFiles, {})) file->Save(FileSaveAction::None);
}

std::string TableRowOf(std::vector<std::string> columns) {
  for (std::string& column : columns) {
    std::ranges::replace_if(
        column, [](char letter) { return letter == '\t' || letter == '\r' || letter == '\n'; }, ' ');
  }
  return Join(columns, "\t") + "\n";
}

std::string TableTime(DateTime time) {
  const TimeSpan day = time.TimeOfDay();
  // 0 and 12 both give 12, and 13 gives (13 + 11) % 12 + 1 = 1.
  const int hour = (day.Hours() + 11) % 12 + 1;
  // Ticks past the whole second, cut to microseconds: 1234567 becomes 123456.
  const auto microseconds = static_cast<int>(day.Ticks() % TimeSpan::TicksPerSecond / 10);
  char text[48];
  std::snprintf(text, sizeof text, "%04d-%d-%d %02d-%02d-%02d.%06d", time.Year(), time.Month(), time.Day(),
                hour, day.Minutes(), day.Seconds(), microseconds);
  return text;
}

std::string FileTime(DateTime time) {
  std::string text = time.UniversalText();  // "2021-03-04 05:06:07Z"
  // Drops the Z. The colons go too, since Windows allows none in file names.
  text.pop_back();
  return Replace(Replace(std::move(text), " ", "-"), ":", "-");
}

}  // namespace Veltro
