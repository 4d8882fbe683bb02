#pragma once

#include "games/kit/native/IPavexLogger.h"

namespace Veltro {

// Writes the kit's lines to the engine's log.
class PavexLogger final : public IPavexLogger {
 public:
  explicit PavexLogger(Enums::LogLevel minimum = Enums::LogLevel::Info) : minimum_(minimum) {}

  void Log(const LogSource& caller, Enums::LogLevel level, std::string_view message) override;

 private:
  const Enums::LogLevel minimum_;
};

}  // namespace Veltro
