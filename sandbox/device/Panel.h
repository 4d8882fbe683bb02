#pragma once

#include <functional>
#include <string>
#include <vector>

namespace Veltro {

// What a phone shows by itself, above the app: a text, with switches and buttons. It takes all touches until
// a button is pressed. Without a window the first one presses itself after a second.
struct Panel {
  struct Switch {
    std::string Text;
    bool On = false;
    std::function<void(bool on)> Changed;
  };
  struct Button {
    std::string Text;
    std::function<void()> Pressed;  // on another thread, when the panel has gone
  };

  std::string Title;
  std::string Message{};
  std::vector<Switch> Switches{};
  std::vector<Button> Buttons{};
  bool PausesApp = false;  // as another app's screen does

  // On any thread; it appears with the next frame.
  void Show() const;
};

}  // namespace Veltro
