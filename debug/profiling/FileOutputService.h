#pragma once

#include <cstdint>
#include <filesystem>
#include <fstream>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace Veltro {

enum class FileSaveAction : std::int32_t { None = 1, PrintFilePath, ReopenAfterSave };
enum class FileWriteState : std::int32_t { NoChange = 1, Success, Failure };

// One text file that grows until it is saved.
class FileWriter {
 public:
  explicit FileWriter(std::filesystem::path path);  // throws where the file can't be opened
  FileWriter(const FileWriter&) = delete;

  void Write(std::string_view text);
  // Closes the file, and opens it again if that is asked for. False, with a warning, when a part of the text
  // didn't get to the disk.
  bool Save(FileSaveAction action);

  const std::filesystem::path& FilePath() const { return path_; }
  bool IsOpen() const { return writer_.is_open(); }

  std::optional<FileWriteState> WriteState;  // of its last save or open; none yet

 private:
  std::filesystem::path path_;
  std::ofstream writer_;
};

// Text files of developers' tools, in the app's data folder. Callers know them by a base name: a file that
// was closed is never written again, and the next text begins a new one with the time in its name. What fails
// costs a warning and is told by the state.
class FileOutputService {
 public:
  static constexpr const char* DefaultFileName = "FileOutput";
  using FilesByName = std::vector<std::pair<std::string, std::shared_ptr<FileWriter>>>;

  static void Append(std::string_view text, const std::string& fileName);
  static void AppendLine(std::string_view text, const std::string& fileName);
  static void Save(const std::string& fileName, FileSaveAction action);
  static bool IsOpen(const std::string& fileName);

  static const FilesByName& Files();  // in the order in which the names came up
  static void Reset();                // saves what is open and forgets all
  static void Dispose() { Reset(); }

  // Of the latest save or open of any file; whoever has shown it sets it back to NoChange.
  static std::optional<FileWriteState> LastFileWriteState;
};

}  // namespace Veltro
