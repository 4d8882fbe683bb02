/*
 * Runs a scroll view and a bar against each other, with real frames and a finger, and counts what
 * the bar tells. The content is four times as wide as the view, which gives the round numbers
 * below. Each change must be told once, whichever side it came from.
 */
#include "lumen/ui/Scrollbar.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "lumen/device/Screen.h"
#include "lumen/ui/Canvas.h"
#include "lumen/ui/EventSystem.h"
#include "lumen/ui/Image.h"
#include "lumen/ui/ScrollView.h"
#include "lumen/ui/TestFinger.h"

namespace Lumen {
namespace {

TEST(ScrollbarTest, BarAndContentFollowEachOtherWithoutCircles) {
  Screen::Open(1000, 500, false);
  const auto canvas = Object::Make("Canvas");
  canvas->Add<Canvas>();
  canvas->Add<EventSystem>();
  const auto view = canvas->Add<ScrollView>();
  const auto content = Object::Make("Content", canvas);
  content->Rectangle().SetAnchorMax({0, 1});
  content->Rectangle().SetPivot({0, .5f});
  content->Rectangle().SetSizeDelta({4000, 0});
  view->Content = &content->Rectangle();

  const auto object = Object::Make("Bar", canvas);
  object->Add<Image>();
  object->Rectangle().SetAnchorMax({1, .1f});
  const auto handle = Object::Make("Handle", object);
  const auto bar = object->Add<Scrollbar>();
  bar->Handle = &handle->Rectangle();
  view->HorizontalBar = bar;
  view->SetHorizontalPosition(.5f);
  std::vector<float> told;
  bar->Changed.Add([&told](float value) { told.push_back(value); });

  // At first the content decides, not the bar.
  World::Step(.02);
  World::Step(.02);
  // The bar started at 0 and took .5 from the view in one change. Its size is 1000 / 4000 = .25,
  // so the handle is 250 wide.
  EXPECT_THAT(told, testing::ElementsAre(.5f));
  EXPECT_EQ(bar->Size(), .25f);
  EXPECT_NEAR(handle->Rectangle().Rect().Width, 250, .01);

  TestFinger finger;
  finger.Down({400, 20});  // on the handle, which stays where it is
  EXPECT_EQ(told.size(), 1u);
  finger.MoveBy({75, 0});
  // The finger gripped at .4 - .375 = .025 of the bar. At 475 the value is (.475 - .025) / .75 =
  // .6.
  EXPECT_NEAR(view->HorizontalPosition(), .6, 1e-4);
  EXPECT_NEAR(handle->Rectangle().LocalPosition().X, 75, .01);
  finger.MoveBy({2000, 0});
  finger.Up();
  // Far beyond the end the value is held at 1.
  EXPECT_NEAR(view->HorizontalPosition(), 1, 1e-4);
  finger.Tap(object);  // beside the handle, which comes there
  // The tap hits .5 while the handle begins at .75, so it is gripped by its middle: (.5 - .125) /
  // .75 = .5.
  EXPECT_NEAR(view->HorizontalPosition(), .5, 1e-4);
  World::Step(.02);
  // The values told are .5, .6, 1 and .5 again; the frame after the tap adds none.
  EXPECT_EQ(told.size(), 4u);

  // The two must follow each other without listeners on the event, too.
  bar->Changed.RemoveAll();
  view->SetHorizontalPosition(.25f);
  World::Step(.02);
  EXPECT_NEAR(bar->Value(), .25, 1e-4);
  bar->SetValue(0);
  World::Step(.02);
  EXPECT_NEAR(view->HorizontalPosition(), 0, 1e-4);
}

}  // namespace
}  // namespace Lumen
