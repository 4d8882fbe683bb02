/*
 * Moves a ScrollSnap by drags, buttons and calls, in a scroll view that fills a screen of 1000 by
 * 1000. Make builds the view, its content and two buttons, and adds listeners that count the
 * starts and ends of scrolls in the fixture. A test acts, steps the world so that the list can
 * move, and then looks at the page and the counters.
 */
#include "framework/ui/scrolling/ScrollSnap.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "lumen/device/Screen.h"
#include "lumen/ui/Button.h"
#include "lumen/ui/Canvas.h"
#include "lumen/ui/ContentFitter.h"
#include "lumen/ui/EventSystem.h"
#include "lumen/ui/Image.h"
#include "lumen/ui/LineLayout.h"
#include "lumen/ui/ScrollView.h"
#include "lumen/ui/TestFinger.h"

namespace Veltro {
namespace {

using Lumen::Object;
using Lumen::Vector2;

class ScrollSnapTest : public testing::Test {
 protected:
  ScrollSnapTest() {
    Lumen::Screen::Open(1000, 1000, false);
    canvas->Add<Lumen::Canvas>();
    canvas->Add<Lumen::EventSystem>();
  }

  Lumen::Handle<ScrollSnap> Make(ScrollDirection direction, int items, int visible) {
    const bool horizontal = direction == ScrollDirection::Horizontal;
    // The components are created when this goes out of scope, so ScrollSnap finds its direction,
    // its visible items and its buttons already set.
    Lumen::Making making;
    Object& list = making.Add("List", canvas);
    list.Add<Lumen::Image>();
    const auto view = list.Add<Lumen::ScrollView>();
    const auto snap = list.Add<ScrollSnap>();
    Object& content = making.Add("Content", &list);
    view->Content = &content.Rectangle();
    view->Horizontal = horizontal;
    view->Vertical = !horizontal;
    // The content is anchored to the middle of the axis on which it scrolls and stretched along
    // the other. So the fitter sets only the length of the list, and a local position of zero
    // centres it.
    content.Rectangle().SetAnchorMin(horizontal ? Vector2{.5f, 0} : Vector2{0, .5f});
    content.Rectangle().SetAnchorMax(horizontal ? Vector2{.5f, 1} : Vector2{1, .5f});
    if (horizontal) {
      content.Add<Lumen::RowLayout>();
      content.Add<Lumen::ContentFitter>()->SetHeight(false);
    } else {
      content.Add<Lumen::ColumnLayout>();
      content.Add<Lumen::ContentFitter>()->SetWidth(false);
    }
    for (int i = 0; i < items; ++i) making.Add("Item", &content);
    snap->direction = direction;
    snap->itemsVisibleAtOnce = visible;
    snap->nextButton = Button(making, "Next");
    snap->prevButton = Button(making, "Previous");
    snap->OnScrollStarted.Add([this] { ++started; });
    snap->OnScrollEnded.Add([this] { ++ended; });
    return snap;
  }

  // Steps 1.2 seconds (60 times .02). That must be longer than a move takes, as the tests expect a
  // resting list afterwards.
  static void Settle() {
    for (int i = 0; i < 60; ++i) Lumen::World::Step(.02);
  }

  const Lumen::Handle<Object> canvas = Object::Make("Canvas");
  Lumen::TestFinger finger;
  int started = 0;
  int ended = 0;

 private:
  Lumen::Handle<Lumen::Button> Button(Lumen::Making& making, const std::string& name) {
    return making.Add(name, canvas).Add<Lumen::Button>();
  }
};

// Five items, two at once, make 5 - 2 + 1 = 4 pages, and an item is 1000 / 2 = 500 pixels long. A
// slow drag of 150 is less than half an item and springs back, one of 300 is more and turns one
// page. A fast one turns two, but stops at page 0 or 3.
TEST_F(ScrollSnapTest, EveryDragEndsOnAPageAndTheNextOneIsAccepted) {
  const struct {
    int from;
    float way;  // towards the end of the list
    int frames;
    int to;
  } cases[] = {
      {0, 150, 1, 2},   {2, 150, 1, 3},  {3, 150, 1, 3},    // a fast swipe turns all items that are seen
      {3, -150, 1, 1},  {1, -150, 1, 0}, {0, -150, 1, 0},   //
      {1, 90, 1, 1},    {1, 150, 15, 1}, {1, 300, 15, 2},   // else the nearest page counts
      {2, -300, 15, 1}, {3, 300, 15, 3}, {0, -300, 15, 0},  //
  };
  for (const ScrollDirection direction : {ScrollDirection::Horizontal, ScrollDirection::Vertical}) {
    const auto snap = Make(direction, 5, 2);
    Settle();
    EXPECT_EQ(snap->Pages(), 4);
    EXPECT_EQ(snap->CurrentPage(), 1);
    for (const auto& [from, way, frames, to] : cases) {
      SCOPED_TRACE(testing::Message() << static_cast<int>(direction) << ": " << from << ", " << way);
      snap->ChangePage(from);
      Settle();
      // Going to the page where the case begins may have raised the event too; from here on only
      // the drag counts.
      ended = 0;
      const Vector2 towards = direction == ScrollDirection::Horizontal ? Vector2{-1, 0} : Vector2{0, 1};
      finger.Down(Vector2{500, 500});
      // These 10 pixels add to the way in the table: 90 makes 100, which isn't longer than the
      // threshold of 100.
      finger.MoveBy(towards * (way > 0 ? 10 : -10));
      finger.MoveBy(towards * way);
      for (int i = 1; i < frames; ++i) Lumen::World::Step(.02);
      finger.Up();
      Settle();
      EXPECT_EQ(snap->CurrentPage(), to);
      EXPECT_EQ(ended, 1);
      // An item has the number of the page that it begins. Its upper left corner must be that of
      // the screen, (0, 1000), as y grows upwards.
      const Lumen::RectTransform& first = snap->Owner().Find("Content")->ChildAt(to)->Rectangle();
      const Vector2 corner = first.ToWorld({first.Rect().X, first.Rect().Max().Y}).Flat();
      EXPECT_NEAR((corner - Vector2{0, 1000}).Length(), 0, .1);
    }
    snap->Owner().Destroy();
  }
}

TEST_F(ScrollSnapTest, ButtonsTurnPagesAndRestWhileTheListMoves) {
  const auto snap = Make(ScrollDirection::Horizontal, 3, 1);
  std::vector<float> turns;
  snap->OnInteractionStarted.Add([&](float way) { turns.push_back(way); });
  Lumen::World::Step(.02);
  snap->nextButton->Clicked.Raise();
  EXPECT_FALSE(snap->nextButton->Interactable());
  EXPECT_FALSE(snap->Owner().Get<Lumen::ScrollView>()->Enabled());
  Settle();
  EXPECT_EQ(snap->CurrentPage(), 2);
  EXPECT_TRUE(snap->nextButton->Interactable());
  EXPECT_TRUE(snap->Owner().Get<Lumen::ScrollView>()->Enabled());

  // There is no page behind the last one: who waits for the end of a scroll would wait for ever.
  snap->nextButton->Clicked.Raise();
  Settle();
  snap->prevButton->Clicked.Raise();
  Settle();
  EXPECT_EQ(snap->CurrentPage(), 1);
  // Of the three clicks, the one on the last page raised none of the three events.
  EXPECT_EQ(started, 2);
  EXPECT_EQ(ended, 2);
  EXPECT_THAT(turns, testing::ElementsAre(1, -1));
}

TEST_F(ScrollSnapTest, AnEndlessListPutsItselfBackToTheMiddleAfterEachTurn) {
  const auto snap = Make(ScrollDirection::Horizontal, 3, 1);
  Lumen::RectTransform& content = snap->Owner().Find("Content")->Rectangle();
  // A, B, C resting on C becomes B, C, A with the middle one in view: C is still seen, but as page
  // 1. Without this the second turn would find no page after 2.
  snap->OnScrollEnded.Add([&] {
    EXPECT_EQ(snap->CurrentPage(), 2);
    content.Owner().ChildAt(0)->Transform().SetLastSibling();
    content.SetLocalPosition({});
  });
  Lumen::World::Step(.02);
  for (int i = 0; i < 4; ++i) {
    EXPECT_EQ(snap->CurrentPage(), 1);
    snap->NextScreen();
    Settle();
  }
  EXPECT_EQ(ended, 4);
}

TEST_F(ScrollSnapTest, ItemsMayComeLaterAndAViewWithoutSizeShowsPageZero) {
  const auto snap = Make(ScrollDirection::Horizontal, 0, 1);
  snap->StartingPage = 2;
  Lumen::World::Step(.02);
  EXPECT_EQ(snap->CurrentPage(), 0);
  // Page 2 didn't exist until now. The new items change the places of the pages, so StartingPage
  // is taken again.
  for (int i = 0; i < 4; ++i) Object::Make("Item", snap->Owner().Find("Content"));
  Lumen::World::Step(.02);
  EXPECT_EQ(snap->CurrentPage(), 2);
  snap->Owner().Rectangle().SetSize({});
  Lumen::World::Step(.02);
  EXPECT_EQ(snap->CurrentPage(), 0);
}

}  // namespace
}  // namespace Veltro
