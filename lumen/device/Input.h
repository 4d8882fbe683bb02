#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "lumen/scene/Values.h"

namespace Lumen {

// Escape is the back key, and home the one of the device.
enum class Key : std::int32_t {
  Escape,
  Menu,
  Home,
  Letter,
  Backspace,
  Delete,
  Return,
  Left,
  Right,
  Up,
  Down,
  F1
};

enum class TouchPhase : std::int32_t { Began, Moved, Stationary, Ended, Canceled };

// Fingers, mouse and keys of this frame. Tests feed them through the same queue as the window system.
class Input {
 public:
  static constexpr int Mouse = -1;  // fingers count from 0

  // One thing that happened. Positions are in pixels from the bottom left.
  struct Happening {
    enum class Kind { Down, Move, Up, Scroll, Key, Text };
    Kind What;
    int Finger = 0;
    Vector2 Position{};
    Vector2 Notches{};  // of the wheel; y grows upwards
    Lumen::Key Key = Key::Escape;
    char Letter = 0;  // small
    std::string Text{};
    bool Repeated = false;  // the key is still held, which counts for typing alone
  };
  static void Feed(Happening happening);
  // What this frame got, in order.
  static const std::vector<Happening>& Frame();

  // What lies over the app looks first, from phase Input at an order below 6: whatever it wants, nobody else
  // gets.
  static void Take(bool (*wants)(const Happening& happening));

  // For those who look once a frame and see one phase at a time: what begins and ends within a frame ends in
  // the next.
  struct Touch {
    int Finger;
    Vector2 Position;
    TouchPhase Phase;
  };
  static std::optional<Touch> FirstFinger();  // of those on the screen, the one that came first
  static std::optional<Touch> MouseButton();  // while it is held

  static bool WentDown(Key key);
  static bool WentDown(char letter);

  // Something lies over the app and gets the keys in its place, as long as it holds this.
  static std::shared_ptr<void> TakeKeys();
  // The same for something of the app's own that lies over it.
  static std::shared_ptr<void> ReturnKeys();
  // The keys and texts of this frame, for whoever has taken them last.
  static const std::vector<Happening>& KeysOf(const std::shared_ptr<void>& taken);

  // Asks for texts, and for the keyboard where that is drawn on the screen.
  static void SetTyping(bool on);

  // How the device is held. Without a sensor it stays off.
  static bool SensesTilt();
  static void SetSensesTilt(bool on);
  static Quaternion Attitude();
  // What the sensor says; tests are one.
  static void FeedAttitude(const Quaternion& attitude);

  // Hides every further finger from everybody.
  static void SetSingleFinger(bool single);
};

}  // namespace Lumen
