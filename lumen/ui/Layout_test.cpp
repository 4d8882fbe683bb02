/*
 * Checks exact rectangles after changes to anchors, canvas scale, children and their wishes, read
 * with no step of the world in between. Words plays a label whose wish follows from its count and
 * the width it gets, and Within turns a result into a rectangle that can be worked out by hand.
 * The last test sets layouts that follow single changes against the same layouts made to start
 * over.
 */
#include "lumen/ui/Layout.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <random>

#include "lumen/device/Screen.h"
#include "lumen/scene/World.h"
#include "lumen/ui/Canvas.h"
#include "lumen/ui/CanvasScaler.h"
#include "lumen/ui/ContentFitter.h"
#include "lumen/ui/LayoutElement.h"
#include "lumen/ui/LineLayout.h"
#include "lumen/ui/RectTransform.h"

namespace Lumen {
namespace {

// Stands for a label: as wide as its text, or wrapped into as many lines as a narrower place takes.
class Words : public Component, public LayoutSource {
 public:
  // Counts the questions for a height over all instances, so a test sets it to 0 right before the
  // change it wants to measure.
  static inline int asked = 0;

  void SetCount(float count) {
    count_ = count;
    // Answers are kept by whoever asked, so without this the old count would go on being used.
    Owner().Rectangle().Remeasure();
  }
  float PreferredWidth() const override { return count_ * 10; }
  float PreferredHeight(float width) const override {
    ++asked;
    // Lines are 20 high and a part of a line counts as a whole one: 25 words at a width of 100
    // give 2.5, so 3 lines and 60.
    return std::ceil(count_ * 10 / width) * 20;
  }

 private:
  float count_ = 1;
};

// The rectangle within its parent, from the parent's lower left corner.
Rect Within(const Handle<Object>& object) {
  const RectTransform& rectangle = object->Rectangle();
  // Rect() is measured from the pivot, so its minimum added to the pivot's position gives the
  // corner. The parent's minimum comes off because that position counts from the parent's pivot.
  // Turned or scaled objects would need more than this.
  const Vector2 corner = rectangle.LocalPosition().Flat() + rectangle.Rect().Min();
  const Vector2 place = corner - object->Parent()->Rectangle().Rect().Min();
  return {place.X, place.Y, rectangle.Rect().Width, rectangle.Rect().Height};
}

Handle<Object> Box(const std::string& name, const Handle<Object>& parent, Vector2 size) {
  const auto box = Object::Make(name, parent);
  // With both anchors in one point the size delta is the size itself. Were they apart, the
  // distance between them would be added.
  box->Rectangle().SetAnchorMin({0, 1});
  box->Rectangle().SetAnchorMax({0, 1});
  box->Rectangle().SetSizeDelta(size);
  return box;
}

Handle<Words> AddWords(const Handle<Object>& parent, float count) {
  const auto words = Object::Make("Words", parent)->Add<Words>();
  words->SetCount(count);
  return words;
}

TEST(RectTransformTest, TheOtherValuesFollowTheOneThatIsSet) {
  const auto parent = Box("Parent", nullptr, {200, 100});
  RectTransform& child = Object::Make("Child", parent)->Rectangle();
  EXPECT_EQ(child.Rect(), Rect(-100, -50, 200, 100));  // fills its parent

  child.SetOffsetMin({10, 20});
  child.SetOffsetMax({-30, -40});
  // The delta is the upper offset less the lower one: -30 - 10 and -40 - 20. Added to the parent's
  // 200 by 100 that leaves 160 by 40.
  EXPECT_EQ(child.SizeDelta(), Vector2(-40, -60));
  EXPECT_EQ(Within(&child.Owner()), Rect(10, 20, 160, 40));

  child.SetAnchorMax({.5f, 1});
  // The anchors now span half of 200, and 100 - 40 is 60.
  EXPECT_EQ(child.Rect().Width, 60);
  child.SetSize({50, 50});
  EXPECT_EQ(child.SizeDelta(), Vector2(-50, -50));
  child.SetPivot({0, 0});
  child.SetLocalPosition({-100, -50});
  // With its pivot in its own lower left corner, the position -100, -50 is the parent's corner, as
  // the parent's pivot is in the middle.
  EXPECT_EQ(Within(&child.Owner()), Rect(0, 0, 50, 50));

  parent->Rectangle().SetSizeDelta({400, 200});
  // The anchors now span 200 by 200 and the delta is still -50, hence 150.
  EXPECT_EQ(Within(&child.Owner()), Rect(0, 0, 150, 150));
}

// The anchors stay spread over the parent. Keeping the local placement lets the child shrink to
// the narrow parent's 100, while the plain SetParent keeps that 100 even in a parent 400 wide.
TEST(RectTransformTest, AnotherParentKeepsThePlaceInTheWorldOrTheAnchors) {
  const auto wide = Box("Wide", nullptr, {400, 100});
  const auto narrow = Box("Narrow", nullptr, {100, 100});
  const auto child = Object::Make("Child", wide);
  child->SetParent(narrow, Object::Keep::LocalPlacement);
  EXPECT_EQ(child->Rectangle().Rect().Width, 100);
  child->SetParent(wide);
  EXPECT_EQ(child->Rectangle().Rect().Width, 100);
}

TEST(CanvasScalerTest, ACanvasIsAsLargeAsTheScreenInItsOwnUnits) {
  Screen::Open(1600, 900, false);
  const auto canvas = Object::Make("Canvas");
  canvas->Add<Canvas>();
  canvas->Add<CanvasScaler>()->SetReferenceResolution({800, 600});
  const auto child = Object::Make("Child", canvas);
  // The width decides at first: 1600 / 800 is a scale of 2, which makes 900 pixels 450 units.
  EXPECT_EQ(canvas->Rectangle().SizeDelta(), Vector2(800, 450));
  EXPECT_EQ(child->Transform().ToWorld(child->Rectangle().Rect().Max()), Vector3(1600, 900));

  canvas->Get<CanvasScaler>()->SetMatch(1);
  // Now the height decides: 900 / 600 is a scale of 1.5. On the next screen 300 / 600 gives .5, so
  // 800 pixels are 1600 units.
  EXPECT_EQ(child->Rectangle().Rect().Height, 600);
  Screen::Open(800, 300, false);
  EXPECT_EQ(child->Rectangle().Rect().Size(), Vector2(1600, 600));
  Screen::Open(300, 800, false);  // which turns the reference, too
  // The turned reference is 600 by 800, so the scale is 800 / 800 = 1.
  EXPECT_EQ(child->Rectangle().Rect().Size(), Vector2(300, 800));
}

TEST(LayoutTest, ARowSharesItsRoom) {
  const auto row = Box("Row", nullptr, {300, 100});
  const auto layout = row->Add<RowLayout>();
  layout->SetSpacing(10);
  layout->SetInsets({20, 10, 5, 15});
  const auto first = AddWords(row, 10);
  const auto second = AddWords(row, 5);
  // The insets are left, right, top and bottom, so 80 of the height remain. The second starts at
  // 20 + 100 + 10, and the preferred width is 150 for both, 30 for the insets and 10 for the gap.
  EXPECT_EQ(Within(&first->Owner()), Rect(20, 15, 100, 80));
  EXPECT_EQ(Within(&second->Owner()), Rect(130, 15, 50, 80));
  EXPECT_EQ(layout->PreferredWidth(), 190);

  // What is left goes to who can use it.
  const auto element = second->Owner().Add<LayoutElement>();
  element->SetFlexibleWidth(1);
  // The room is 300 - 30 - 10 = 260. The children want 150, and the one flexible child gets the
  // other 110 on top of its 50.
  EXPECT_EQ(Within(&second->Owner()), Rect(130, 15, 160, 80));
  layout->SetChildWidth(ChildSize::Stretched);
  // Stretched gives the first a share of 1 as well, so each gets half of 110: 100 + 55.
  EXPECT_EQ(Within(&first->Owner()).Width, 155);

  // What is missing is taken from all, down to their minimum.
  layout->SetChildWidth(ChildSize::Preferred);
  element->SetMinimumWidth(40);
  row->Rectangle().SetSizeDelta({135, 100});
  // 95 are left for wishes of 150 with minimums of 0 and 40. That is (95 - 40) / (150 - 40), half
  // of the way from minimum to preferred for both.
  EXPECT_EQ(Within(&first->Owner()).Width, 50);
  EXPECT_EQ(Within(&second->Owner()).Width, 45);

  layout->SetChildWidth(ChildSize::Own);
  layout->SetChildHeight(ChildSize::Own);
  layout->SetAlignment(Alignment::LowerRight);
  row->Rectangle().SetSizeDelta({300, 100});
  first->Owner().Rectangle().SetSizeDelta({30, 20});
  second->Owner().Rectangle().SetSizeDelta({40, 30});
  // 30 and 40 leave 190 of 260 free. Aligned to the right, all of that lies before the first
  // child: 20 + 190 = 210.
  EXPECT_EQ(Within(&first->Owner()), Rect(210, 15, 30, 20));
  EXPECT_EQ(Within(&second->Owner()), Rect(250, 15, 40, 30));
}

// Whatever changes, the rectangles are right when they are read.
TEST(LayoutTest, AFittedColumnFollowsItsRows) {
  const auto content = Box("Content", nullptr, {100, 0});
  content->Rectangle().SetPivot({0, 1});
  content->Add<ColumnLayout>();
  content->Add<ContentFitter>()->SetWidth(false);
  const auto height = [&] { return content->Rectangle().Rect().Height; };

  const auto first = AddWords(content, 5);
  const auto second = AddWords(content, 25);
  // 50 in a width of 100 is one line, 250 is three. The column starts at the top, so the second
  // child ends at the bottom, at 0.
  EXPECT_EQ(height(), 20 + 60);
  EXPECT_EQ(Within(&second->Owner()), Rect(0, 0, 100, 60));

  first->SetCount(15);
  EXPECT_EQ(height(), 40 + 60);
  content->Rectangle().SetSizeDelta({200, 0});
  // Another width must lead to new heights: 150 and 250 in 200 take one line and two.
  EXPECT_EQ(height(), 20 + 40);
  second->Owner().Transform().SetFirstSibling();
  EXPECT_EQ(Within(&second->Owner()).Y, 20);
  first->Owner().SetActive(false);
  EXPECT_EQ(height(), 40);
  // Changed while inactive, the new count must still be seen once the object is back: 500 in 200
  // takes three lines.
  first->SetCount(50);
  first->Owner().SetActive(true);
  EXPECT_EQ(height(), 40 + 60);
  content->SetActive(false);
  first->SetCount(10);
  content->SetActive(true);
  EXPECT_EQ(height(), 40 + 20);
  first->SetCount(50);
  second->SetEnabled(false);
  // A component that is switched off has no wish, but its object stays in the column with a height
  // of 0.
  EXPECT_EQ(height(), 60);
  first->Owner().Add<LayoutElement>()->SetPreferredHeight(7);
  EXPECT_EQ(height(), 7);
  first->Owner().Get<LayoutElement>()->SetIgnored(true);
  EXPECT_EQ(height(), 0);
  second->SetEnabled(true);
  second->Owner().Destroy();
  EXPECT_EQ(height(), 0);
}

TEST(LayoutTest, AChangeDeepDownReachesEveryoneItConcerns) {
  const auto list = Box("List", nullptr, {300, 0});
  list->Add<ColumnLayout>();
  list->Add<ContentFitter>()->SetWidth(false);
  const auto row = Object::Make("Row", list);
  row->Add<RowLayout>();
  const auto title = AddWords(row, 3);
  const auto text = AddWords(row, 27);
  const auto below = AddWords(list, 1);
  EXPECT_EQ(list->Rectangle().Rect().Height, 40);

  text->SetCount(57);  // 30 and 570 in 300: 15 and 285 are left
  // Each is squeezed to half of what it wants, so both wrap into two lines and the row grows from
  // 20 to 40.
  EXPECT_EQ(Within(&title->Owner()).Width, 15);
  EXPECT_EQ(list->Rectangle().Rect().Height, 40 + 20);
  EXPECT_EQ(Within(&below->Owner()).Y, 0);

  // Nobody else is asked.
  Words::asked = 0;
  // The new count still fits on one line. Reading the height is what makes the layout ask, so it
  // has to come before the look at the counter.
  below->SetCount(2);
  EXPECT_EQ(list->Rectangle().Rect().Height, 60);
  EXPECT_EQ(Words::asked, 1);
}

// A layout only looks at what has changed. That must give what a look at everything gives.
TEST(LayoutTest, ManySmallChangesGiveWhatAFreshLayoutGives) {
  // The seed is fixed and the engine's numbers are laid down by the standard, so a failing step
  // can be run again. Taking the remainder avoids the standard distributions, whose results differ
  // between libraries.
  std::mt19937 random(7);
  const auto below = [&](int end) { return static_cast<int>(random() % static_cast<unsigned>(end)); };
  for (const bool isRow : {true, false}) {
    const auto list = Box("List", nullptr, {300, 300});
    const Handle<LineLayout> layout =
        isRow ? Handle<LineLayout>(list->Add<RowLayout>()) : list->Add<ColumnLayout>();
    layout->SetAlignment(Alignment::MiddleCenter);
    std::vector<Handle<Words>> all;
    for (int i = 0; i < 8; ++i) all.push_back(AddWords(list, 3));
    for (int step = 0; step < 400; ++step) {
      const Handle<Words> words = all[static_cast<std::size_t>(below(8))];
      RectTransform& rectangle = words->Owner().Rectangle();
      // 5 and 6 both end in the default case, so a new count comes up twice as often as each other
      // change.
      switch (below(7)) {
        case 0:
          words->Owner().SetActive(!words->Owner().Active());
          break;
        case 1:
          rectangle.SetSiblingIndex(below(8));
          break;
        case 2:
          rectangle.SetAnchoredPosition({5, 5});  // stays so until the layout has something to do
          all[0]->SetCount(4);
          break;
        case 3:
          rectangle.SetSizeDelta({50, 50});
          break;
        case 4:
          list->Rectangle().SetSize({200.f + static_cast<float>(below(3)) * 100, 300});
          break;
        default:
          words->SetCount(static_cast<float>(1 + below(9)));
          break;
      }
      // About half of the steps aren't looked at, so several changes pile up before the layout has
      // to deal with them.
      if (below(2)) continue;
      const auto places = [&] {
        RectTransform::SettleAll();
        std::vector<Rect> found;
        // Inactive children get an empty rectangle to keep the indexes of both lists in step.
        for (const auto& child : list->Children()) found.push_back(child->Active() ? Within(child) : Rect());
        return found;
      };
      const auto before = places();
      // The spacing ends as it was, so the places must too. The detour only makes the layout start
      // over.
      layout->SetSpacing(1);
      layout->SetSpacing(0);
      const auto fresh = places();
      for (std::size_t i = 0; i < fresh.size(); ++i) {
        // Sums built up in another order may differ by a rounding error, hence no exact
        // comparison.
        EXPECT_NEAR((before[i].Min() - fresh[i].Min()).Length(), 0, .01) << step;
        EXPECT_NEAR((before[i].Max() - fresh[i].Max()).Length(), 0, .01) << step;
      }
    }
  }
}

}  // namespace
}  // namespace Lumen
