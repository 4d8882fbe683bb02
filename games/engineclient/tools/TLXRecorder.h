#pragma once

#include <atomic>
#include <condition_variable>
#include <cstdint>
#include <deque>
#include <filesystem>
#include <mutex>
#include <string>
#include <thread>
#include <vector>

#include "base/DateTime.h"

namespace Veltro {

// Writes down all that the page of a web-hosted game posts, so that TLXPlayback can show it again without
// page and backend. The files are written on a thread of its own.
class TLXRecorder final {
 public:
  static constexpr const char* RecordingsFolder = "Recordings";  // in the app's data folder; nobody else's
  static constexpr const char* ManifestFile = "outstream.tlx.json";
  static constexpr const char* OutroFile = "outro.tlx.json";
  static constexpr std::int32_t MessagesPerFile = 240;

  struct MessageInfo {
    std::int64_t id;
    std::string message;
    DateTime ts;  // local
    float fps;
  };

  // From now on each game is recorded, in every scene, with debug window and floating texts.
  static void SwitchOn();
  static std::filesystem::path Recordings();
  static std::string StreamFile(std::int64_t number, bool compressed);

  ~TLXRecorder();  // finishes

  bool Compressed = true;

  // Throws where the folder or the manifest can't be written.
  void Initialize(const std::string& serverUrl, const std::string& gameName);
  void SaveFrame(const std::string& message);
  // Waits until all is on the disk. Throws where the end can't be written.
  void Finish();
  void LogRecordingStatus() const;

  const std::filesystem::path& WorkingFolder() const { return workingFolder_; }

 private:
  struct Batch {
    std::int64_t Number;
    std::vector<MessageInfo> Messages;
  };

  void WriteManifest(const std::string& serverUrl) const;
  void WriteOutro() const;
  void HandOver();
  void WriteBatches();  // on the thread
  void Write(const Batch& batch) const;

  std::filesystem::path workingFolder_;
  std::int64_t messageCounter_ = 0;
  std::vector<MessageInfo> messages_;
  std::vector<std::string> usedTexts_;  // whose memory the next messages get, since new memory is slow

  std::thread thread_;  // runs while there is a recording
  std::mutex mutex_;
  std::condition_variable changed_;
  std::deque<Batch> batchesToWrite_;
  std::vector<std::string> writtenTexts_;
  bool exits_ = false;
  std::atomic<bool> broken_ = false;  // the disk has refused a batch
  std::int64_t messagesWritten_ = 0;  // the thread's, while it runs
};

}  // namespace Veltro
