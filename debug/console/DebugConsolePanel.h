#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "debug/console/DebugConsole.h"
#include "lumen/ui/Button.h"
#include "lumen/ui/LayoutElement.h"

namespace Lumen {
class InputField;
class Label;
}  // namespace Lumen

namespace Veltro {

class DebugConsoleText;

// A command that may be meant. A press writes it into the line.
class DebugConsoleRow final : public Lumen::Component {
 public:
  Lumen::Handle<Lumen::Button> Button;
  Lumen::Handle<Lumen::Label> Usage;
  Lumen::Handle<Lumen::Label> Description;
};

// What the open console shows. It is asleep while the console is hidden.
class DebugConsolePanel final : public Lumen::Component {
 public:
  Lumen::Handle<DebugConsoleText> Log;
  Lumen::Handle<Lumen::LayoutElement> Suggestions;
  Lumen::Handle<DebugConsoleRow> Row;  // that the others are copied from
  Lumen::Handle<Lumen::InputField> Line;

 protected:
  void WhenCreated() override;
  void WhenEnabled() override;
  void WhenDisabled() override { keys_.reset(); }
  void EachFrame() override;

 private:
  void WhenLineEnds(const std::string& line);
  void Suggest();
  void Take(std::size_t suggestion);

  Lumen::Handle<DebugConsole> console_;
  std::shared_ptr<void> keys_;  // which a web page below would get
  std::int64_t shown_ = -1;     // lines of the log so far
  std::vector<DebugConsole::Suggestion> suggestions_;
  std::vector<Lumen::Handle<DebugConsoleRow>> rows_;
};

}  // namespace Veltro
