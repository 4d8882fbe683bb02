/*
 * Selects a button by a tap and compares the tints around it, then gives it a kind of transition
 * that it refuses.
 */
#include "framework/ui/widgets/UIMultiTargetButton.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "lumen/device/TestLog.h"
#include "lumen/ui/Canvas.h"
#include "lumen/ui/EventSystem.h"
#include "lumen/ui/Image.h"
#include "lumen/ui/Label.h"
#include "lumen/ui/TestFinger.h"

namespace Veltro {
namespace {

TEST(UIMultiTargetButtonTest, TintsEverythingThatLiesBesideItsTarget) {
  const auto canvas = Lumen::Object::Make("Canvas");
  canvas->Add<Lumen::Canvas>();
  canvas->Add<Lumen::EventSystem>();
  const auto panel = Lumen::Object::Make("Panel", canvas);
  const auto icon = Lumen::Object::Make("Icon", panel)->Add<Lumen::Image>();
  // Lies below the icon, to show that the search goes deeper than the target's siblings.
  const auto label = Lumen::Object::Make("Label", &icon->Owner())->Add<Lumen::Label>();
  const auto hidden = Lumen::Object::Make("Hidden", panel)->Add<Lumen::Image>();
  hidden->Owner().SetActive(false);
  const auto target = Lumen::Object::Make("Button", panel)->Add<Lumen::Image>();
  const auto button = target->Owner().Add<UIMultiTargetButton>();
  // Without a fade time the tint is there right after the tap.
  button->Colors = {.Selected = {.4f, .2f, .1f}, .Multiplier = 2, .FadeTime = 0};

  Lumen::TestFinger().Tap(&target->Owner());
  // Twice the selected colour, with its alpha of 1 doubled as well.
  const Lumen::Color selected{.8f, .4f, .2f, 2};
  EXPECT_EQ(target->Tint(), selected);
  EXPECT_EQ(icon->Tint(), selected);
  EXPECT_EQ(label->Tint(), selected);
  // An inactive graphic keeps its own tint.
  EXPECT_EQ(hidden->Tint(), Lumen::White);

  Lumen::TestLog log;
  button->Transition = Lumen::Selectable::TransitionKind::Animation;
  // Switching the button off and on makes it change state, and the exception from that ends up in
  // the log.
  button->SetEnabled(false);
  button->SetEnabled(true);
  EXPECT_THAT(log, testing::Contains(testing::HasSubstr("by tint or sprites only")));
}

}  // namespace
}  // namespace Veltro
