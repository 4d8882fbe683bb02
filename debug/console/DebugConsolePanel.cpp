/*
 * Drives the open console. Each frame compares the log's count with the one last shown and hands
 * the lines on only when it differs, while each change of the typed line fetches suggestions anew.
 * Rows are made as needed and used again, row i standing for suggestion i.
 */
#include "debug/console/DebugConsolePanel.h"

#include <algorithm>

#include "base/Classes.h"
#include "debug/console/DebugConsoleText.h"
#include "lumen/assets/Template.h"
#include "lumen/device/Input.h"
#include "lumen/ui/InputField.h"
#include "lumen/ui/Label.h"

namespace Veltro {
namespace {

constexpr std::size_t RowsAtOnce = 4;  // the others are scrolled in

}  // namespace

DESCRIBE(DebugConsoleRow, (Lumen::Component), (Button, Usage, Description))
DESCRIBE(DebugConsolePanel, (Lumen::Component), (Log, Suggestions, Row, Line))

void DebugConsolePanel::WhenCreated() {
  console_ = Owner().GetAbove<DebugConsole>();
  Line->Changed.Add(this, [this](const std::string&) { Suggest(); });
  Line->Ended.Add(this, &DebugConsolePanel::WhenLineEnds);
}

void DebugConsolePanel::WhenEnabled() {
  keys_ = Lumen::Input::ReturnKeys();
  // No count is ever -1, so the next frame takes the focus and shows the log, even an empty one.
  shown_ = -1;
  Suggest();
}

void DebugConsolePanel::EachFrame() {
  if (shown_ < 0) Line->Focus();
  const std::int64_t count = console_->Log().Count();
  if (std::exchange(shown_, count) != count) Log->Show(console_->Log().Lines());
}

// A press elsewhere ends it, too. The return key may still be held from the line before: the focus stays.
void DebugConsolePanel::WhenLineEnds(const std::string& line) {
  const bool entered = std::ranges::any_of(Lumen::Input::Frame(), [](const auto& one) {
    return one.What == Lumen::Input::Happening::Kind::Key && one.Key == Lumen::Key::Return;
  });
  if (!entered) return;
  Line->SetText("");
  Line->Focus();
  if (!line.empty()) DebugConsole::Run(line);
  // The line just run may now be among the recent ones, so the list is fetched again, unless the
  // command has stopped this panel.
  if (Running()) Suggest();
}

void DebugConsolePanel::Suggest() {
  suggestions_ = console_->SuggestionsFor(Line->Text());
  while (rows_.size() < suggestions_.size()) {
    const auto row = Lumen::Instantiate(&Row->Owner(), Row->Owner().Parent());
    rows_.push_back(row->Get<DebugConsoleRow>());
    // The index is copied into the listener and stays right because rows are only appended.
    rows_.back()->Button->Clicked.Add(this, [this, number = rows_.size() - 1] { Take(number); });
  }
  for (std::size_t i = 0; i < rows_.size(); ++i) {
    // Spare rows are hidden, not destroyed: when 10 suggestions become 3, rows 3 to 9 are switched
    // off.
    rows_[i]->Owner().SetActive(i < suggestions_.size());
    if (i >= suggestions_.size()) continue;
    rows_[i]->Usage->SetText(suggestions_[i].Usage);
    rows_[i]->Description->SetText(suggestions_[i].Description);
  }
  const float height = Row->Owner().Get<Lumen::LayoutElement>()->PreferredHeight();
  // Two suggestions get the height of two rows, seven get that of four.
  Suggestions->SetPreferredHeight(height * static_cast<float>(std::min(suggestions_.size(), RowsAtOnce)));
}

void DebugConsolePanel::Take(std::size_t suggestion) {
  Line->SetText(suggestions_.at(suggestion).Line);
  Line->Focus();
}

}  // namespace Veltro
