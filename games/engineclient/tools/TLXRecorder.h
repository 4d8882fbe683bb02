#pragma once

#include <cstdint>
#include <filesystem>
#include <string>

#include "base/Tracked.h"

namespace Veltro {

// Writes down all that the page of a web-hosted game posts, so that TLXPlayback can show it again without
// page and backend. The files are written on a thread of its own.
class TLXRecorder final : public Tracked {
 public:
  static constexpr const char* RecordingsFolder = "Recordings";  // in the app's data folder; nobody else's
  static constexpr const char* ManifestFile = "outstream.tlx.json";
  static constexpr const char* OutroFile = "outro.tlx.json";
  static constexpr std::int32_t MessagesPerFile = 240;

  TLXRecorder();
  ~TLXRecorder() override;  // finishes

  // Throws where the folder or the manifest can't be written.
  void Initialize(const std::string& serverUrl, const std::string& gameName);
  void SaveFrame(const std::string& message);
  void Finish();
  void LogRecordingStatus() const;

  const std::filesystem::path& WorkingFolder() const;
};

}  // namespace Veltro
