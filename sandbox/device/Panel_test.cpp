#include "sandbox/device/Panel.h"

#include <gtest/gtest.h>

#include "lumen/ui/Canvas.h"
#include "lumen/ui/EventSystem.h"
#include "lumen/ui/Image.h"
#include "lumen/ui/TestFinger.h"
#include "sandbox/device/TestPanel.h"

namespace Veltro {
namespace {

class PanelTest : public testing::Test {
 protected:
  PanelTest() {
    screen->Add<Lumen::EventSystem>();
    screen->Add<Lumen::Canvas>()->Order = 1000;
    screen->Add<Lumen::Image>();
    screen->Add<Lumen::Button>()->Clicked.Add([this] { pressed += "app "; });
  }
  Panel::Button ButtonOf(const std::string& text) {
    return {text, [this, text] { pressed += text + " "; }};
  }

  TestClock clock;
  const Lumen::Handle<Lumen::Object> screen = Lumen::Object::Make("Screen");
  Lumen::TestFinger finger;
  std::string pressed;  // by the clock's thread only while the clock advances
};

TEST_F(PanelTest, TakesAllTouchesUntilAButtonIsPressed) {
  std::string switched;
  Panel{.Title = "Settings",
        .Switches = {{"Sound", true, [&](bool on) { switched += on ? "on " : "off "; }}},
        .Buttons = {ButtonOf("Back"), ButtonOf("Help")}}
      .Show();
  Lumen::World::Step(0.02);
  finger.Down({5, 5});
  finger.Up();
  finger.Tap(FindOnPanels("Sound/Box"));
  finger.Tap(FindOnPanels("Sound/Box"));
  EXPECT_EQ(switched, "off on ");
  finger.Tap(FindOnPanels("Help"));
  EXPECT_EQ(pressed, "");  // never inside the touch
  finger.Tap(screen);
  clock.Advance(TimeSpan());
  EXPECT_EQ(pressed, "app Help ");
}

TEST_F(PanelTest, PressesItsFirstButtonWhereNobodyCan) {
  Panel{.Title = "Hello", .Buttons = {ButtonOf("Ok"), ButtonOf("No")}}.Show();
  for (int frame = 0; frame < 49; ++frame) Lumen::World::Step(0.02);
  clock.Advance(TimeSpan());
  EXPECT_EQ(pressed, "");
  for (int frame = 0; frame < 100; ++frame) Lumen::World::Step(0.02);
  clock.Advance(TimeSpan());
  EXPECT_EQ(pressed, "Ok ");
}

}  // namespace
}  // namespace Veltro
