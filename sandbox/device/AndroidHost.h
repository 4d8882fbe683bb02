#pragma once

#include <filesystem>
#include <map>
#include <mutex>

#include "lumen/device/Java.h"

namespace Veltro {

// Answers the calls to Android classes on a machine that has none. The system's log is a file, which begins
// anew when it gets long; the last one stays beside it. A connection is WiFi.
class AndroidHost final : public Lumen::Java::Host {
 public:
  using Answer = Lumen::Java::Answer;

  explicit AndroidHost(std::filesystem::path systemLog) : systemLog_(std::move(systemLog)) {}

  // From now on the method gives this answer: "com.kelvane.android.Connectivity.isConnected".
  void SetAnswer(std::string method, Answer answer);

  Answer CallStatic(std::string_view type, std::string_view method,
                    std::span<const std::string> texts) override;

 private:
  std::int64_t WriteLog(std::string_view method, const std::string& tag, const std::string& line);

  const std::filesystem::path systemLog_;
  std::mutex mutex_;
  std::map<std::string, Answer> answers_;
};

}  // namespace Veltro
