#pragma once

#include <filesystem>

#include "lumen/device/Java.h"

namespace Veltro {

// Answers the calls to Android classes on a machine that has none. The system's log is a file.
class AndroidHost final : public Lumen::Java::Host {
 public:
  explicit AndroidHost(std::filesystem::path systemLog) : systemLog_(std::move(systemLog)) {}

  std::int32_t CallStatic(std::string_view type, std::string_view method,
                          std::span<const std::string> texts) override;

 private:
  std::int32_t WriteLog(std::string_view method, const std::string& tag, const std::string& line);

  std::filesystem::path systemLog_;
};

}  // namespace Veltro
