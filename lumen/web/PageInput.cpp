/*
 * Turns the app's input into DevTools commands for a page. Take sends text and keys on without a
 * place, and turns the position of all else upside down before it goes to MoveMouse or Touch.
 * These two remember the pressed button and the fingers that are down, because their commands tell
 * the browser what is held at that moment. LetGo uses the same memory to end whatever is still
 * held.
 */
#include "lumen/web/PageInput.h"

#include <algorithm>
#include <iterator>
#include <utility>

namespace Lumen {
namespace {

using Kind = Input::Happening::Kind;

constexpr float Notch = 100;  // pixels

struct PageKey {
  Key Pressed;
  const char* Name;
  int Code;
  const char* Text;
};
constexpr PageKey Keys[] = {{Key::Escape, "Escape", 27, ""},  {Key::Backspace, "Backspace", 8, ""},
                            {Key::Delete, "Delete", 46, ""},  {Key::Return, "Enter", 13, "\r"},
                            {Key::Left, "ArrowLeft", 37, ""}, {Key::Right, "ArrowRight", 39, ""},
                            {Key::Up, "ArrowUp", 38, ""},     {Key::Down, "ArrowDown", 40, ""}};

// What letters write comes as a text.
std::optional<Command> Press(const Input::Happening& happening) {
  // For the letter a this gives "a", "KeyA" and 65, the code of the capital.
  std::string name(1, happening.Letter);
  std::string place = "Key" + Veltro::ToUpper(name);
  int code = place.back();
  std::string text;
  if (happening.Key != Key::Letter) {
    const auto* key = std::ranges::find(Keys, happening.Key, &PageKey::Pressed);
    if (key == std::end(Keys)) return std::nullopt;
    name = place = key->Name;
    code = key->Code;
    text = key->Text;
  }
  // A letter's text stays empty, or the page would get it twice, here and as a Kind::Text. Return
  // has one, so it goes as a "keyDown".
  return Command("Input.dispatchKeyEvent")
      .With("type", text.empty() ? "rawKeyDown" : "keyDown")
      .With("key", name)
      .With("code", place)
      .With("windowsVirtualKeyCode", code)
      .With("text", text)
      .With("autoRepeat", happening.Repeated);
}

}  // namespace

std::optional<Command> PageInput::Take(const Input::Happening& happening, int height) {
  if (happening.What == Kind::Text) return Command("Input.insertText").With("text", happening.Text);
  if (happening.What == Kind::Key) return Press(happening);
  Input::Happening placed = happening;
  // The app counts from the bottom and the page from the top: at a height of 600, 150 becomes 450.
  placed.Position.Y = static_cast<float>(height) - happening.Position.Y;
  return happening.Finger == Input::Mouse ? MoveMouse(placed) : Touch(placed);
}

std::vector<Command> PageInput::LetGo() {
  std::vector<Command> commands;
  // Emptied in the same step, so that a second call cancels nothing.
  if (!std::exchange(fingers_, {}).empty()) {
    Command cancel("Input.dispatchTouchEvent");
    cancel.Add("touchPoints").BeginArray().EndArray();
    commands.push_back(std::move(cancel).With("type", "touchCancel"));
  }
  if (mouseIsDown_) {
    // This place is already in the page's coordinates, and outside it, so that the release doesn't
    // land on what was pressed.
    commands.push_back(MoveMouse({.What = Kind::Up, .Finger = Input::Mouse, .Position = {-1, -1}}));
  }
  return commands;
}

// The browser compares the fingers with those that it knew before.
Command PageInput::Touch(const Input::Happening& happening) {
  if (happening.What == Kind::Up) {
    fingers_.erase(happening.Finger);
  } else {
    fingers_[happening.Finger] = happening.Position;
  }
  Command command("Input.dispatchTouchEvent");
  Veltro::JsonWriter& points = command.Add("touchPoints").BeginArray();
  for (const auto& [finger, place] : fingers_) {
    points.BeginObject().Key("id").Value(finger).Key("x").Value(place.X).Key("y").Value(place.Y).EndObject();
  }
  points.EndArray();
  // When the first of two fingers goes, this is a "touchMove" with only the other one; when the
  // last goes, a "touchEnd" without points.
  return std::move(command).With("type", fingers_.empty()               ? "touchEnd"
                                         : happening.What == Kind::Down ? "touchStart"
                                                                        : "touchMove");
}

Command PageInput::MoveMouse(const Input::Happening& happening) {
  const char* type = "mouseMoved";
  if (happening.What == Kind::Scroll) type = "mouseWheel";
  if (happening.What == Kind::Down) type = "mousePressed";
  if (happening.What == Kind::Up) type = "mouseReleased";
  const bool isButton = happening.What == Kind::Down || happening.What == Kind::Up;
  // Set before the command is built: a press already reports 1 in "buttons" and its release 0,
  // though both name the left button.
  if (isButton) mouseIsDown_ = happening.What == Kind::Down;
  // While the button is held, moves name it too, which makes them a drag. One notch in Y gives a
  // "deltaY" of -100, since the page's Y grows downwards.
  return Command("Input.dispatchMouseEvent")
      .With("type", type)
      .With("x", happening.Position.X)
      .With("y", happening.Position.Y)
      .With("button", isButton || mouseIsDown_ ? "left" : "none")
      .With("buttons", mouseIsDown_ ? 1 : 0)
      .With("clickCount", isButton ? 1 : 0)
      .With("deltaX", happening.Notches.X * Notch)
      .With("deltaY", -happening.Notches.Y * Notch);
}

}  // namespace Lumen
