#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "lumen/scene/Component.h"

namespace Veltro {

class DebugCommand;

// The developers' console, over the whole app: its log, and a line to type commands in. F1 or a finger held
// in the upper left corner opens it. It exists only where the configuration switches it on.
class DebugConsole final : public Lumen::Component {
 public:
  static Lumen::Handle<DebugConsole> Instance();  // none: there is no console

  // Carries out a line as if it had been typed, and returns the console's answer: what went wrong, or
  // nothing.
  static std::string Run(std::string_view line);

  // All commands of the object's class are known from now on, until they are unregistered.
  void Register(const Ref<DebugCommand>& commands);
  void Unregister(const Ref<DebugCommand>& commands);

  bool Visible() const;
  void SetVisible(bool visible);
  Event<> Opening;  // by the player's gesture, before it opens

  std::vector<std::string> RecentCommands() const;  // the latest first; they outlive the process
  void ClearRecentCommands();                       // throws where they can't be taken off the disk

  // Writes the log as HTML, with a picture of the screen. That is finished some frames later.
  void Export(const std::string& file, bool withPicture, const Listener<bool>& finished = {});
};

}  // namespace Veltro
