#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "lumen/scene/Values.h"

namespace Lumen {

enum class Key : std::int32_t { Escape, Menu, Home, Letter };  // escape is the back key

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
  };
  static void Feed(Happening happening);
  // What this frame got, in order.
  static const std::vector<Happening>& Frame();

  static bool WentDown(Key key);
  static bool WentDown(char letter);

  // Hides every further finger from everybody.
  static void SetSingleFinger(bool single);
};

}  // namespace Lumen
