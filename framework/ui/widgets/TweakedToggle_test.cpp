/*
 * Taps a toggle with a real pointer path to see that the player can't undo the choice, while code
 * can.
 */
#include "framework/ui/widgets/TweakedToggle.h"

#include <gtest/gtest.h>

#include "lumen/ui/Canvas.h"
#include "lumen/ui/EventSystem.h"
#include "lumen/ui/Image.h"
#include "lumen/ui/TestFinger.h"

namespace Veltro {
namespace {

TEST(TweakedToggleTest, OnlyCodeSwitchesItOff) {
  const auto canvas = Lumen::Object::Make("Canvas");
  canvas->Add<Lumen::Canvas>();
  canvas->Add<Lumen::EventSystem>();
  const auto tab = Lumen::Object::Make("Tab", canvas);
  tab->Add<Lumen::Image>();
  const auto toggle = tab->Add<TweakedToggle>();
  const auto mark = Lumen::Object::Make("Mark", tab);
  // The mark starts hidden to match a toggle that is off.
  mark->SetActive(false);
  toggle->Graphic = mark->Add<Lumen::Image>();

  Lumen::TestFinger finger;
  finger.Tap(tab);
  EXPECT_TRUE(toggle->On());
  EXPECT_TRUE(mark->Active());
  // The first tap locked the toggle, so this one changes nothing.
  finger.Tap(tab);
  EXPECT_TRUE(toggle->On());

  toggle->SetOn(false);
  EXPECT_FALSE(mark->Active());
  // Being switched off has made it tappable again.
  finger.Tap(tab);
  EXPECT_TRUE(toggle->On());
}

}  // namespace
}  // namespace Veltro
