/*
 * Drives a horizontal ScrollView with a simulated finger, wheel input and world steps, and checks
 * positions, clicks and events. The fixture builds a strip that fills a canvas of 1000 by 500
 * units and holds a row whose width follows its tiles. Six square tiles of 500 make it 3000 wide,
 * so 2000 are hidden, which is the number behind most expectations. Setters and drags show at
 * once, while rolling, returning and Changed need a step of the world.
 */
#include "lumen/ui/ScrollView.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "lumen/device/Screen.h"
#include "lumen/ui/Button.h"
#include "lumen/ui/Canvas.h"
#include "lumen/ui/CanvasScaler.h"
#include "lumen/ui/ContentFitter.h"
#include "lumen/ui/EventSystem.h"
#include "lumen/ui/Image.h"
#include "lumen/ui/LayoutElement.h"
#include "lumen/ui/LineLayout.h"
#include "lumen/ui/TestFinger.h"

namespace Lumen {
namespace {

// A strip of tiles across the screen, each as wide as it is high.
class ScrollViewTest : public testing::Test {
 protected:
  ScrollViewTest() {
    Screen::Open(1000, 500, false);
    const auto canvas = Object::Make("Canvas");
    canvas->Add<Canvas>();
    canvas->Add<CanvasScaler>()->SetReferenceResolution({1000, 500});
    canvas->Add<EventSystem>();
    const auto strip = Object::Make("Strip", canvas);
    view = strip->Add<ScrollView>();
    view->Vertical = false;
    content = Object::Make("Content", strip);
    // Pinned to the left edge and as high as the strip. With the pivot at x 0 the fitter lets the
    // row grow to the right only.
    content->Rectangle().SetAnchorMax({0, 1});
    content->Rectangle().SetPivot({0, .5f});
    content->Add<RowLayout>();
    content->Add<ContentFitter>()->SetHeight(false);
    view->Content = &content->Rectangle();
  }

  Handle<Button> AddTile() {
    const auto tile = Object::Make("Tile", content);
    tile->Add<Image>();
    // Reading the rectangle settles what is pending, so the height is right even just after the
    // screen has changed.
    tile->Add<LayoutElement>()->SetPreferredWidth(content->Rectangle().Rect().Height);
    return tile->Add<Button>();
  }

  Handle<ScrollView> view;
  Handle<Object> content;
  TestFinger finger;
};

TEST_F(ScrollViewTest, ThePositionCanBeReadInTheCallThatSetsIt) {
  for (const int width : {1000, 500}) {
    Screen::Open(width, 500, false);
    for (const auto& tile : content->Children()) tile->Destroy();
    view->SetHorizontalPosition(0);
    for (int i = 0; i < 6; ++i) AddTile();
    const float size = content->Rectangle().Rect().Height;
    EXPECT_EQ(size, width == 1000 ? 500 : 1000);  // the canvas stays as wide in its own units
    const auto edge = [&](std::size_t tile) {
      const RectTransform& rectangle = content->ChildAt(tile)->Rectangle();
      return rectangle.ToWorld(rectangle.Rect().Min()).X;
    };
    EXPECT_EQ(view->Position(), Vector2(0, 1));
    EXPECT_NEAR(edge(0), 0, .01);
    view->SetPosition({1, 0});
    EXPECT_NEAR(view->HorizontalPosition(), 1, 1e-5);
    // At the end, tile 5 starts at 2500 - 2000 = 500. On the narrow screen the tiles are 1000 wide
    // and one fills the view, so it starts at 0.
    EXPECT_NEAR(edge(5), width == 1000 ? 500 : 0, .01);
    content->ChildAt(0)->Destroy();
    view->SetHorizontalPosition(.5f);
    EXPECT_NEAR(view->HorizontalPosition(), .5, 1e-5);
  }
}

TEST_F(ScrollViewTest, ADragOverATileScrollsAndDoesNotClick) {
  int clicks = 0;
  for (int i = 0; i < 6; ++i) AddTile()->Clicked.Add([&clicks] { ++clicks; });
  finger.Down({900, 250});
  finger.MoveBy({-10, 0});
  finger.MoveBy({-100, 50});
  // The first 10 pixels only begin the drag, and the grip is taken where it begins. The 50 upwards
  // have no effect, as Vertical is off.
  EXPECT_NEAR(view->HorizontalPosition(), 100. / 2000, 1e-5);
  finger.MoveBy({-100, 0});
  finger.Up();
  EXPECT_EQ(clicks, 0);

  // It rolls on, until a finger stops it.
  const float released = view->HorizontalPosition();
  World::Step(.1);
  EXPECT_GT(view->HorizontalPosition(), released + .01);
  finger.Down({500, 250});
  const float stopped = view->HorizontalPosition();
  finger.Up();
  World::Step(.1);
  EXPECT_EQ(view->HorizontalPosition(), stopped);
  // Down and up without a drag is a click, also when the press has stopped the rolling.
  EXPECT_EQ(clicks, 1);

  // The strip does not scroll vertically, so 100 notches up count as -100 sideways. That is a way
  // of 6000, cut off at the left end.
  Input::Feed({.What = Input::Happening::Kind::Scroll,
               .Finger = Input::Mouse,
               .Position = {500, 250},
               .Notches = {0, 100}});
  World::Step(.1);
  EXPECT_NEAR(view->HorizontalPosition(), 0, 1e-5);
}

TEST_F(ScrollViewTest, ContentBeyondItsEndComesBackOrNeverGetsThere) {
  for (int i = 0; i < 6; ++i) AddTile();
  for (const ScrollMovement movement : {ScrollMovement::Elastic, ScrollMovement::Clamped}) {
    view->Movement = movement;
    finger.Down({100, 250});
    finger.MoveBy({10, 0});
    finger.MoveBy({300, 0});
    // Elastic content shows 300 / 1.3, about 231, beyond its end, which is a position of about
    // -.115; clamped content stays at 0.
    EXPECT_EQ(view->HorizontalPosition() < 0, movement == ScrollMovement::Elastic);
    finger.Up();
    for (int i = 0; i < 60; ++i) World::Step(.02);
    EXPECT_NEAR(view->HorizontalPosition(), 0, 1e-5);
    // Enough speed to roll 50000 units, far past the 2000 that are hidden.
    view->SetVelocity({-1e5, 0});
    World::Step(10);
    World::Step(10);
    EXPECT_NEAR(view->HorizontalPosition(), 1, 1e-5);
    view->SetPosition({0, 0});
  }
}

TEST_F(ScrollViewTest, ItTellsOfChangesOnceAFrameAndNeverInASetter) {
  std::vector<float> told;
  view->Changed.Add([&](Vector2 position) {
    told.push_back(position.X);
    if (position.X > .5f) view->SetHorizontalPosition(1);  // as screens do that follow the text to its end
  });
  // Three tiles are 1500 wide, so 500 are hidden.
  for (int i = 0; i < 3; ++i) AddTile();
  World::Step(.02);
  EXPECT_THAT(told, testing::ElementsAre(0));
  World::Step(.02);
  view->SetHorizontalPosition(.25f);
  view->SetHorizontalPosition(.75f);
  EXPECT_EQ(told.size(), 1u);
  World::Step(.02);
  World::Step(.02);
  World::Step(.02);
  // The step without a change told nothing, and .25 was replaced before anybody heard of it. The
  // handler's own move to 1 comes a frame later, and setting 1 again changes nothing.
  EXPECT_THAT(told, testing::ElementsAre(0, .75f, 1));
  AddTile();
  World::Step(.02);
  // Nobody moved the content, but it has grown, which is enough for an event.
  EXPECT_EQ(told.size(), 4u);
}

}  // namespace
}  // namespace Lumen
