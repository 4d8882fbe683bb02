#pragma once

#include <cstdint>
#include <deque>
#include <mutex>
#include <string>
#include <vector>

#include "lumen/device/EngineLog.h"

namespace Veltro {

// The lines that the engine's log had last. They may come from any thread.
class DebugConsoleLog {
 public:
  static constexpr std::size_t Capacity = 1000;

  struct Line {
    std::string Text;
    Lumen::LogKind Kind;
    std::int64_t Number;  // counted from the start
  };

  void Add(std::string text, Lumen::LogKind kind);
  std::int64_t Count() const;       // of all that ever came
  std::vector<Line> Lines() const;  // the oldest first

  // A page for browsers; the picture is a PNG, or empty.
  static std::string ToHtml(const std::vector<Line>& lines, std::string_view picture);

 private:
  mutable std::mutex mutex_;
  std::deque<Line> lines_;
  std::int64_t count_ = 0;
};

}  // namespace Veltro
