#pragma once

#include <string>
#include <vector>

#include "lumen/device/EngineLog.h"

namespace Lumen {

// The lines that the engine's log gets, for tests.
class TestLog : public Veltro::Tracked, public std::vector<std::string> {
 public:
  TestLog() {
    EngineLog::Received.Add(
        this, [this](const std::string& line, const std::string&, LogKind) { push_back(line); });
  }
};

}  // namespace Lumen
