#pragma once

#include <algorithm>

#include "games/kit/native/IPavexLogger.h"

namespace Veltro {

// Writes the kit's lines to the app's log, in numbered pieces: devices cut long lines off.
class VeltroPavexLogger final : public IPavexLogger {
 public:
  explicit VeltroPavexLogger(std::int32_t fragmentSize) : fragmentSize_(std::clamp(fragmentSize, 1, 900)) {
    LoggingEnabled = false;
  }

  void Log(const LogSource& caller, Enums::LogLevel level, std::string_view message) override;

 private:
  const std::int32_t fragmentSize_;
};

}  // namespace Veltro
