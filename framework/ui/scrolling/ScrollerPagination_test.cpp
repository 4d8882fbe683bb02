/*
 * Checks the dots by what their animators show: DotsOf turns the row into a string, with O for a
 * dot in the state On and nothing for one that is switched off. One test lets the row follow a
 * scroll view while content and viewport change size, the others set the pages by hand.
 */
#include "framework/ui/scrolling/ScrollerPagination.h"

#include <gtest/gtest.h>

#include "framework/ui/scrolling/PaginationIndicator.h"
#include "lumen/device/Screen.h"
#include "lumen/motion/Animator.h"
#include "lumen/scene/World.h"
#include "lumen/ui/Canvas.h"
#include "lumen/ui/ScrollView.h"

namespace Veltro {
namespace {

using Lumen::Object;

class ScrollerPaginationTest : public testing::Test {
 protected:
  ScrollerPaginationTest() {
    Lumen::Screen::Open(1000, 500, false);
    canvas->Add<Lumen::Canvas>();
    // Two states and one flag are enough of an animation: IsShowing leads to On when it is true
    // and to Off when it is false.
    graph->States = {{"Off", {}}, {"On", {}}};
    graph->Changes.resize(2);
    for (const bool on : {false, true}) {
      Lumen::AnimationChange& change = graph->Changes[on];
      change.To = on ? "On" : "Off";
      change.Flag = "IsShowing";
      change.Is = on;
    }
    // The template lies below an object that is switched off, so it isn't active itself, while its
    // copies in a row are.
    prefab->SetActive(false);
    prefab = Object::Make("Dot", prefab);
    prefab->Add("Lumen.Animator");
    const auto animator = prefab->Get<Lumen::Animator>();
    animator->Graph = graph;
    prefab->Add<PaginationIndicator>()->Animator = animator;
  }

  template <class T = ScrollerPagination>
  Lumen::Handle<T> Make(bool follows = false) {
    Lumen::Making making;
    const auto pagination = making.Add("Row", canvas).Add<T>();
    pagination->IndicatorPrefab = prefab;
    // Without the three handles WhenCreated doesn't listen to the view, and the test sets the
    // pages.
    if (!follows) return pagination;
    pagination->Scroller = view;
    pagination->Content = view->Content;
    pagination->Viewport = &view->Owner().Rectangle();
    return pagination;
  }
  void Resize(float width) { view->Content->SetSize({width, 500}); }

  // What the animators of the dots show: O is the present page.
  static std::string DotsOf(const ScrollerPagination& pagination) {
    // The animators change their state in a frame, not at the moment of the call.
    Lumen::World::Step(.02);
    Lumen::World::Step(.02);
    std::string dots;
    for (const auto& dot : pagination.Owner().Children()) {
      if (dot->Active()) dots += dot->Get<Lumen::Animator>()->State() == "On" ? 'O' : '.';
    }
    return dots;
  }

  const Ref<Lumen::AnimationGraph> graph = MakeRef<Lumen::AnimationGraph>();
  const Lumen::Handle<Object> canvas = Object::Make("Canvas");
  Lumen::Handle<Object> prefab = Object::Make("Shelf");
  // Uses canvas, so it must stay below it: members are made in the order of their declaration.
  const Lumen::Handle<Lumen::ScrollView> view = [this] {
    const auto scroller = Object::Make("View", canvas)->Add<Lumen::ScrollView>();
    scroller->Content = &Object::Make("Content", &scroller->Owner())->Rectangle();
    return scroller;
  }();
};

TEST_F(ScrollerPaginationTest, FollowsAScrollView) {
  Resize(2500);
  const auto pagination = Make(true);
  view->SetHorizontalPosition(0);
  EXPECT_EQ(DotsOf(*pagination), "O..");
  view->SetHorizontalPosition(1);
  EXPECT_EQ(DotsOf(*pagination), "..O");
  Resize(4000);
  // Four pages: .5 * 3 = 1.5, which rounds to the even 2.
  view->SetHorizontalPosition(.5f);
  EXPECT_EQ(DotsOf(*pagination), "..O.");
  // The 0.4 pixels beyond the viewport make no page, and a single page shows no dot. Nothing is
  // scrolled by the test here: the new size alone must lead to a recount.
  Resize(1000.4f);
  EXPECT_EQ(DotsOf(*pagination), "");
  Resize(2000);
  view->SetHorizontalPosition(0);
  EXPECT_EQ(DotsOf(*pagination), "O.");

  view->Owner().Rectangle().SetSize({0, 500});
  EXPECT_EQ(DotsOf(*pagination), "");
}

TEST_F(ScrollerPaginationTest, ShowsTheSamePageWhenItAppearsAgain) {
  const auto pagination = Make<ScrollerPaginationExtention>();
  pagination->SetPageCount(5, 4);
  EXPECT_EQ(DotsOf(*pagination), "....O");
  // Page 4 goes with the last two dots, so the last one left, 2, is taken.
  pagination->SetPageCount(3, pagination->CurrentPage());
  EXPECT_EQ(DotsOf(*pagination), "..O");
  pagination->Owner().SetActive(false);
  Lumen::World::Step(.02);
  pagination->Owner().SetActive(true);
  EXPECT_EQ(DotsOf(*pagination), "..O");
  pagination->SetCurrentPage(-1);
  EXPECT_EQ(DotsOf(*pagination), "...");
}

TEST_F(ScrollerPaginationTest, ADotNeedsItsComponent) {
  const auto pagination = Make();
  // The canvas has no PaginationIndicator, so the first dot throws already.
  pagination->IndicatorPrefab = canvas;
  try {
    pagination->SetPageCount(2, 0);
    FAIL();
  } catch (const Exception& exception) {
    EXPECT_STREQ(exception.what(), "IndicatorPrefab must have a PaginationIndicator component attached!");
  }
}

}  // namespace
}  // namespace Veltro
