/*
 * Cuts log lines into rows and shows the stretch of them that fits the view. New lines, dragging
 * and the wheel all end in Refresh, which limits the distance from the end, builds the coloured
 * runs and sets the text made of them. Read hands out those runs instead of parsing the text, so
 * they are filled before SetText.
 */
#include "debug/console/DebugConsoleText.h"

#include <algorithm>
#include <cmath>

#include "base/Classes.h"
#include "lumen/scene/Object.h"
#include "lumen/ui/Markup.h"
#include "lumen/ui/RectTransform.h"

namespace Veltro {
namespace {

constexpr std::size_t Paragraph = 500;  // bytes
constexpr std::ptrdiff_t RowsANotch = 3;

constexpr Lumen::Color Yellow{1, .85f, .3f};
constexpr Lumen::Color Red{1, .48f, .44f};

std::optional<Lumen::Color> ColorOf(Lumen::LogKind kind) {
  if (kind == Lumen::LogKind::Log) return {};
  return kind == Lumen::LogKind::Warning ? Yellow : Red;
}

// Of a line that is higher than the view, no end could be reached otherwise.
void AddRows(const DebugConsoleLog::Line& line, std::vector<DebugConsoleLog::Line>& rows) {
  for (std::string_view rest : Split(line.Text, '\n')) {
    do {
      // A cut must not split a UTF-8 character. If byte 500 is the second of three, the row takes
      // 502 bytes.
      std::string_view behind = rest.substr(std::min(rest.size(), Paragraph));
      while (!behind.empty() && (behind.front() & 0xC0) == 0x80) behind.remove_prefix(1);
      rows.push_back({std::string(rest.substr(0, rest.size() - behind.size())), line.Kind, line.Number});
      rest = behind;
    } while (!rest.empty());
  }
}

}  // namespace

DESCRIBE(DebugConsoleText, (Lumen::Label), ())

// Whoever reads older rows keeps them in place while new ones come.
void DebugConsoleText::Show(const std::vector<DebugConsoleLog::Line>& lines) {
  const std::int64_t newest = rows_.empty() ? -1 : rows_.back().Number;
  rows_.clear();
  for (const auto& line : lines) AddRows(line, rows_);
  // At the end, new rows simply come into view. Further up, the distance grows by them: 5 rows
  // below and a new line of two rows make 7.
  if (below_ > 0) {
    below_ += std::ranges::count_if(rows_, [newest](const auto& row) { return row.Number > newest; });
  }
  Refresh();
}

void DebugConsoleText::Scroll(std::ptrdiff_t rows) {
  below_ += rows;
  Refresh();
}

void DebugConsoleText::Refresh() {
  // Signed, because the differences below may fall under zero.
  const auto all = static_cast<std::ptrdiff_t>(rows_.size());
  // The extra row fills the rest of the height: 100 units with rows of 16.8 give 5 + 1. Of 50
  // rows, at most 44 can then lie below.
  const auto room = static_cast<std::ptrdiff_t>(Owner().Rectangle().Rect().Height / RowHeight()) + 1;
  below_ = std::clamp<std::ptrdiff_t>(below_, 0, std::max<std::ptrdiff_t>(all - room, 0));
  runs_.clear();
  std::string text;
  for (std::ptrdiff_t i = std::max<std::ptrdiff_t>(all - below_ - room, 0); i < all - below_; ++i) {
    const auto& row = rows_[static_cast<std::size_t>(i)];
    Lumen::TextRun& run = runs_.emplace_back();
    // The line break belongs to the run, so the runs joined are exactly the text that is set.
    run.Text = (text.empty() ? "" : "\n") + row.Text;
    run.Color = ColorOf(row.Kind);
    text += run.Text;
  }
  SetText(text);
}

// Log lines hold no markup.
std::vector<Lumen::TextRun> DebugConsoleText::Read(const std::string&) const { return runs_; }

void DebugConsoleText::WhenGripped(const Lumen::PointerEvent& event) {
  grip_ = Owner().Rectangle().ToLocal(event.Position).Y;
}

void DebugConsoleText::WhenDragged(const Lumen::PointerEvent& event) {
  const float moved = grip_ - Owner().Rectangle().ToLocal(event.Position).Y;
  const float rows = std::trunc(moved / RowHeight());
  // Only whole rows are taken off: 40 units at 16.8 a row scroll by 2 and leave 6.4 for the next
  // event, so slow drags add up.
  grip_ -= rows * RowHeight();
  Scroll(static_cast<std::ptrdiff_t>(rows));
}

void DebugConsoleText::WhenWheelTurned(const Lumen::PointerEvent&, Lumen::Vector2 notches) {
  Scroll(std::lround(notches.Y) * RowsANotch);
}

}  // namespace Veltro
