#pragma once

#include <cstddef>
#include <cstdint>
#include <filesystem>
#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "lumen/net/WebRequest.h"
#include "lumen/scene/Component.h"

namespace Veltro {

// A file that a game needs.
struct DownloadInfo {
  std::string RemotePath;     // its address
  bool Compressed = false;    // it is an archive…
  std::string LocalName;      // …that holds a file of this name
  std::int32_t FileSize = 0;  // how much it counts
  std::uint32_t DownloadRetries = 0;
};

std::string ToText(const DownloadInfo& file);

// Downloads files into a folder, all at once. One that fails is tried again.
class TovianDownloader final : public Lumen::Component {
 public:
  using Completed = std::function<void()>;
  using Failed = std::function<void(const std::string& why)>;
  using Progress = std::function<void(std::int32_t done, std::int32_t total)>;  // in bytes

  static constexpr std::uint32_t MaxDownloadRetries = 2;
  static constexpr double RetryWaitTime = 2;  // seconds

  // Ends what it was doing before, in silence. A file that can't be had is a failure, and nothing is
  // completed then. The last two may be absent.
  void Initialize(const std::vector<DownloadInfo>& downloadList, std::filesystem::path localStoragePath,
                  Completed completionHandler, Failed errorHandler, Progress progressHandler);

  // What stands behind the last slash.
  static std::string GetFilenameFromFilePath(std::string_view path);

 private:
  Lumen::Routine Download(DownloadInfo file);
  // Puts a whole answer where it belongs, and throws for any other.
  void Keep(const DownloadInfo& file, const Lumen::WebRequest& request, Lumen::FileDownload& answer) const;

  std::filesystem::path folder_;
  Completed completed_;
  Failed failed_;
  Progress progress_;
  std::int64_t bytesTotal_ = 0;
  std::int64_t bytesDone_ = 0;
  std::size_t missing_ = 0;
};

}  // namespace Veltro
