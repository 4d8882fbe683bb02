#pragma once

#include <filesystem>
#include <mutex>
#include <string_view>

namespace Veltro {

// Gets lines at its end, on any thread. It begins anew when it gets long; the last one stays beside it.
class LogFile {
 public:
  explicit LogFile(std::filesystem::path path) : path_(std::move(path)) {}

  void Append(std::string_view line);

 private:
  const std::filesystem::path path_;
  std::mutex mutex_;
};

}  // namespace Veltro
