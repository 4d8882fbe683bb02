#pragma once

#include <cstdint>
#include <filesystem>
#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "base/DateTime.h"
#include "base/Format.h"
#include "base/Ref.h"
#include "base/Tracked.h"
#include "lumen/device/Files.h"

namespace Veltro {

enum class FileSaveAction : std::int32_t { None = 1, PrintFilePath, ReopenAfterSave };
enum class FileWriteState : std::int32_t { NoChange = 1, Success, Failure };

// One text file that grows until it is saved, which the end of the app does too. A text that the disk refuses
// is lost. The state tells so, and a warning, which is the only one until the disk takes something again.
class FileWriter final : public Tracked {
 public:
  explicit FileWriter(std::filesystem::path path);

  void Write(std::string_view text);
  // Closes the file, and opens it again if that is asked for.
  void Save(FileSaveAction action);

  const std::filesystem::path& FilePath() const { return path_; }
  bool IsOpen() const { return file_ && file_->IsOpen(); }

  std::optional<FileWriteState> WriteState;  // of its last save; none yet

 private:
  static constexpr std::size_t MostWaiting = 64 * 1024;

  void Open();
  void WriteOut();
  template <class Work>
  void Try(const Work& work);

  std::filesystem::path path_;
  std::optional<Lumen::FileStream> file_;
  std::string waiting_;
};

// Text files of developers' tools, in the app's data folder. Callers know them by a base name: a file that
// was closed is never written again, and the next text begins a new one with the time in its name.
class FileOutputService {
 public:
  static constexpr const char* DefaultFileName = "FileOutput";
  using FilesByName = std::vector<std::pair<std::string, Ref<FileWriter>>>;

  static void Append(std::string_view text, const std::string& fileName);
  static void AppendLine(std::string_view text, const std::string& fileName);
  static void Save(const std::string& fileName, FileSaveAction action);
  static void Print(std::string_view text, const std::string& fileName, FileSaveAction action);  // does both
  static bool IsOpen(const std::string& fileName);

  static const FilesByName& Files();  // in the order in which the names came up
  static void Reset();                // saves what is open and forgets all
  static void Dispose() { Reset(); }

  // Of the latest save of any file; whoever has shown it sets it back to NoChange.
  static std::optional<FileWriteState> LastFileWriteState;
};

// One line of the tables that measuring tools write. Tabs and line breaks in a name become blanks.
std::string TableRowOf(std::vector<std::string> columns);
template <class... Columns>
std::string TableRow(const Columns&... columns) {
  return TableRowOf({ToText(columns)...});
}

// "2021-3-4 05-06-07.123456". Hours go from 1 to 12, without a.m. or p.m.
std::string TableTime(DateTime time);

// For the name of a file: "2021-03-04-05-06-07".
std::string FileTime(DateTime time);

}  // namespace Veltro
