#pragma once

#include "startup/MachineTest.h"

namespace Veltro {

// What a developer does to get a tool.
class DebugTest : public MachineTest {
 protected:
  using MachineTest::MachineTest;

  // Where a finger is held to open the console.
  static Lumen::Vector2 Corner() { return {20, static_cast<float>(Lumen::Screen::Height()) - 20}; }
  static void PressKey(Lumen::Key key) {
    Lumen::Input::Feed({.What = Lumen::Input::Happening::Kind::Key, .Key = key});
    Lumen::World::Step(0.02);
  }
  static void Type(const std::string& text) {
    Lumen::Input::Feed({.What = Lumen::Input::Happening::Kind::Text, .Text = text});
    Lumen::World::Step(0.02);
  }
};

}  // namespace Veltro
