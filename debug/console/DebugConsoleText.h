#pragma once

#include <vector>

#include "debug/console/DebugConsoleLog.h"
#include "lumen/ui/Label.h"
#include "lumen/ui/PointerEvent.h"

namespace Veltro {

// As much of the log as there is room for: its end, until wheel or finger go up to older lines.
class DebugConsoleText final : public Lumen::Label, public Lumen::IDragHandler, public Lumen::IWheelHandler {
 public:
  void Show(const std::vector<DebugConsoleLog::Line>& lines);

  void WhenGripped(const Lumen::PointerEvent& event) override;
  void WhenDragged(const Lumen::PointerEvent& event) override;
  void WhenWheelTurned(const Lumen::PointerEvent& event, Lumen::Vector2 notches) override;

 private:
  float RowHeight() const { return Size() * 1.2f; }
  void Scroll(std::ptrdiff_t rows);
  void Refresh();
  std::vector<Lumen::TextRun> Read(const std::string& text) const override;

  std::vector<DebugConsoleLog::Line> rows_;  // none is longer than a paragraph
  std::ptrdiff_t below_ = 0;                 // how many newer ones aren't seen
  std::vector<Lumen::TextRun> runs_;
  float grip_ = 0;
};

}  // namespace Veltro
