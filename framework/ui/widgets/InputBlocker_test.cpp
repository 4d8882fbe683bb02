/*
 * Puts a plain button behind a popup that has its own button and a blocker, with both buttons on
 * one click counter. The counter then tells which taps came through.
 */
#include "framework/ui/widgets/InputBlocker.h"

#include <gtest/gtest.h>

#include "lumen/ui/Button.h"
#include "lumen/ui/Canvas.h"
#include "lumen/ui/EventSystem.h"
#include "lumen/ui/Image.h"
#include "lumen/ui/TestFinger.h"

namespace Veltro {
namespace {

TEST(InputBlockerTest, TakesTheClicksThatNoSiblingWants) {
  const auto canvas = Lumen::Object::Make("Canvas");
  canvas->Add<Lumen::Canvas>();
  canvas->Add<Lumen::EventSystem>();
  int clicks = 0;
  const auto add = [&clicks](const Lumen::Handle<Lumen::Object>& parent) {
    const auto object = Lumen::Object::Make("Button", parent);
    object->Add<Lumen::Image>();
    object->Add<Lumen::Button>()->Clicked.Add([&clicks] { ++clicks; });
    return object;
  };
  add(canvas);
  const auto popup = Lumen::Object::Make("Popup", canvas);
  const auto close = add(popup);
  close->Rectangle().SetAnchorMin({.5f, .5f});
  const auto blocker = Lumen::Object::Make("Blocker", popup);
  blocker->Add<Lumen::Image>();
  blocker->Add<InputBlocker>();
  // The blocker was added after the close button, so its start routine needs this step before the
  // taps.
  Lumen::World::Step(0.02);

  Lumen::TestFinger finger;
  finger.Tap(close);
  EXPECT_EQ(clicks, 1);
  // The close button begins at the popup's middle, so this corner misses it.
  finger.Down({10, 10});
  finger.Up();
  EXPECT_EQ(clicks, 1);
}

}  // namespace
}  // namespace Veltro
