#pragma once

#include "base/Clock.h"
#include "lumen/scene/World.h"
#include "lumen/ui/Button.h"

namespace Veltro {

// What the topmost panel that has it shows, by its text.
inline Lumen::Handle<Lumen::Object> FindOnPanels(const std::string& text) {
  Lumen::Handle<Lumen::Object> found;
  for (const auto& root : Lumen::World::Roots()) {
    if (root->Name() != "Sandbox") continue;
    if (const auto shown = root->Find("Card/" + text)) found = shown;
  }
  return found;
}

// Lets the panel appear, presses its button, and lets the app hear of it.
inline void PressOnPanel(TestClock& clock, const std::string& button) {
  Lumen::World::Step(0.02);
  FindOnPanels(button)->Get<Lumen::Button>()->Clicked.Raise();
  clock.Advance(TimeSpan());
  Lumen::World::Step(0.02);
}

}  // namespace Veltro
