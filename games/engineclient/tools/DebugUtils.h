#pragma once

#include <string>
#include <string_view>

#include "base/DateTime.h"

namespace Veltro {

struct DebugUtils {
  // For what is only of interest while a fault of the client is being searched. Nobody listens in this build.
  struct Logger {
    static void Log(std::string_view) {}
  };

  static std::string TimeText(DateTime time);  // "05:06:07.8901"
};

}  // namespace Veltro
