/*
 * Checks the arrows, the clamp and the fill on one shared scroll view with a horizontal bar. The
 * fixture builds canvas, view, content and bar, and the tests resize the content or move the bar.
 * Layout and routines advance only through Step, so the number of steps is part of what is tested.
 */
#include "framework/ui/scrolling/ScrollPositionIndicator.h"

#include <gtest/gtest.h>

#include "framework/ui/scrolling/ScrollBarControlLowerFill.h"
#include "framework/ui/scrolling/ScrollRectContentsClamp.h"
#include "lumen/device/Screen.h"
#include "lumen/scene/World.h"
#include "lumen/ui/Canvas.h"
#include "lumen/ui/Image.h"
#include "lumen/ui/ScrollView.h"
#include "lumen/ui/Scrollbar.h"

namespace Veltro {
namespace {

using Lumen::Object;

// A scroll view with a bar, and what belongs to it.
class ScrollHelpersTest : public testing::Test {
 protected:
  // The members below are initialized before this body runs, so canvas and view can already be
  // used here.
  ScrollHelpersTest() {
    Lumen::Screen::Open(1000, 500, false);
    view->Content = &Object::Make("Content", &view->Owner())->Rectangle();
    view->HorizontalBar = Object::Make("Bar", &canvas->Owner())->Add<Lumen::Scrollbar>();
  }
  void Resize(float width) { view->Content->SetSize({width, 500}); }
  static void Step(int frames) {
    for (int i = 0; i < frames; ++i) Lumen::World::Step(.02);
  }

  // Has to stand before view, whose object is made as a child of this one.
  const Lumen::Handle<Lumen::Canvas> canvas = Object::Make("Canvas")->Add<Lumen::Canvas>();
  const Lumen::Handle<Lumen::ScrollView> view =
      Object::Make("View", &canvas->Owner())->Add<Lumen::ScrollView>();
};

TEST_F(ScrollHelpersTest, ArrowsTellWhereThereIsMore) {
  const auto arrows = canvas->Owner().Add<ScrollPositionIndicator>();
  arrows->LeftArrow = Object::Make("Left");
  arrows->RightArrow = Object::Make("Right");
  arrows->Scroll = view;
  arrows->CanvasScroll = canvas;
  const auto shown = [&] {
    return std::string(arrows->LeftArrow->Active() ? "<" : "") + (arrows->RightArrow->Active() ? ">" : "");
  };
  Resize(900);
  arrows->CalculateArrows();
  // One step for each of the three frame ends that the calculation waits for.
  Step(3);
  EXPECT_EQ(shown(), "");

  Resize(3000);
  // Moves away from the start, so that the right arrow alone, further down, proves that the
  // position was reset.
  view->SetHorizontalPosition(1);
  Step(1);
  // The content is wider now, but until the next calculation the old measurement holds and the
  // arrows stay hidden.
  EXPECT_EQ(shown(), "");
  arrows->CalculateArrows();
  Step(4);
  EXPECT_EQ(shown(), ">");
  // One position beyond each threshold and one between: 1 is above .9, .05 is below .1.
  for (const auto& [position, expected] : {std::pair{1.f, "<"}, {.5f, "<>"}, {.05f, ">"}}) {
    view->SetHorizontalPosition(position);
    Step(2);
    EXPECT_EQ(shown(), expected) << position;
  }
}

TEST_F(ScrollHelpersTest, OnlyContentThatIsWiderCanBePulledBeyondItsEnds) {
  const auto clamp = canvas->Owner().Add<ScrollRectContentsClamp>();
  clamp->ScrollRect = view;
  clamp->Viewport = &view->Owner().Rectangle();
  clamp->Contents = view->Content;
  // Goes from narrow to wide and back, so both changes of movement are seen. At 1000 the content
  // isn't wider than the view, and it must be clamped.
  for (const float width : {900, 3000, 1000}) {
    Resize(width);
    Step(1);
    EXPECT_EQ(view->Movement == Lumen::ScrollMovement::Elastic, width == 3000);
  }
}

TEST_F(ScrollHelpersTest, AnImageGrowsWithTheBarAndLeavesItsOtherListenersAlone) {
  const auto image = Object::Make("Fill", &canvas->Owner())->Add<Lumen::Image>();
  image->Owner().Add<ScrollBarControlLowerFill>()->scrollbar = view->HorizontalBar;
  float heard = 0;
  view->HorizontalBar->Changed.Add([&heard](float value) { heard = value; });
  Step(1);
  view->HorizontalBar->SetValue(.25f);
  EXPECT_EQ(image->Owner().Transform().LocalScale(), Lumen::Vector3(1, .25f, 1));
  // The fill's subscription must end with its object, while the plain listener added above still
  // hears .75.
  image->Owner().Destroy();
  view->HorizontalBar->SetValue(.75f);
  EXPECT_EQ(heard, .75f);
}

}  // namespace
}  // namespace Veltro
