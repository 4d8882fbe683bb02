#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "base/Text.h"
#include "debug/console/DebugConsoleLog.h"
#include "lumen/scene/Component.h"

namespace Veltro {

class DebugCommand;
struct CommandInfo;

// The developers' console, over the whole app: its log, and a line to type commands in. F1 or a finger held
// in the upper left corner opens it. It exists only where the configuration switches it on.
class DebugConsole final : public Lumen::Component {
 public:
  Lumen::Handle<Lumen::Object> Panel;  // all that is seen; without it, commands can still be run
  Lumen::Handle<Lumen::Object> Shade;  // over the rest of the screen
  bool DisablesUi = true;              // no touch reaches the app below the open console

  static Lumen::Handle<DebugConsole> Instance();  // none: there is no console

  // Carries out a line as if it had been typed, and returns the console's answer: what went wrong, or
  // nothing.
  static std::string Run(std::string_view line);

  // All commands of the object's class are known from now on, until they are unregistered.
  void Register(const Ref<DebugCommand>& commands);
  void Unregister(const Ref<DebugCommand>& commands);

  bool Visible() const;
  void SetVisible(bool visible);
  void Close() { SetVisible(false); }
  Event<> Opening;  // by the player's gesture, before it opens

  struct Suggestion {
    std::string Line;
    std::string Usage;
    std::string Description;
  };
  // The recent lines while nothing is typed. Then all commands whose names hold the letters in that order,
  // the closest first.
  std::vector<Suggestion> SuggestionsFor(std::string_view typed) const;

  std::vector<std::string> RecentCommands() const;  // the latest first; they outlive the process
  void ClearRecentCommands();                       // throws where they can't be taken off the disk

  const DebugConsoleLog& Log() const { return *log_; }
  // Writes the log as HTML, with a picture of the screen. That is finished some frames later.
  void Export(const std::string& file, bool withPicture, const Listener<bool>& finished = {});

 protected:
  void WhenCreated() override;
  void EachFrame() override;

 private:
  struct Known {
    const CommandInfo* Info;
    Ref<DebugCommand> Object;
  };

  std::string Execute(std::string_view line);
  const Known* Find(std::string_view name) const;
  void Remember(std::string_view line);
  Lumen::Routine Save(std::string file, bool withPicture, Listener<bool> finished);

  std::vector<Known> commands_;
  Ref<DebugConsoleLog> log_ = MakeRef<DebugConsoleLog>();
  double held_ = 0;  // for how long a finger has been in the corner
};

}  // namespace Veltro
